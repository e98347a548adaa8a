/*
 * Three systems link the friendships to the island. NpcTapSystem turns a tap into a dialog,
 * ReplaceFriendshipNpcSystem notices residents taken over by other features and asks for a new
 * draw, and UpdateFriendshipDataViewsSystem carries changed friendships to the indicators. They
 * share no fields and work through the entities' components and IFriendshipService.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Quests.Friendships;

/// <summary>Opens the friendship dialog of a tapped resident, unless another feature has them.</summary>
sealed class NpcTapSystem : GameSystem
{
    Query Tapped => World.With<InteractableInput>().With<NpcActiveOccupation>().With<Friendship>();

    protected override void OnCreated() => Require(Tapped);

    protected override void Update(float delta)
    {
        // Any active flag holds the tap back.
        if (Get<ITidewoodGlobalsService>().ActiveFlags != TidewoodFlag.None) return;
        foreach (var npc in Tapped)
        {
            if (npc.Get<NpcActiveOccupation>().ActiveOccupation.OccupationType != NpcOccupationType.Friendship)
                continue;
            Guard.InBackground(() => OpenFriendshipDialogAsync(npc.Get<Npc>(), npc.Get<Friendship>()));
            // One dialog is enough, so further residents tapped in the same update are left out.
            return;
        }
    }

    async Task OpenFriendshipDialogAsync(Npc npc, Friendship friendship)
    {
        // Off while the dialog is open, so that another tap can't open a second one. The finally
        // block turns the system on again even if the dialog fails, but not while the game is
        // quitting.
        IsOn = false;
        try
        {
            await Get<IFriendshipService>().ShowFriendshipDialogAsync(npc, friendship);
        }
        finally
        {
            IsOn = !Stage.Loop.IsQuitting;
        }
    }
}

/// <summary>Asks for somebody else when another feature has taken over a resident of this period.</summary>
[RunsAfter<NpcActiveOccupationSystem>]
sealed class ReplaceFriendshipNpcSystem : GameSystem
{
    Query Npcs => World.With<Npc>().With<Friendship>().With<NpcActiveOccupation>();

    protected override void OnCreated() => Require(Npcs);

    protected override void Update(float delta)
    {
        List<Id<NpcType>>? takenOver = null;
        // A changed Friendship counts too. A takeover noticed during a report is ignored by the
        // service, but the answer writes the friendships again, even equal ones, and so brings the
        // resident back here.
        foreach (var npc in Npcs.Changed<NpcActiveOccupation, Friendship>())
        {
            var ticket = npc.Get<Friendship>().ActiveOccupationTicket;
            var active = npc.Get<NpcActiveOccupation>().ActiveOccupation;
            // The types are compared by rank: only one above Friendship has taken the resident
            // over. Ticket 0 means that the resident has no place in this period, so there is
            // nothing to replace.
            if (ticket == 0 || active.OccupationType <= NpcOccupationType.Friendship) continue;

            var id = npc.Get<Npc>().Id;
            Log.Debug<ReplaceFriendshipNpcSystem>(
                $"Npc {id.Value} has an active occupation that doesn't match the friendship active occupation. "
                + $"Replacing NPC. Active occupation: {active.OccupationTicket}, "
                + $"Friendship active occupation: {ticket}");
            (takenOver ??= []).Add(id);
        }

        // Asked once with all ids together, because the service keeps everyone who isn't named.
        // Named singly, two residents taken over at once would each be kept in the other's call.
        if (takenOver is not null) Get<IFriendshipService>().ReplaceFriendshipNpc(takenOver);
    }
}

/// <summary>Tells the views on the island when a friendship has changed, and new views what they show.</summary>
[RunsIn(SystemGroup.Events)]
sealed class UpdateFriendshipDataViewsSystem : GameSystem
{
    Query Views => World.Everything.With<FriendshipDataViewManaged>();

    protected override void OnCreated() => Require(Views);

    protected override void Update(float delta)
    {
        // One change is enough to refresh all views, as the friendship sits on the resident and
        // not on the view's entity. A view that has just been spawned counts as a change, which is
        // how it gets its first data.
        if (!World.With<Friendship>().HasChanged<Friendship>() && !Views.HasChanged<FriendshipDataViewManaged>())
            return;
        foreach (var entity in Views)
        {
            var (npc, view) = entity.Get<FriendshipDataViewManaged>();
            // A view whose resident has no friendship to read keeps what it shows.
            if (Get<IFriendshipService>().TryGetFriendshipForNpc(npc, out var friendship))
                view.UpdateData(npc, friendship);
        }
    }
}
