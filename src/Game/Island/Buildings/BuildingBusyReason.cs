using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Buildings;

static class BuildingBusyReason
{
    /// <summary>Why a building can be neither stored, demolished nor restyled now; null while it is idle.</summary>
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
