using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Data.Checks;

sealed class RequirementDialogService : GameService, IRequirementDialogService
{
    public async Task<RequirementStatus> ShowMissingResourcesDialogAsync(
        IReadOnlyList<ItemTransaction> missingResources, bool shouldBuyMissingResources, long reservedHardCurrency = 0)
    {
        var dialog = new MissingResourcesViewController(missingResources)
        {
            ShouldBuyMissingResources = shouldBuyMissingResources,
            ReservedHardCurrency = reservedHardCurrency,
        };
        return RequirementStatuses.From(await Get<IUiStackingService>().AskAsync(dialog));
    }

    public async Task<RequirementStatus> ShowConstructionLimitReachedDialogAsync(InventoryItemData buildSlotItem) =>
        RequirementStatuses.From(
            await Get<IConstructionLimitPrompt>().ShowConstructionLimitReachedAsync(buildSlotItem));

    public Task<RequirementStatus> HandleStorageLimitReachedAsync(
        ItemTransaction excessItem, InventoryItemStorageCapacityType capacityType)
    {
        var group = excessItem.Item.Group;
        if (Design.InventoryGroups.Find(group) is null)
        {
            Log.Error<RequirementDialogService>(
                $"Could not find inventory group balancing asset for id {group.Value}! " +
                "Can't handle reached storage limit!");
            return Task.FromResult(RequirementStatus.RequirementsNotMet);
        }
        return StorageLimitReachedStrategy(group)?.HandleStorageLimitReachedAsync(excessItem, capacityType)
            ?? Task.FromResult(RequirementStatus.FullStorageNotSolvable);
    }

    public AStorageLimitReachedStrategy? StorageLimitReachedStrategy(Id<InventoryGroupType> group) =>
        Design.InventoryGroups.Find(group) switch
        {
            { StorageLimitReachedStrategy: StorageLimitStrategy.AutoSell } =>
                new AutoSellLimitReachedStrategy(Stage.Tools),
            { StorageLimitReachedStrategy: StorageLimitStrategy.BuildingStorage } type =>
                new BuildingStorageLimitReachedStrategy(Stage.Tools, type),
            _ => null,
        };
}
