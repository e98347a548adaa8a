/*
 * Follows the link between a quest giver and its residents in three situations: the giver is
 * destroyed, a resident is tapped, or a quest's state has to reach the markers. The systems don't
 * call each other; they meet in the components, above all in the occupation ticket, by which
 * GiverOf finds the giver for a resident.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Quests.Givers;

/// <summary>Frees the residents of a quest giver that was destroyed.</summary>
sealed class QuestGiverCleanupSystem : GameSystem
{
    /// <summary>
    /// The ticket is a cleanup component that stays behind when the giver is destroyed, so a ticket
    /// without a QuestGiver marks residents who may still have to be freed.
    /// </summary>
    Query Leftovers => World.With<QuestGiverOccupationTicket>().Without<QuestGiver>();

    protected override void OnCreated() => Require(Leftovers);

    protected override void Update(float delta)
    {
        foreach (var leftover in Leftovers)
        {
            var ticket = leftover.Get<QuestGiverOccupationTicket>().Value;
            Log.Debug<QuestGiverCleanupSystem>(
                $"Detected left over quest giver view with occupation ticket {ticket}. Cleaning up.");
            // With ticket 0 the giver held nobody, so there is nothing to take back.
            if (ticket != 0) Get<INpcService>().RemoveOccupationFromAll(ticket);
            World.BeginPresentation.Remove<QuestGiverOccupationTicket>(leftover);
        }
    }
}

/// <summary>A tap on a quest giver takes the camera there, and then turns to the quest.</summary>
sealed class QuestGiverInteractByTapSystem : GameSystem
{
    IDisposable? arrival;

    Query Tapped => World.With<InteractableInput>().With<NpcActiveOccupation>().With<NpcSpawnedWorldCharacter>();

    protected override void OnCreated()
    {
        Require(Tapped);
        Require<TidewoodFlagNoneTag>();
    }

    protected override void Update(float delta)
    {
        foreach (var npc in Tapped)
        {
            // A tapped resident who stands for no quest, or has no figure to fly to, is passed
            // over; the first one that fits ends the search.
            if (World.GiverOf(npc) is not { } giver
                || npc.Get<NpcSpawnedWorldCharacter>().SpawnedWorldEntity is not { } figure) continue;
            FlyTo(figure, giver.Get<QuestGiver>().QuestId);
            return;
        }
    }

    void FlyTo(Entity figure, int questId)
    {
        // Drops the wait of an earlier tap, so that only the quest tapped last can open.
        arrival?.Dispose();
        arrival = Stage.Events.AddListener<CameraReachedTargetEvent>(reached =>
        {
            // One arrival ends the wait, whichever entity it was for. If the camera reached
            // another target, the quest stays closed.
            arrival?.Dispose();
            if (reached.Entity != figure) return;
            Guard.InBackground(() => Get<IPlayerRequests>().TryAsync(Get<IQuestService>().DefaultQuests
                .InteractWithQuestAsync(questId, shouldOpenQuestDetails: true, Get<UiRoot>().WindowBounds.Center)));
        });
        // Comes after the listener is in place, so that an arrival reported at once isn't missed.
        Get<IGameCamera>().FocusOverriddenZoomTarget(figure);
    }
}

/// <summary>Tells the markers over residents the state of the quest that each stands for.</summary>
[RunsIn(SystemGroup.Views)]
sealed class UpdateQuestStateViewSystem : GameSystem
{
    Query Givers => World.With<QuestGiver>().With<QuestStateData>();
    Query Npcs => World.With<Npc>().With<NpcActiveOccupation>();
    Query Markers => World.With<QuestStateViewManaged>();

    protected override void OnCreated() => Require(Givers);

    protected override void Update(float delta)
    {
        var data = Givers.HasChanged<QuestStateData>();
        // A resident who goes from one quest to the next keeps the same marker.
        var views = Markers.HasChanged<QuestStateViewManaged>() || Npcs.HasChanged<NpcActiveOccupation>();
        if (!data && !views) return;
        Log.Debug<UpdateQuestStateViewSystem>(
            $"Refresh due to change detection. questDataChange={data}, questStateViewChanged={views}");
        // One change refreshes all markers. A marker whose resident has no giver at the moment
        // keeps what it showed last.
        foreach (var figure in Markers)
        {
            var (npcId, marker) = figure.Get<QuestStateViewManaged>();
            if (Get<INpcService>().Find(npcId) is { } npc && World.GiverOf(npc) is { } giver)
                marker.UpdateQuestState(giver.Get<QuestGiver>().QuestId, giver.Get<QuestStateData>());
        }
    }
}
