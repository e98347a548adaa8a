using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Checks;

sealed class MissingResourcesLayout : DialogFrame
{
    /// <param name="price">In gems; null for what can't be bought.</param>
    public MissingResourcesLayout(DesignData design, IReadOnlyList<ItemAmount> missing, long? price, bool isWish)
    {
        var gems = design.Constants.HardCurrency;
        var first = design.Items[missing[0].Item];
        var hint = missing.All(item => item.Item == gems) ? "missing.gems"
            : isWish ? design.DescriptionKey(first)
            : price is null ? "missing.make" : "missing.buy";
        (Icon, Title) = isWish
            ? (design.IconOf(first), new Localizer(design.NameKey(first)))
            : ("basket", new Localizer("missing.title"));
        MinWidth = 780;
        Buy = new() { Cost = new(gems, price ?? 0), Width = 270, Active = price is not null };
        Leave = new() { Label = new Localizer("missing.leave"), Width = 270, Active = price is null };
        Children =
        [
            new Row
            {
                Gather = Align.Center, Spacing = 24, Children = [.. missing.Select(item => new ItemDisplayWithName(design, item))],
            },
            new Localizer(hint) { MaxWidth = 720, AlignX = Align.Center },
            new Row { Gather = Align.Center, Margin = new(0, 9, 0, 0), Children = [Buy, Leave] },
        ];
    }

    /// <summary>Only one of the two is there.</summary>
    public CostButton Buy { get; }

    public Button Leave { get; }
}
