using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Stores;
using Kestrel.Tidewood.Game.Progression.Research;

namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>How the player makes room in one inventory group.</summary>
public abstract class AStorageLimitReachedStrategy
{
    public abstract Task<RequirementStatus> HandleStorageLimitReachedAsync(
        ItemTransaction excessItem, InventoryItemStorageCapacityType capacityType);

    /// <summary>Whether it can make room at all.</summary>
    public abstract bool IsFullStorageSolvable();

    /// <summary>Whether its remedy is open to the player. Buildings can't be stored before that.</summary>
    public virtual bool IsUnlocked() => true;
}

/// <summary>Offers to sell goods, or to give up those that don't fit.</summary>
sealed class AutoSellLimitReachedStrategy(Toolbox tools) : AStorageLimitReachedStrategy
{
    public override bool IsFullStorageSolvable() => true;

    public override async Task<RequirementStatus> HandleStorageLimitReachedAsync(
        ItemTransaction excessItem, InventoryItemStorageCapacityType capacityType)
    {
        if (tools.Get<IBalancingDataService>().Current.Items.Find(excessItem.Item) is not ResourceType)
        {
            Log.Error<AutoSellDialog>($"Did not find resource balancing for excess item {excessItem}");
            return RequirementStatus.RequirementsNotMet;
        }
        var dialog = new AutoSellDialog(excessItem, capacityType);
        return RequirementStatuses.From(await tools.Get<IUiStackingService>().AskAsync(dialog));
    }
}

/// <summary>Offers another place for stored buildings, as long as its research has a level left.</summary>
public sealed class BuildingStorageLimitReachedStrategy(Toolbox tools, InventoryGroupType group)
    : AStorageLimitReachedStrategy
{
    public int MaxAmountOfStorageSlots => group.BuildingStorage.MaxAmountOfStorageSlots;

    public ResearchType? ResearchToExpandStorage =>
        tools.Get<IBalancingDataService>().Current.Researches.Find(group.BuildingStorage.ResearchToExpandStorage);

    public override bool IsFullStorageSolvable()
    {
        var inventory = tools.Get<IPlayerInventoryService>();
        var canGrow = ResearchToExpandStorage is { } research
            && tools.Get<IResearchService>().TryGetNextResearchLevel(research.Id, out _);
        return inventory.Limit(group.Id).Current is { } limit && (canGrow || inventory.GetAmount(group.Id) < limit);
    }

    public override bool IsUnlocked() =>
        tools.Get<IPlayerFacts>().Level >= (ResearchToExpandStorage?.Requirements?.MinPlayerLevel ?? 0);

    public override async Task<RequirementStatus> HandleStorageLimitReachedAsync(
        ItemTransaction excessItem, InventoryItemStorageCapacityType capacityType) =>
        IsFullStorageSolvable() && tools.Find<IBuildingStorageFullPrompt>() is { } prompt
            ? RequirementStatuses.From(await prompt.ShowBuildingStorageFullAsync(excessItem, group.BuildingStorage))
            : RequirementStatus.FullStorageNotSolvable;
}
