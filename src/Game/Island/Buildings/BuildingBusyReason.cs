using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Buildings;

static class BuildingBusyReason
{
    /// <summary>
    /// Why a building can be neither upgraded, stored, demolished nor restyled now; null if it can. What a house earns
    /// by itself is no reason: the server pays what is ready, and does the rest.
    /// </summary>
    public static LocalizerParams? BusyReason(this Entity building) =>
        !building.IsBuildingBusy || building.IsInConstantProduction() ? null
        : LocalizerParams.CreateText(
            building.IsIn(BuildingState.ConstructionOrUpgradeFinishedOrNot)
                ? "obstacle.construction.reason"
                : "obstacle.production.reason");

    public static bool IsInConstantProduction(this Entity building) =>
        building.TryGet<ProductionData>(out var production) && production.Recipe.HasConstantProduction;
}
