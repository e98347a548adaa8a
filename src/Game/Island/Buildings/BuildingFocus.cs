/*
 * Chooses how far the view is shifted from a building when it is focused, by what the building
 * does.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Game.Island.Buildings;

static class BuildingFocus
{
    public static Vector2 GetFocusOffset(
        this BuildingStateFocusSettings settings, BuildingState state, bool isProductionBuilding)
    {
        // Being idle has its own offset only for production buildings. Other idle buildings, and
        // states not named here such as None, reach the last case.
        var offset = state switch
        {
            BuildingState.Idle when isProductionBuilding => settings.IdleProductionFocusOffset,
            BuildingState.Construction or BuildingState.Upgrade => settings.InConstructionFocusOffset,
            BuildingState.ConstructionFinished or BuildingState.UpgradeFinished =>
                settings.ConstructionFinishedFocusOffset,
            BuildingState.Production or BuildingState.ConstantProductionPartial => settings.InProductionFocusOffset,
            BuildingState.ProductionFinished => settings.ProductionFinishedFocusOffset,
            _ => settings.IdleFocusOffset,
        };
        // The height is dropped: the result's Y holds the offset's Z, a distance along the ground.
        return new((float)offset.X, (float)offset.Z);
    }
}
