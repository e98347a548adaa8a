/*
 * Explores the islands by mouse. Act first looks for an idle building of a group not seen before,
 * and otherwise takes one entity from a queue of things that stand in world slots. The set of
 * known groups and the queue outlive a visit, so a round broken off goes on in the next one. What
 * is on the screen after a tap is handed to the shared Curiosity.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>
/// Reads about each new kind of building, and tries what can be done with it. Taps what stands for good on the islands,
/// such as the shrine or the post for daily quests; a round may take several visits.
/// </summary>
sealed class Strolling(Curiosity curiosity) : IHabit
{
    /// <summary>
    /// Groups, not single buildings: a second building of the same group isn't read about again.
    /// </summary>
    readonly HashSet<Id<BuildingGroupType>> known = [];
    readonly Queue<Entity> left = [];
    int visit;

    public bool Act(Islander player)
    {
        // A player that never uses the mouse has nothing to gain here, as there is no operation to
        // call instead.
        if (player.TimesByHand == 0) return false;
        // A new round needs both a later visit and an empty queue. What visit 1 left over is
        // worked off in visit 2 without a refill, and a finished round doesn't start again within
        // the visit that filled it.
        if (visit != player.Visits && left.Count == 0)
        {
            visit = player.Visits;
            foreach (var thing in player.Get<Engine.Entities.World>().With<UsedWorldSlotId>().With<WorldPosition>())
                left.Enqueue(thing);
        }
        return TryBuilding(player) || TryVisit(player);
    }

    bool TryVisit(Islander player)
    {
        // False just for an empty queue. A thing that is gone still answers true, since the queue
        // got shorter and the next call goes on from there.
        if (!left.TryDequeue(out var thing)) return false;
        if (!thing.Exists || !thing.Has<WorldPosition>()) return true;
        player.Get<IGameCamera>().Place(thing.Get<WorldPosition>().Value);
        player.Hand.RunFor(.6);
        if (!thing.Has<WorldPosition>()) return true; // It has sailed away.
        player.Island.Tap(thing);
        player.Hand.RunFor(1);
        curiosity.LookAtAll(player);
        player.LookUp();
        return true;
    }

    bool TryBuilding(Islander player)
    {
        var building = player.Buildings.FirstOrDefault(building =>
            building.IsIn(BuildingState.Idle) && !known.Contains(building.Get<Building>().Type.BuildingGroupId));
        if (!building.Exists) return false;
        // Noted before the tap, so a building that can't be reached is tried once and doesn't hold
        // up the habit for ever.
        known.Add(building.Get<Building>().Type.BuildingGroupId);
        player.Island.FlyToAndTap(building);
        player.Hand.RunFor(1);
        player.Press(player.Hand.Find<OpenBuildingInfo>());
        player.Hand.RunFor(1);
        curiosity.LookAtAll(player);
        // LookUp closes everything after each press, so the building is selected anew each time.
        // The loop ends as soon as Curiosity finds nothing new, when the building is gone, or
        // after 8 presses.
        for (var presses = 0; presses < 8 && building.Exists; presses++)
        {
            player.Get<IBuildingSelection>().Select(building);
            player.Hand.RunFor(1);
            var isNew = curiosity.TryNew(player, player.Hand.Ui);
            player.LookUp();
            if (!isNew) break;
        }
        return true;
    }
}
