using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Buildings;

static class BuildingBusyReason
{
    /// <summary>
    /// Whether it is in one of these states with work that the player started. Rent runs by itself, and doesn't count.
    /// </summary>
    public static bool IsOccupiedIn(this Entity building, BuildingState states) =>
        building.IsIn(states) && !(building.TryGet<ProductionData>(out var work) && work.Recipe.HasConstantProduction);

    /// <summary>Why a building can be neither stored nor demolished now; null while it is idle.</summary>
    public static LocalizerParams? BusyReason(this Entity building)
    {
        if (!building.IsBuildingBusy) return null;
        var isConstant = building.TryGet<ProductionData>(out var production) && production.Recipe.HasConstantProduction;
        return LocalizerParams.CreateText(
            building.IsIn(BuildingState.ConstructionOrUpgradeFinishedOrNot) ? "obstacle.construction.reason"
            : building.IsIn(BuildingState.Collectable) ? "building.busy.ready"
            : isConstant ? "building.busy.constant"
            : "obstacle.production.reason");
    }
}
