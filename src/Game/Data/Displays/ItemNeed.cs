/*
 * Compares a needed amount with what the player's inventory holds, and shows both numbers with a
 * tick or a warning style. Show does the comparing; it runs on enabling, on inventory changes, and
 * when Needs is set on an enabled node.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>
/// An item that is asked for, and how much of it the player has: red while some is lacking, ticked when all is there.
/// </summary>
public sealed class ItemNeed : UiNode
{
    readonly ItemIcon icon;
    readonly Localizer amount = new() { AlignY = Align.End, MaxLines = 1 };
    readonly Panel tick;
    readonly TextStyle enough, lacking;

    public ItemNeed(ItemAmount? needs = null, float size = 96)
    {
        icon = new(size: size) { AlignY = Align.Start };
        tick = new()
        {
            Style = Plates.Pill with { Colors = Palette.Green, Shadow = 3 },
            Width = size * .42f, Height = size * .42f, AlignX = Align.End, AlignY = Align.Start,
            Children = [new SignView(SignShape.Tick, Palette.Green, size * .26f)],
        };
        enough = TextStyles.On(Palette.Ink, size * .32f);
        // Differs from enough in the outline colour alone, so the text keeps its size when the
        // style changes.
        lacking = enough with { OutlineColor = Palette.Alert };
        (Align, MinWidth, Height) = (Align.Center, size * 1.2f, size * 1.2f);
        Children = [icon, amount, tick];
        // Comes last because the setter uses the icon made above.
        Needs = needs;
    }

    public ItemAmount? Needs
    {
        get;
        set
        {
            field = value;
            icon.Item = value?.Item;
            // The inventory is read only while enabled; until then OnEnabled is left to do it.
            if (IsEnabled) Show();
        }
    }

    protected override void OnEnabled()
    {
        Listen<InventoryChangedEvent>(_ => Show());
        Show();
    }

    void Show()
    {
        if (Needs is not { } needed) return;
        var held = Get<IPlayerInventoryService>().Amount(needed.Item);
        // Holding 3 of 5 hides the tick and picks the lacking style; the fifth brings the tick. A
        // need of zero is met with nothing held. The style below reads this result, so the order
        // matters.
        tick.Active = held >= needed.Amount;
        amount.Style = tick.Active ? enough : lacking;
        amount.Shows = LocalizerParams.CreateText("displays.need", held, needed.Amount);
    }
}
