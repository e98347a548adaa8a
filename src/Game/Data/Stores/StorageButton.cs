/*
 * A HUD button that opens the storage dialog and shows how many chests the player holds. The count
 * isn't kept up step by step, but summed anew over the storage categories when the button is
 * enabled and after each inventory change.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Data.Stores;

/// <summary>Opens the storage, and counts the chests that wait there to be opened.</summary>
sealed class StorageButton : HudButton
{
    readonly CountBadge chests = new();

    public StorageButton() : base("storage", "hud.storage")
    {
        Add(chests);
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new StorageDialog { EntryPoint = "Hud" });
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Listen<InventoryChangedEvent>(_ => CountChests());
        // Covers what changed before the listener was there.
        CountChests();
    }

    void CountChests() => chests.Count = Get<IBalancingDataService>().Current.StorageCategories
        .Sum(category => new StorageCategoryTab(Stage.Tools, category).Chests);
}
