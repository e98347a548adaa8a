/*
 * Shows the slots of the hold as a scrolling grid. FishingInventoryDisplay copies them from the
 * FishingInventory when it is enabled and again on each FishingInventoryUpdatedEvent, and the list
 * hands them to its cells through Fill. A click goes the other way: the cell finds the display
 * above it and calls SlotClickedAsync with the id of its slot.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing.Storage;

/// <summary>All slots of the hold, on a tray.</summary>
public sealed class FishingInventoryDisplay : Row
{
    const int Lanes = 4;
    const float Gap = 15, Rim = 21, VisibleRows = 2.4f;

    readonly RecyclingList<FishingStorageParam, FishingInventoryCellView> list = new()
    {
        Lanes = Lanes, Spacing = Gap, Padding = Rim,
    };

    public FishingInventoryDisplay()
    {
        Width = 1020;
        // With a Side of 234 this is 2.4 * (234 + 15) + 21 = 618.6. The part of the third row that
        // shows tells the player that there is more to scroll to.
        MaxHeight = VisibleRows * (FishingInventoryCellView.Side + Gap) + Rim;
        Spacing = 9;
        Children = [new Panel { Style = Plates.Tray, Grow = 1, Children = [list] }, new ScrollBar(list)];
    }

    /// <summary>Gets the id of the slot, also of an empty one.</summary>
    public Func<int, Task> SlotClickedAsync { get; set; } = _ => Task.CompletedTask;

    /// <summary>
    /// An id the hold doesn't know counts as empty, and so does the temporary slot.
    /// </summary>
    public bool IsFishableInventorySlotEmpty(int slotId) =>
        !Get<FishingInventory>().TryGetStoredFishableByServerId(slotId, out var slot) || slot.IsEmpty();

    protected override void OnEnabled()
    {
        // Only a change scrolls back: coming back from a look at a fish keeps the place.
        Listen<FishingInventoryUpdatedEvent>(_ =>
        {
            Show();
            InBackground(() => list.JumpToAsync(0));
        });
        Show();
    }

    /// <summary>
    /// The hold gives out its own list, which it sorts and changes in place. The copy keeps the
    /// items here steady until the next event.
    /// </summary>
    void Show() => list.Items = [.. Get<FishingInventory>().GetStoredFishables()];
}

sealed class FishingInventoryCellView : ListCell<FishingStorageParam>
{
    public const float Side = 234;

    readonly Panel plate = new() { Style = Plates.Card, BlocksPointer = false };
    readonly FishableDisplay display;

    public FishingInventoryCellView()
    {
        var name = new FishableNameDisplay();
        var weight = new FishableWeightDisplay { TextStyle = TextStyles.Small };
        display = new(147, name, weight);
        // The item and the handler are read at the click, not now: a recycled cell changes its
        // slot, and the handler is set after construction. The cell must sit below a
        // FishingInventoryDisplay, or there is nothing to call.
        Button.ActionAsync = () => FindAbove<FishingInventoryDisplay>()!.SlotClickedAsync(Item.Id);
        Button.Add(plate);
        Button.Add(new Column { Padding = new(9, 6), Children = [display, name, weight] });
        Height = Side;
        Children = [Button];
    }

    public PressArea Button { get; } = new();

    protected override void Fill(FishingStorageParam slot)
    {
        // Empty slots are filled too. Setup then clears the picture and texts that a recycled cell
        // still has from its last fish.
        plate.Opacity = slot.IsEmpty() ? .3f : 1;
        display.Setup(slot);
    }
}
