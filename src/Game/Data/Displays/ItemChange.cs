using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>What something brings or takes, in a line: an icon and "+5" or "−5".</summary>
public sealed class ItemChange : Row
{
    public ItemChange(ItemAmount change, float size = 54)
    {
        (Spacing, Align) = (9, Align.Center);
        var text = change.Amount < 0 ? "displays.loss" : "displays.gain";
        Children = [new ItemIcon(change.Item, size), new Localizer(text, Math.Abs(change.Amount))];
    }
}
