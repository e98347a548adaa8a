/*
 * Builds sample scenes of the displays from the game's design data, with values picked to show
 * different forms and lengths. Each public method returns a new tree of nodes, and Some turns an
 * amount and a resource key into the ItemAmount that many of the samples take. The keys used here,
 * such as "bread" or "bakery-2", have to exist in the design data.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Ui.Displays;

sealed class DisplayScenes(GameSetup game)
{
    readonly DesignData design = game.Options.Design;

    /// <summary>
    /// The amounts run from one digit to ten, and the last CostButton has no cost set.
    /// </summary>
    public UiNode Items() => new Column
    {
        Spacing = 30,
        Children =
        [
            new Row { Spacing = 24, Children = [new ItemDisplay(Some(3, "bread")), new ItemDisplay(Some(12_450, "coins")), new ItemDisplay(Some(1_000_000_000, "coins"))] },
            new Row { Spacing = 24, Children = [new ItemNeed(Some(3, "bread")), new ItemNeed(Some(5, "wheat")), new ItemNeed(Some(12_000, "coins"))] },
            new Row { Spacing = 24, Children = [new ItemChange(Some(5, "population")), new ItemChange(Some(-2, "happiness"))] },
            new Row { Spacing = 24, Children = [new CostButton { Cost = Some(120, "coins") }, new CostButton { Cost = Some(12_000, "coins") }, new CostButton()] },
        ],
    };

    /// <summary>
    /// The second row leaves out the first six resources and gives the others 0, 7, 14 and so on,
    /// so it also contains an amount of zero. The third shows a row whose rewards are gone.
    /// </summary>
    public UiNode Rewards() => new Column
    {
        Width = 780, Spacing = 30,
        Children =
        [
            new RewardRow(Some(3, "bread"), Some(250, "coins"), Some(5, "gems")),
            new RewardRow([.. design.Resources.Skip(6).Select((good, index) => new ItemAmount(good.Item, 7 * index))]),
            new RewardRow(Some(3, "bread"), Some(250, "coins")) { IsGone = true },
        ],
    };

    public UiNode Times()
    {
        // Read once, when the scene is built, so that all the timers below start from the same
        // second.
        var now = (int)game.Options.Clock.GetUtcNow().ToUnixTimeSeconds();
        // TimeLeft warns from 600 seconds by default: 90,000 seconds, which are 25 hours, look
        // normal, 605 turn red after about five seconds, and 45 are red from the start.
        return new Column
        {
            Spacing = 30,
            Children =
            [
                new Row { Spacing = 24, Children = [new TimeLeft { EndTimestamp = now + 90_000 }, new TimeLeft { EndTimestamp = now + 605 }, new TimeLeft { EndTimestamp = now + 45 }] },
                new Row { Spacing = 24, Children = [new SkipButton(SkipTimerType.Construction, now + 4000), new SkipButton(SkipTimerType.Production, now + 5)] },
            ],
        };
    }

    /// <summary>They show when the pointer rests on an icon.</summary>
    public UiNode Tooltips()
    {
        // The recipe sample takes the first recipe of this building, so the building needs at
        // least one.
        var bakery = design.Buildings["bakery-2"];
        return new Row
        {
            Spacing = 60, Margin = 30,
            Children =
            [
                new ItemIcon(design.Resources["bread"].Item), new ItemIcon(bakery.Item),
                Icon("bread", () => new RecipeTooltip(design.Levels.Recipes(bakery.Id)[0])),
                Icon("happy", () => new BuffTooltip(design.Buffs["homeHappiness"], 50)),
                Icon("info", () => new TooltipText(description: LocalizerParams.CreateText("skip.text"))),
            ],
        };

        // Takes a function instead of a finished node, so that the content needn't be built
        // together with the icon.
        static UiNode Icon(string icon, Func<UiNode> explain) => new IconView(icon, 72) { Components = [new Tooltip(explain)] };
    }

    ItemAmount Some(long amount, string resource) => new(design.Resources[resource].Item, amount);
}
