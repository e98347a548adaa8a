using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Buildings;

static class BuildingBusyReason
{
    /// <summary>Why a building can be neither stored, demolished nor restyled now; null while it is idle.</summary>
    /// <param name="offersPause">The player has a button at hand that collects and pauses in one go.</param>
    public static LocalizerParams? BusyReason(this Entity building, bool offersPause = false)
    {
        if (!building.IsBuildingBusy) return null;
        var isConstant = building.IsInConstantProduction();
        return LocalizerParams.CreateText(
            building.IsIn(BuildingState.ConstructionOrUpgradeFinishedOrNot) ? "obstacle.construction.reason"
            : building.IsIn(BuildingState.Collectable) && !(isConstant && offersPause) ? "building.busy.ready"
            : isConstant ? "building.busy.constant"
            : "obstacle.production.reason");
    }

    public static bool IsInConstantProduction(this Entity building) =>
        building.TryGet<ProductionData>(out var production) && production.Recipe.HasConstantProduction;
}
