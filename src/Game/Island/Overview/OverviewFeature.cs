using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Overview;

/// <summary>The islands from afar: buildings on the map, and badges for what waits outside the window.</summary>
sealed class OverviewFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.GameState(GameStateStep.Grounds,
            _ => SetLimits(game.Get<IGameCamera>(), game.Get<IBalancingDataService>().Current));
        game.System<BuildingZoomSetupSystem>();
        game.System<NewZoomAreaSystem>();
        game.System<FocusOnlyInteractableByTapSystem>();
        game.Service(new MapLand());
        game.System<FocusLandByTapSystem>();
        game.System<BackFromMapSystem>();
        game.System<WaitingBuildingIndicatorSystem>();
        game.System<IslandIndicatorSystem>();
        IslandIndicator.AddViews(game);
        foreach (var ground in game.Options.Design.BuildingGrounds)
            if (ground is { Experience: not null, RelatedEventId: null, UnlockFeatureId: { } feature })
            {
                game.IslandHud(ground.Id, () => new IslandLevelDisplay(ground),
                    () => game.Get<IFeatureUnlockService>().FeatureUnlockedCondition(feature));
                game.Scene($"land/{ground.Name}-level", () => new IslandLevelDisplay(ground));
            }
    }

    /// <summary>The camera reaches every ground, locked or not, and follows a ship over the whole sea.</summary>
    static void SetLimits(IGameCamera camera, DesignData design)
    {
        var (min, max) = (design.Archipelago.SeaMin.ToVector2(), design.Archipelago.SeaMax.ToVector2());
        var outerSea = new Vector2(10);
        camera.SetLimits(min + outerSea, max - outerSea);
        camera.SetLimits(min, max, TidewoodFlag.Fishing | TidewoodFlag.Casting | TidewoodFlag.Reeling);
    }
}
