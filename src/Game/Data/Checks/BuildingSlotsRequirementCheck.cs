/*
 * Compares the builders the player owns for a kind of ground with those at work, and asks the
 * dialog service when none is left.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;

namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>Whether a builder is free. If all are busy, the player may wait for one in a dialog.</summary>
public readonly struct BuildingSlotsRequirementCheck(Toolbox tools, Id<BuildingGroundType> ground) : IRequirementCheck
{
    bool SkipsDialog { get; init; }

    public BuildingSlotsRequirementCheck WithoutConstructionLimitedDialog() => this with { SkipsDialog = true };

    public async Task<RequirementStatus> CheckAsync()
    {
        if (tools.Get<IBalancingDataService>().Current.BuildingGrounds.Find(ground) is not { } type)
            return RequirementStatus.RequirementsNotMet;
        var slots = tools.Get<IPlayerInventoryService>().GetAmount(type.BuildingSlots);
        // Owned must exceed busy: with 2 builders, 1 running construction leaves one free and 2
        // leave none.
        var isFree = slots > tools.Get<IBuildingFacts>().GetRunningConstructions(type.BuildingSlots);
        // The dialog's answer is the result, so a check that starts with busy builders can still
        // be met.
        return isFree || SkipsDialog
            ? RequirementStatuses.From(isFree)
            : await tools.Get<IRequirementDialogService>().ShowConstructionLimitReachedDialogAsync(type.BuildingSlots);
    }
}
