using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;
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
        game.System<WaitingBuildingIndicatorSystem>();
        game.System<IslandIndicatorSystem>();
        IslandIndicator.AddViews(game);
    }

    /// <summary>The camera reaches every ground, locked or not, and follows a ship over the whole sea.</summary>
    static void SetLimits(IGameCamera camera, DesignData design)
    {
        const float Shore = 8;
        var grids = design.BuildingGrounds.Select(ground => ground.Layout).ToArray();
        var min = grids.Select(grid => grid.OriginPosition.ToVector2()).Aggregate(Vector2.Min);
        var max = grids
            .Select(grid => grid.OriginPosition.ToVector2() + new Vector2(grid.WidthInTiles, grid.HeightInTiles))
            .Aggregate(Vector2.Max);
        camera.SetLimits(min - new Vector2(Shore), max + new Vector2(Shore));
        var sea = design.Archipelago;
        camera.SetLimits(sea.SeaMin.ToVector2(), sea.SeaMax.ToVector2(), TidewoodFlag.Fishing);
    }
}
