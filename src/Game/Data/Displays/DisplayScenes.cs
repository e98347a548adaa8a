/*
 * Builds sample screens for the item, cost, reward, timer, slider and tooltip widgets, filled from
 * the design data with fixed ids and amounts. DisplaysFeature registers the public methods as
 * scenes, and a call to one returns a new tree of nodes. Some and Goods turn resources into
 * transactions, Line and Lines set the widgets out in rows, and Tooltips shows a list of tooltips
 * both on hover and laid open. Services are looked up by the methods, not on construction.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Data.Displays;

sealed class DisplayScenes(GameSetup game)
{
    /// <summary>
    /// Read once on construction, so Options.Design has to be set before this object is made.
    /// </summary>
    readonly DesignData design = game.Options.Design;

    int Now => game.Get<ITimeService>().CurrentUtcTimestampInt;

    public UiNode Items()
    {
        var icon = new InventoryIconDisplay(96) { HasTooltip = true };
        var group = new ResourceGroupDisplay();
        icon.ShowIcon(design.Resources["milk"]);
        group.Setup(game.Options.Design.ResourceGroups["coupons"], "ticket", 3);
        var building = new BuildingDisplay();
        building.Setup(design.Buildings["bakery-2"], 1);
        // The amounts cover the awkward cases: zero, a negative one, and 5,000,000,000, which is
        // past the range of an int and so needs the long that Some takes.
        return Lines(
            Line(new ItemDisplay(Some(3, "bread")), new ItemDisplay(Some(12_450, "coins")),
                new ItemDisplay(Some(5_000_000_000, "coins")), icon, group, building),
            Line(new ItemRequirementDisplay(Some(3, "bread")), new ItemRequirementDisplay(Some(0, "wheat")),
                new ItemRequirementDisplay(Some(5, "coins")), new ItemRequirementDisplay(Some(12_000, "coins")),
                new ItemRequirementDisplay(Some(4, "milk")) { Shown = ItemRequirementDisplay.Options.All }),
            Line(new ItemTransactionDisplay(Some(5, "population")), new ItemTransactionDisplay(Some(-2, "happiness")),
                new ItemAmountDisplay(Some(40, "wheat"))),
            Line(new ItemDisplayWithName(design, Some(4, "milk")), new ItemDisplayWithName(design, Some(25, "gems"))));
    }

    public UiNode Costs()
    {
        var choose = CreateText("dialogs.choose");
        // The first row has buttons without text, the last of them without a cost either. The
        // second sets one price through Cost and two through Costs.
        return Lines(
            Line(new CostButton { Cost = Some(120, "coins") }, new CostButton { Cost = Some(12_000, "coins") },
                new CostButton { Cost = Some(5, "gems") }, new CostButton()),
            Line(new CostButton { Text = choose, Cost = Some(5_000, "gems") },
                new CostButton { Text = choose, Costs = [Some(80, "coins"), Some(3, "bread")] }),
            Line(new CostButton
            {
                Text = choose, Cost = Some(50, "coins"),
                Components = [new DoubleTapBehavior(DoubleTapButtonType.Expansion)],
            }));
    }

    public UiNode Rewards() => new Column
    {
        Width = 780, Spacing = 30,
        Children =
        [
            new RewardDisplay { Rewards = [Some(3, "bread"), Some(250, "coins"), Some(5, "gems")] },
            new RewardViewScroller { Items = Goods(6) },
            new RewardViewScroller { Items = Goods(4) },
            new RewardViewScroller { Items = [Some(3, "bread"), Some(250, "coins")], IsGone = true },
        ],
    };

    /// <summary>
    /// End times are offsets from Now, worked out when the scene is built. One holder is given no
    /// end time and opts out of hiding on expiry.
    /// </summary>
    public UiNode Times() => Lines(
        Line(new TimerDisplayHolder { EndTimestamp = Now + 90_000 },
            new TimerDisplayHolder { EndTimestamp = Now + 605 },
            new TimerDisplayHolder { EndTimestamp = Now + 45 }),
        Line(new TimerDisplayHolder { EndTimestamp = Now + 700, ShowTimeText = false },
            new TimerDisplayHolder { HideAfterTimerIsExpired = false }, new TimerDisplay { EndTimestamp = Now + 4000 }),
        Line(new SkipButton(SkipTimerType.Construction, Now + 4000),
            new SkipButton(SkipTimerType.Production, Now + 5)));

    public UiNode Slider()
    {
        var bread = design.Resources["bread"];
        var ui = game.Get<UiRoot>();
        // The one-unit rectangle stands at half the window's width and four fifths of its height,
        // so at (500, 400) in a window of 1000 by 500. It is worked out once and doesn't follow a
        // resize. The callback ignores what it is given, so nothing is bought here.
        return new ContextPanelSlider(new(
            CreateText(bread.NameKey()), CreateText(bread.DescriptionKey()), bread.Item, design.Constants.SoftCurrency,
            ExchangeRate: 12.5, (1, 40),
            new Rect(ui.WindowBounds.Size * new Vector2(.5f, .8f), Vector2.One), _ => { }));
    }

    /// <summary>
    /// The design needs at least one skin for First. Tooltips calls the factories at once for its
    /// grid, so a failure in one stops the whole scene, not just its own tooltip.
    /// </summary>
    public UiNode ItemTooltips() => Tooltips(
        ("bread", () => new ItemTooltip(design.Resources["bread"].Item)),
        ("coin", () => new ItemTooltip(design.Constants.SoftCurrency)),
        ("star", () => new ItemTooltip(design.Constants.Experience)),
        ("palette", () => new ItemTooltip(design.Skins.First().Item)));

    public UiNode BuildingTooltips() => Tooltips(
        ("house", () => new TooltipBuilding(design.Buildings["bakery-2"])),
        ("happy", () => new TooltipBuff(design.Buffs["homeHappiness"], happiness: 50)));

    public UiNode TextTooltips()
    {
        // The texts are shared, but the clock's factory reads Now on each call: a tooltip built on
        // hover has the full 4000 ahead of it, while the one in the grid counts from when the
        // scene was built.
        var (title, text) = (CreateText("skip.title"), CreateText("skip.text"));
        // The fish tooltip takes its description before its label, so text and title change places
        // there; both have the same type, and the compiler wouldn't notice a swap.
        return Tooltips(
            ("info", () => new TooltipWithDescription(text)),
            ("clock", () => new TooltipTitleDescTimer(Now + 4000, title, text)),
            ("list", () => new TooltipMultipleIconWithLoca(title, text, [("gem", 5), ("coin", 250)])),
            ("gem", () => new TooltipTitleDescAndIcon(title, text, "gem")),
            ("gift", () => new TooltipNpcPresent(points: 15, title, text, "gift")),
            ("fish", () => new TooltipForFishAverageWeightPrice(text, title, ("fish", 12), ("coin", 60))));
    }

    /// <summary>An icon to rest the pointer on for each tooltip, and below them the same to look at.</summary>
    static Column Tooltips(params (string Icon, Func<UiNode> Explain)[] all) => Lines(
        Line([.. all.Select(one => new IconView(one.Icon, 72) { Components = [new TooltipController(one.Explain)] })]),
        new Grid { Spacing = new(45, 30), Children = [.. all.Select(one => one.Explain())] });

    static Column Lines(params UiNode[] lines) => new() { Spacing = 30, Children = lines };

    static Row Line(params UiNode[] displays) => new() { Spacing = 24, Gather = Align.Center, Children = displays };

    /// <summary>
    /// Amounts rise by seven from zero, so Goods(4) gives 0, 7, 14 and 21. The first six resources
    /// are passed over, and a design with too few after them gives a shorter array.
    /// </summary>
    ItemTransaction[] Goods(int count) =>
        [.. design.Resources.Skip(6).Take(count).Select((good, index) => new ItemTransaction(good.Item, 7 * index))];

    ItemTransaction Some(long amount, string resource) => new(design.Resources[resource].Item, amount);
}
