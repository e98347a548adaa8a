using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>The next step to any good that is missing. What nobody makes only takes its time.</summary>
/// <param name="price">All that is wanted.</param>
sealed class WayToGet(GuidanceController guidance, params IReadOnlyList<ItemTransaction> price)
{
    readonly Dictionary<InventoryItemData, WayToMake?> sources = [];
    readonly WayToEarn coins = new(guidance, price);
    WayToMake? current;

    /// <inheritdoc cref="WayToMake.Gone"/>
    public BuildingGroupType? Gone => current?.Gone;

    /// <param name="missing">All that is needed of it.</param>
    /// <param name="reason">What is said where the good is made: why it is wanted.</param>
    public Signpost Next(ItemTransaction missing, Advice reason)
    {
        current = null;
        if (missing.Item == guidance.Design.Constants.SoftCurrency) return coins.Next(reason);
        if (!sources.TryGetValue(missing.Item, out current))
            sources[missing.Item] = current = guidance.CanResourceBeProducedCondition(missing.Item) is { } recipe
                ? new(guidance, recipe)
                : null;
        return current?.NextFor(missing, reason) ?? Signpost.Wait(reason);
    }
}
