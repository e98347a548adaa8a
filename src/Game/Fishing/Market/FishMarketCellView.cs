/*
 * Draws one slot of the market's hold as a card that can be pressed. The view data keeps its own
 * clone of the slot, so a fish that has left the inventory can still be drawn, greyed and marked.
 * The dialog sets the two flags on the data and then refreshes the list, which brings them to the
 * screen through Fill.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing.Market;

/// <summary>A slot of the hold as it was when the market opened: a sold fish stays to be seen.</summary>
sealed class FishMarketCellViewData(FishingStorageParam slot)
{
    public FishingStorageParam FishingStorageParam { get; } = slot.Clone();

    public bool IsSelected { get; set; }

    public bool IsSold { get; set; }
}

sealed class FishMarketCellView : ListCell<FishMarketCellViewData>
{
    readonly FishableDisplay fish = new(114);
    readonly IconView sold = new("yes", 66);
    readonly Panel plate = new() { Padding = 12, BlocksPointer = false };

    public FishMarketCellView(Action<FishMarketCellViewData> clicked)
    {
        (Width, Height) = (144, 144);
        plate.Add(fish);
        // Item is read at the press, so a reused cell reports the slot it shows now.
        Children = [new PressArea { Sound = "select", Action = () => clicked(Item), Children = [plate, sold] }];
    }

    protected override object IdentityOf(FishMarketCellViewData item) => item.FishingStorageParam;

    protected override void Fill(FishMarketCellViewData item)
    {
        fish.Setup(item.FishingStorageParam);
        fish.Tint = item.IsSold ? Tint.Grey with { Opacity = .5f } : Tint.None;
        sold.Active = item.IsSold;
        // Empty goes before selected: an empty slot never looks like a card.
        plate.Style = item.FishingStorageParam.IsEmpty() ? Plates.Tray
            : item.IsSelected ? Plates.ChosenCard : Plates.Card;
    }
}
