/*
 * One square cell of the lure list and the data it shows. The list fills a cell through Fill, and
 * a press goes back to the dialog through the callback in the data.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Fishing.Lures;

sealed record FishingLureSelectionData(
    Id<FishingLureType> LureBalancingId, string IconReference, long Amount, bool IsSelected,
    Action<Id<FishingLureType>> ClickCallback);

sealed class FishingLureSelectionCellView : ListCell<FishingLureSelectionData>
{
    /// <summary>
    /// The dialog also derives the height of its list from this.
    /// </summary>
    public const float Side = 180;

    readonly IconView icon = new("", 108);
    readonly Localizer amount = new();
    readonly Card card;

    public FishingLureSelectionCellView()
    {
        // The card lets the pointer through, so that the press area around it gets the press.
        card = new()
        {
            Padding = 12, BlocksPointer = false,
            Children = [new CardStage(icon) { Height = 156, Children = [new Badge(amount)] }],
        };
        // Item is read at the press, so a recycled cell reports the lure it shows now.
        Button = new() { Action = () => Item.ClickCallback(Item.LureBalancingId), Children = [card] };
        Width = Side;
        Height = Side;
        Children = [Button];
    }

    public PressArea Button { get; }

    /// <summary>
    /// The id alone identifies a lure, so a new amount or mark doesn't make it a different item.
    /// </summary>
    protected override object IdentityOf(FishingLureSelectionData lure) => lure.LureBalancingId;

    protected override void Fill(FishingLureSelectionData lure)
    {
        card.IsChosen = lure.IsSelected;
        icon.Icon = lure.IconReference;
        amount.Shows = lure.Amount;
    }
}
