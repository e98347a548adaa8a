using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>The next step to any good that is missing. What nobody makes only takes its time.</summary>
sealed class WayToGet(GuidanceController guidance)
{
    readonly Dictionary<InventoryItemData, WayToMake?> sources = [];
    WayToMake? current;

    /// <inheritdoc cref="WayToMake.Gone"/>
    public BuildingGroupType? Gone => current?.Gone;

    /// <param name="reason">What is said where the good is made: why it is wanted.</param>
    public Signpost Next(ItemTransaction missing, Advice reason)
    {
        if (!sources.TryGetValue(missing.Item, out current))
            sources[missing.Item] = current = guidance.CanResourceBeProducedCondition(missing.Item) is { } recipe
                ? new(guidance, recipe, (int)missing.Amount)
                : null;
        return current?.Next(reason) ?? Signpost.Wait(reason);
    }
}
