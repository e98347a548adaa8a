/*
 * Registers three services and nine systems for placing. StartBuildingMovementByLongTapSystem asks
 * BuildingPlacement and EditModeLock whether a pressed building may be lifted, and
 * VisualizeTilesSystem asks BuildingPlacement for the ground and fit of the held one, so both
 * depend on these registrations.
 */
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>Placement mode for new and stored buildings, and edit mode for those that stand.</summary>
sealed class PlacingFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new BuildingPlacement());
        game.Service(new EditModeLock());
        game.Service(new BuildingLongTapIndicator());
        game.System<StartBuildingMovementByLongTapSystem>();
        game.System<EditModeBuildingTapSystem>();
        game.System<PinMovableGridObjectToPointerSystem>();
        game.System<MovePinnedGridObjectSystem>();
        game.System<HandleGridTapSystem>();
        game.System<MoveBuildingByTapSystem>();
        game.System<HeldBuildingSystem>();
        game.System<VisualizeTilesSystem>();
        game.System<PlaceBuildingSystem>();
    }
}
