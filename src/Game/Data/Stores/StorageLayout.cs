using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Stores;

sealed class StorageLayout : DialogFrame
{
    readonly DesignData design;
    readonly Localizer fill = new() { Style = TextStyles.Heading }, name = new() { Style = TextStyles.Heading }, description = new();
    readonly Grid goods = new() { Columns = 8, Spacing = new(12, 12), Align = Align.Start };
    readonly Row counter;

    public StorageLayout(DesignData design, IReadOnlyList<ItemAmount> wantsRoomFor)
    {
        this.design = design;
        (Icon, Title, Width) = ("storage", new Localizer("hud.storage"), 1170);
        Sell = new() { Colors = Palette.Green, Icon = design.IconOf(design.Items[design.Constants.SoftCurrency]), Width = 240 };
        counter = new() { Spacing = 15, AlignY = Align.Center, Children = [Less, More, Sell] };
        Children =
        [
            new Row
            {
                Gather = Align.Center, Spacing = 15, Active = wantsRoomFor.Count > 0,
                Children = [new Localizer("storage.makeRoom"), .. wantsRoomFor.Select(item => new ItemTile(design, item, 84))],
            },
            fill,
            new Panel { Style = Plates.Tray, Padding = 18, MinHeight = 306, Children = [goods] },
            new Row
            {
                Height = 105, Spacing = 24,
                Children = [new Column { Grow = 1, Gather = Align.Center, Children = [name, description] }, counter],
            },
        ];
    }

    public Button Less { get; } = new SignButton(SignShape.Minus, Palette.Blue);

    public Button More { get; } = new SignButton(SignShape.Plus, Palette.Blue);

    public Button Sell { get; }

    public void Show(IEnumerable<ItemAmount> held, long total, long limit, Action<ItemAmount> choose)
    {
        fill.Shows = LocalizerParams.CreateText("storage.fill", total, limit);
        goods.DestroyChildren();
        foreach (var item in held) goods.Add(new ItemTile(design, item) { Action = () => choose(item) });
    }

    /// <param name="price">In coins; null for what nobody buys.</param>
    public void ShowChosen(ItemAmount? chosen, long? price)
    {
        counter.Active = price is not null;
        name.Active = chosen is not null;
        description.Shows = LocalizerParams.CreateText(chosen is { } item ? design.DescriptionKey(design.Items[item.Item]) : "storage.choose");
        if (chosen is not { } shown) return;
        name.Shows = LocalizerParams.CreateText("storage.chosen", shown.Amount, LocalizerParams.CreateText(design.NameKey(design.Items[shown.Item])));
        Sell.Label = new Localizer { Shows = price ?? 0 };
    }
}

/// <summary>An item to press, as small as it can be.</summary>
sealed class ItemTile : Button
{
    public ItemTile(DesignData design, ItemAmount item, float size = 120)
    {
        (Colors, Radius, Width, Height, Padding) = (Palette.Cream, 27, size, size, 6);
        Children = [new IconView(design.IconOf(design.Items[item.Item]), size * .64f), new AmountBadge(item.Amount) { Align = Align.End }];
    }
}
