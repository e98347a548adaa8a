using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Stores;

/// <summary>What one tab of the storage lists and says.</summary>
sealed class StorageCategoryTab(Toolbox tools, StorageCategoryType category)
{
    public StorageCategoryType Category => category;

    /// <summary>The group of its first item; null if the tab shows no capacity.</summary>
    public Id<InventoryGroupType>? CapacityGroup =>
        !category.ShouldNotDisplayAmount && category.Items(Design).ToList() is [var first, ..] ? first.Group : null;

    /// <summary>How many chests wait there to be opened.</summary>
    public int Chests => (int)GetOwnedResourceData()
        .Where(held => held.Item.Group == InventoryGroupType.Containers).Sum(held => held.Amount);

    DesignData Design => tools.Get<IBalancingDataService>().Current;

    public LocalizerParams Text(string ending = "") => LocalizerParams.CreateText($"storage.{category.Name}{ending}");

    /// <summary>What the player holds of its items, in their order.</summary>
    public IReadOnlyList<ItemTransaction> GetOwnedResourceData() =>
        [.. from item in category.Items(Design)
            let amount = tools.Get<IPlayerInventoryService>().GetAmount(item)
            where amount > 0 && Design.Items.Find(item) is { } known && !ShouldHideBecauseOfEventStatus(known)
            select new ItemTransaction(item, amount)];

    bool ShouldHideBecauseOfEventStatus(IItem item) =>
        item is ResourceType { RelatedEvent: { } related }
        && !tools.Get<IEventService>().TryGetActiveEventByBalancingId(related, out _);
}
