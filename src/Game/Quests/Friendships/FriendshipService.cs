/*
 * Writes what the server tells about friendships onto the residents' entities and answers
 * questions from there, so that the Friendship component is the one place to read. SetFriendships
 * and UpdateFriendship both go through Apply, which lets MoveTo bring the resident's occupation in
 * line with the told position before it writes the rest. The period's end is remembered here and
 * handed to the period updater only while the feature is unlocked. Requests for a new draw go to
 * that updater as well.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Friendships;

sealed class FriendshipService : GameService, IFriendshipService, IFriendshipFacts
{
    /// <summary>None before the first game state.</summary>
    int? periodEnd;

    public IFriendshipServiceInteractions Interactions => Get<IFriendshipServiceInteractions>();
    public IFriendshipServiceRequirementChecker RequirementChecker => Get<IFriendshipServiceRequirementChecker>();

    INpcService Npcs => Get<INpcService>();
    FriendshipServicePeriodUpdater Periods => Get<FriendshipServicePeriodUpdater>();

    /// <summary>
    /// Null means that no friendship was found, which differs from level 0.
    /// </summary>
    public int? FriendshipLevel(Id<NpcType> npc) =>
        TryGetFriendshipForNpc(npc, out var friendship) ? friendship.Level : null;

    /// <summary>
    /// The friendships go in before the end, because an end that has passed starts a draw at once,
    /// and the draw reads levels and places from the entities. Residents missing from the
    /// dictionary keep what they have.
    /// </summary>
    public void SetFriendships(int periodEnd, IReadOnlyDictionary<Id<NpcType>, NpcParam> friendships)
    {
        foreach (var entity in Npcs.Npcs)
            if (friendships.TryGetValue(entity.Get<Npc>().Id, out var told)) Apply(entity, told);
        SetPeriodEndTimestamp(periodEnd);
    }

    public void SetPeriodEndTimestamp(int periodEnd)
    {
        this.periodEnd = periodEnd;
        CheckCycle();
    }

    /// <summary>
    /// An id that no resident has is passed over without a log entry.
    /// </summary>
    public void UpdateFriendship(NpcParam friendship)
    {
        if (Npcs.Find(new(friendship.NpcId)) is { } entity) Apply(entity, friendship);
    }

    public bool TryGetFriendshipForNpc(Id<NpcType> npc, out Friendship friendship) =>
        Npcs.Find(npc).GetValueOrDefault().TryGet(out friendship);

    /// <summary>While a draw is on its way nothing is asked: its answer brings the question up again.</summary>
    public void ReplaceFriendshipNpc(IReadOnlyCollection<Id<NpcType>> npcs)
    {
        if (Periods.IsReporting) return;
        // Those who have a place and aren't named keep it. If A, B and C are out and B was taken
        // over, A and C are passed on with their places and the draw fills up the rest.
        SpawnSpecificNpcs(
        [
            .. from entity in Npcs.Npcs
            let friendship = entity.Get<Friendship>()
            where friendship.ActiveOccupationTicket != 0 && !npcs.Contains(entity.Get<Npc>().Id)
            select new FriendshipPlace(entity.Get<Npc>().Id, friendship.ActiveOccupationDefinitionId),
        ]);
    }

    public void SpawnSpecificNpcs(IReadOnlyList<FriendshipPlace> places) =>
        Periods.RefreshDueToNpcsGotCapturedByAnotherOccupation(places);

    /// <summary>
    /// The task lasts as long as the question to the player, and NpcTapSystem stays off for that
    /// time. The dialog gets the friendship as it was at the call.
    /// </summary>
    public async Task ShowFriendshipDialogAsync(Npc npc, Friendship friendship)
    {
        if (Design.Npcs.Find(npc.Id) is { } type)
            await Get<IUiStackingService>().AskAsync(new FriendshipDialog(type, friendship, periodEnd ?? 0));
        else
            Log.Error<FriendshipService>(
                $"Could not find npc balancing to show friendship dialog for Npc with Id {npc.Id.Value}!");
    }

    /// <summary>
    /// An end told while the feature was locked isn't lost: it waits in periodEnd and is passed on
    /// once the condition reports the unlock.
    /// </summary>
    protected override void Initialize() =>
        Get<IFeatureUnlockService>().FeatureUnlockedCondition(FeatureUnlockType.Friendship).Watch(_ => CheckCycle());

    /// <summary>No period runs while the feature is locked.</summary>
    void CheckCycle()
    {
        if (periodEnd is { } end && Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Friendship))
            Periods.SetEndTimestamp(end);
    }

    /// <summary>
    /// On a resident that the design data doesn't know, nothing is written and the old friendship
    /// stays.
    /// </summary>
    void Apply(Entity entity, NpcParam told)
    {
        if (Design.Npcs.Find(entity.Get<Npc>().Id) is not { } npc)
        {
            Log.Error<FriendshipService>($"Could not find npc to set friendship data for Npc with Id {told.NpcId}!");
            return;
        }

        // MoveTo supplies the place and its ticket, and the told values replace the rest. The
        // limit of presents comes from the told level, not from the one before. A resident without
        // levels or possible places is never available, whatever the server says.
        var friendship = MoveTo(entity, npc, told.FriendshipPeriodPosition) with
        {
            Available = npc.HasFriendshipLevels && npc.PossibleFriendshipOccupations.Count > 0,
            Points = told.FriendshipPoints,
            Level = told.FriendshipLevel,
            PresentsGiven = told.FriendshipPeriodGivenPresents,
            PresentsMax = npc.GetMaxPresentsByLevel(told.FriendshipLevel),
            GreetingIsAvailable = told.FriendshipPeriodGreetingIsAvailable,
        };

        // Counts as a change even if it is equal, so that the systems look at the resident again.
        entity.Write<Friendship>() = friendship;
    }

    /// <summary>Files, replaces or withdraws the request for the period's place.</summary>
    Friendship MoveTo(Entity entity, NpcType npc, int position)
    {
        // The ticket belongs to the position it was filed for, so the two only change together. A
        // repeated position returns early and keeps its ticket, which avoids filing the same
        // request again with every update.
        var before = entity.Get<Friendship>();
        if (position == before.ActiveOccupationDefinitionId) return before;
        // Position 0 means no place in this period, so the request is withdrawn and the ticket
        // cleared.
        if (position == 0)
        {
            Npcs.RemoveOccupation(entity, before.ActiveOccupationTicket);
            return before with { ActiveOccupationDefinitionId = 0, ActiveOccupationTicket = 0 };
        }

        // An unknown position leaves the old place and ticket standing, while Apply still takes
        // over the points and the level.
        if (Design.TryGetOccupationDefinitionById(npc, position) is not { } place)
        {
            Log.Error<FriendshipService>(
                $"Could not find NpcOccupationDefinition for npc with id {npc.Id.Value} and occupation id {position}!");
            return before;
        }

        // Going from position 4 to 7 files the request for 7 and names the old ticket as replaced.
        // With no place before, that ticket is 0. The new one is kept, as it is needed to withdraw
        // or replace the request later.
        var ticket = Npcs.AddOccupation(entity, NpcOccupationType.Friendship, place,
            npc.FriendshipCharacterTemplateReference, replacedTicket: before.ActiveOccupationTicket);
        return before with { ActiveOccupationDefinitionId = position, ActiveOccupationTicket = ticket };
    }
}
