/*
 * Registers the views and systems of the locks, and two scenes that show the labels and the
 * banner. At GameStateStep.End it also puts one IslandUnlockHandler on the stage for each ground
 * that has a known feature and no event. From then on the handler looks after its lock, while
 * IslandUnlockSystem turns taps into the event it waits for.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Progression.Unlocks;

namespace Kestrel.Tidewood.Game.Island.Locks;

/// <summary>Islands that aren't open yet: their locks, and how they open.</summary>
sealed class IslandLocksFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.View(IslandLockView.Template, () => new IslandLockView());
        game.View(IslandUnlockAnimation.Template, () => new IslandUnlockAnimation());
        game.System<IslandUnlockSystem>();
        game.System<DisabledWhenFeatureIsLockedSystem>();

        // Shared by all runs of the callback below. If the step came again without it, each ground
        // would get a second handler for the same lock entity.
        var hasLocks = false;
        game.GameState(GameStateStep.End, _ =>
        {
            if (hasLocks) return;
            hasLocks = true;
            // The island of an event brings its own lock when it appears.
            foreach (var ground in Grounds().Where(ground => ground.RelatedEventId is null)) AddLock(game, ground);
        });
        game.Scene("land/locks", () => new Column
        {
            Spacing = 30, Align = Align.Center,
            Children =
                [.. Grounds().Where(ground => !ground.IsAlwaysUnlocked).Select(ground => new IslandLabel(ground))],
        });
        game.Scene("land/opened", () => new IslandBanner(Grounds()["parrotKey"]));

        // A function rather than a variable, so that the design data is read when a callback runs
        // and not while the game is being set up.
        Catalogue<BuildingGroundType> Grounds() => game.Get<IBalancingDataService>().Current.BuildingGrounds;
    }

    /// <summary>
    /// The two offsets cancel out: with the ground's centre at (100, 0, 40) the lock stands at
    /// (105, 0, 46), and the camera flies to (100, 0, 40), the centre itself.
    /// </summary>
    static void AddLock(GameSetup game, BuildingGroundType ground)
    {
        var features = game.Get<IBalancingDataService>().Current.FeatureUnlocks;
        if (features.Find(ground.UnlockFeatureId) is not { } feature) return;
        var own = game.Get<IBuildingGroundService>()[ground.Id];
        game.Stage.Root.Add(new IslandUnlockHandler(feature, ground)
        {
            Position = own.Current.Center + IslandUnlockHandler.LockOffset,
            ZoomTargetOffset = -IslandUnlockHandler.LockOffset,

            // The feature only allows guilds; their ground opens with membership.
            AdditionalConditionsToCheck = ground.IsGuildOwned ? own.Select(now => now.IsOwned) : null,
        });
    }
}
