/*
 * Opens one locked island per call: it looks for the first padlock whose conditions are met, taps
 * it, and waits until it is gone.
 */
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Taps the lock of an island that can be opened.</summary>
sealed class OpeningIslands : IHabit
{
    public bool Act(Islander player)
    {
        foreach (var padlock in player.Get<Engine.Entities.World>().With<IslandLocked>())
        {
            var (island, feature) =
                (padlock.Get<IslandLocked>().BuildingGroundId, padlock.Get<IslandLocked>().FeatureId);
            var ground = player.Design.BuildingGrounds[island];
            // Ground that belongs to an event asks the mystery island service; other ground
            // depends on its feature.
            if (ground.RelatedEventId is null
                    ? !player.Get<IFeatureUnlockService>().CanFeatureBeUnlocked(feature)
                    : !player.Get<IMysteryIslandService>().IsIslandUnlockable(island)) continue;
            player.Island.FlyToAndTap(padlock);
            player.Hand.Until(() => !padlock.Exists, 30, $"the opening of {ground.Name}");
            player.Hand.RunFor(5);
            // Ends the loop here, since the padlock has just vanished from the world that it runs
            // through.
            return true;
        }
        return false;
    }
}
