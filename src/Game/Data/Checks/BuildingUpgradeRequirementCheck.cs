/*
 * Decides whether a building may become its next level, stopping at the first step that fails. The
 * With methods return changed copies, so options must be chained before CheckAsync.
 * CanUpgradeAsync does the work with a plain yes or no, hence callers learn only whether the
 * upgrade is possible, not which step failed.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>Whether a building may grow to its next level: builders, requirements, people, then costs.</summary>
public readonly struct BuildingUpgradeRequirementCheck(Toolbox tools, Id<BuildingType> building) : IRequirementCheck
{
    bool SkipsCosts { get; init; }

    bool SkipsDialog { get; init; }

    bool SkipsSlots { get; init; }

    ICollection<ItemTransaction>? MissingItems { get; init; }

    IEnumerable<ItemTransaction>? Earnings { get; init; }

    /// <summary>A shortfall is still listed, but neither fails the check nor opens a dialog.</summary>
    public BuildingUpgradeRequirementCheck WithoutCostCheck() => this with { SkipsCosts = true };

    public BuildingUpgradeRequirementCheck WithoutMissingResourcesDialog() => this with { SkipsDialog = true };

    public BuildingUpgradeRequirementCheck WithoutBuildSlotCheck() => this with { SkipsSlots = true };

    public BuildingUpgradeRequirementCheck WithMissingItems(ICollection<ItemTransaction> list) =>
        this with { MissingItems = list };

    /// <summary>What the player gets in the same command, before the costs are taken.</summary>
    public BuildingUpgradeRequirementCheck WithEarnings(IEnumerable<ItemTransaction> items) =>
        this with { Earnings = items };

    public async Task<RequirementStatus> CheckAsync() => RequirementStatuses.From(await CanUpgradeAsync());

    async Task<bool> CanUpgradeAsync()
    {
        var design = tools.Get<IBalancingDataService>().Current;
        if (design.Buildings.Find(building) is not { } current || design.Levels.After(current) is not { } next)
            return false;
        var slots = new BuildingSlotsRequirementCheck(tools, current.IslandTypeId ?? BuildingGroundType.Home);
        if (!SkipsSlots && !await slots.IsMetAsync()) return false;

        var work = next.ConstructionStates;
        if (!work.Requirements.AreMet(tools.Get<IPlayerFacts>())) return false;

        var requirements = tools.Get<IRequirementService>();
        // Measured against what the current level already provides, and only for items that the
        // next level provides too.
        var changes = work.Effects.ResourcesBeyond(current.FinishStates.Effects)
            .Where(change => work.Effects.EffectResources.Any(effect => effect.Item == change.Item));
        if (!await requirements.PlayerInventory.IsPopulationAvailableCheckAsync(changes, true)) return false;

        // The guild pays only when both a guild level and a guild role are required; one alone
        // leaves the costs to the player.
        var isPaidByGuild = work.Requirements is { MinGuildLevel: not null, MinGuildRole: not null };
        var payer = isPaidByGuild ? requirements.GuildInventory : requirements.PlayerInventory;
        // Earnings go in as negative costs: 100 coins to pay and 30 earned become 100 and -30 in
        // one list.
        var costs = work.Costs.Concat((Earnings ?? []).Select(item => -item));
        var price = payer.InventoryItemsAvailableRequirementCheck(costs)
            with { SkipsDialog = SkipsDialog || SkipsCosts, MissingItems = MissingItems };
        // The price is checked first even if SkipsCosts is set, because that check is given
        // MissingItems; with the two swapped, the list would stay unfilled.
        return await price.IsMetAsync() || SkipsCosts;
    }
}
