using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Island.Overview;

/// <summary>The islands from afar: buildings on the map, and badges for what waits outside the window.</summary>
sealed class OverviewFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // The camera reaches every ground, locked or not, and follows a ship over the whole sea.
        var sea = game.Options.Design.Archipelago;
        game.GameState(GameStateStep.Grounds,
            _ => game.Get<IGameCamera>().SetLimits(sea.SeaMin.ToVector2(), sea.SeaMax.ToVector2()));
        game.System<BuildingZoomSetupSystem>();
        game.System<NewZoomAreaSystem>();
        game.System<FocusOnlyInteractableByTapSystem>();
        game.Service(new MapLand());
        game.System<FocusLandByTapSystem>();
        game.System<BackFromMapSystem>();
        game.System<WaitingBuildingIndicatorSystem>();
        game.System<ResidentBadgeSystem>();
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
}
