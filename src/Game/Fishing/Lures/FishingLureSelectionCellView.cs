using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Fishing.Lures;

sealed class FishingLureSelectionCellView : PressArea
{
    readonly Localizer amount = new();
    readonly Card card;

    public FishingLureSelectionCellView(FishingLureType lure, string icon)
    {
        Lure = lure;
        card = Add(new Card
        {
            Width = 180, Padding = 12, BlocksPointer = false,
            Children = [new CardStage(new IconView(icon, 108)) { Height = 156, Children = [new Badge(amount)] }],
        });
    }

    public FishingLureType Lure { get; }

    public void SetData(bool isSelected, long held)
    {
        card.IsChosen = isSelected;
        amount.Shows = held;
    }
}
