/*
 * Writes the held amount of one item as text, and writes it again on every inventory change while
 * listening.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>How much of an item the player holds, against its storage limit if it has one.</summary>
public sealed class InventoryStorageDisplay : Localizer
{
    InventoryItemData? shown;

    public void ShowInventoryStorage(InventoryItemData item)
    {
        shown = item;
        // While disabled the item is only remembered; OnEnabled shows it later.
        if (IsEnabled) Show();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Listen<InventoryChangedEvent>(_ => Show());
        Show();
    }

    void Show()
    {
        if (shown is not { } item) return;
        var inventory = Get<IPlayerInventoryService>();
        // With 30 held and a limit of 50 the text gets both numbers; without a limit it is just
        // 30.
        Shows = inventory.Limit(item.Group).Current is { } limit
            ? LocalizerParams.CreateText("displays.progress", inventory.GetAmount(item), limit)
            : inventory.GetAmount(item);
    }
}
