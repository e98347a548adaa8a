/*
 * Builds the fixed frame of the shop and leaves two places for the dialog to fill: the stall,
 * which takes a remark, and the page, which starts empty. The counters are made anew by
 * ShowCounters for each chosen tab. Their row is arranged around the title, with three places
 * before it and the rest behind.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui;

/// <summary>Counters on the upper edge, the tabs, and below them Pim's stall beside the page.</summary>
sealed class ShopDialogLayout : DialogFrame
{
    /// <summary>
    /// The dialog cuts its list to this number; ShowCounters itself doesn't check.
    /// </summary>
    public const int CounterCount = 4;
    const int CountersBeforeTitle = 3;
    /// <summary>
    /// Three counters of 171 with gaps of 30 let the space for the title start at 603. It ends at
    /// 1093, and the fourth counter follows at 1123.
    /// </summary>
    const float CounterWidth = 171, TitleWidth = 490;

    /// <summary>
    /// The padding above is 78, so a margin of -108 lifts the row 30 over the frame's upper edge.
    /// </summary>
    readonly Row counters = new() { Height = 63, Spacing = 30, Margin = new(24, -108, 0, 15), AlignX = Align.Start };

    public ShopDialogLayout(UiNode tabs)
    {
        (Width, Height) = (1770, 960);
        Icon = "stall";
        Title = new Localizer("shop.title");
        Spacing = 12;
        Padding = new(36, 78, 36, 27);
        var noMoney = new Localizer("shop.noMoney") { Style = TextStyles.Soft with { Size = 25 } };
        Children =
        [
            counters,
            tabs,
            new Row { Grow = 1, Spacing = 24, Children = [Stall, Page] },
            new Row
            {
                Gather = Align.Center, Spacing = 12,
                Children = [new IconView("info", 33), noMoney, new SaveMoreButtonHandler()],
            },
        ];
    }

    public PimsStall Stall { get; } = new();

    public UiNode Page { get; } = new() { Grow = 1 };

    /// <param name="items">Null leaves its place empty.</param>
    public void ShowCounters(IEnumerable<InventoryItemData?> items)
    {
        counters.DestroyChildren();
        foreach (var (index, item) in items.Index())
        {
            // Empty places count too: for gems, null, coins and shells the row gets a counter, a
            // blank, a counter, the title's space and a counter. With three items or fewer the
            // space is left out.
            if (index == CountersBeforeTitle) counters.Add(new UiNode { Width = TitleWidth });
            // The blank is as wide as a counter, which keeps the later ones from moving left.
            counters.Add(item is { } shown ? CounterOf(shown) : new UiNode { Width = CounterWidth });
        }
    }

    static InventoryDisplay CounterOf(InventoryItemData item)
    {
        var counter = new InventoryDisplay(item) { Width = CounterWidth };
        // Rewards shall land here, not on the counters of the HUD behind the shop.
        counter.Add(new FlyingRewardPelletRegisterer(item) { OnScreenPriority = 2, OffScreenPriority = -2 });
        return counter;
    }
}
