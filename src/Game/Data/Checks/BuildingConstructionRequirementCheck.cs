/*
 * Runs the checks for a new building in a fixed order and returns the status of the first one that
 * fails, so later checks and their dialogs are not reached. Callers set options through the With
 * methods, each of which returns a changed copy of the struct, and then await CheckAsync.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>Whether a new building may go to a place: tiles, builders, requirements, costs, then people.</summary>
public readonly struct BuildingConstructionRequirementCheck(
    Toolbox tools, Id<BuildingType> building, Id<BuildingGroundType> ground, int x, int y, bool isRotated)
    : IRequirementCheck
{
    bool SkipsDialog { get; init; }

    /// <summary>
    /// The caller's own collection, handed on to the cost check; a failure before that step leaves
    /// it untouched.
    /// </summary>
    ICollection<ItemTransaction>? MissingItems { get; init; }

    /// <summary>Busy builders still open their dialog.</summary>
    public BuildingConstructionRequirementCheck WithoutMissingResourcesDialog() => this with { SkipsDialog = true };

    public BuildingConstructionRequirementCheck WithMissingItems(ICollection<ItemTransaction> list) =>
        this with { MissingItems = list };

    public async Task<RequirementStatus> CheckAsync()
    {
        if (tools.Get<IBalancingDataService>().Current.Buildings.Find(building) is not { } type)
            return RequirementStatus.RequirementsNotMet;
        if (!tools.Get<IBuildingFacts>().AreTilesFree(ground, Footprint.Of(type, x, y, isRotated)))
            return RequirementStatus.NoFreeTiles;
        // Asked after the tiles, so that nobody is made to wait for a builder for a place that is
        // taken.
        if (!await new BuildingSlotsRequirementCheck(tools, ground).IsMetAsync())
            return RequirementStatus.RequirementsNotMet;

        var work = type.ConstructionStates;
        if (!work.Requirements.AreMet(tools.Get<IPlayerFacts>())) return RequirementStatus.BalancingNotMet;

        var inventory = tools.Get<IRequirementService>().PlayerInventory;
        var costs = inventory.InventoryItemsAvailableRequirementCheck(work.Costs)
            with { SkipsDialog = SkipsDialog, MissingItems = MissingItems };
        if (!await costs.IsMetAsync()) return RequirementStatus.InventoryNotMet;
        // The answer here is a plain yes or no, which From turns into the status.
        return RequirementStatuses.From(
            await inventory.IsPopulationAvailableCheckAsync(work.Effects.EffectResources, SkipsDialog));
    }
}
