using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>An item and how many of it: a reward, a price, what a box holds.</summary>
public class ItemDisplay : UiNode
{
    readonly ItemIcon icon;
    readonly Localizer amount;

    public ItemDisplay(ItemAmount? shows = null, float size = 96)
    {
        icon = new(size: size) { AlignY = Align.Start };
        amount = new() { Style = TextStyles.On(Palette.Ink, size * .34f), AlignY = Align.End, MaxLines = 1 };
        (Align, MinWidth, Height) = (Align.Center, size * 1.2f, size * 1.2f);
        Children = [icon, amount];
        Shows = shows;
    }

    public ItemAmount? Shows
    {
        get;
        set
        {
            field = value;
            icon.Item = value?.Item;
            amount.Shows = value is { } shown ? LocalizerParams.CreateNumber(shown.Amount) : null;
        }
    }
}
