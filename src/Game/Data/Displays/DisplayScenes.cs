using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Data.Displays;

sealed class DisplayScenes(GameSetup game)
{
    readonly DesignData design = game.Options.Design;

    public UiNode Items() => new Column
    {
        Spacing = 30,
        Children =
        [
            Line(new ItemDisplay(Some(3, "bread")), new ItemDisplay(Some(12_450, "coins")),
                new ItemDisplay(Some(1_000_000_000, "coins"))),
            Line(new ItemNeed(Some(3, "bread")), new ItemNeed(Some(5, "wheat")), new ItemNeed(Some(12_000, "coins"))),
            Line(new ItemChange(Some(5, "population")), new ItemChange(Some(-2, "happiness"))),
            Line(new CostButton { Cost = Some(120, "coins") }, new CostButton { Cost = Some(12_000, "coins") },
                new CostButton()),
        ],
    };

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
        var now = (int)game.Options.Clock.GetUtcNow().ToUnixTimeSeconds();
        return new Column
        {
            Spacing = 30,
            Children =
            [
                Line(new TimeLeft { EndTimestamp = now + 90_000 }, new TimeLeft { EndTimestamp = now + 605 },
                    new TimeLeft { EndTimestamp = now + 45 }),
                Line(new SkipButton(SkipTimerType.Construction, now + 4000),
                    new SkipButton(SkipTimerType.Production, now + 5)),
            ],
        };
    }

    /// <summary>What the pointer is told when it rests on each icon, and the same to look at.</summary>
    public UiNode Tooltips()
    {
        var bakery = design.Buildings["bakery-2"];
        (string Icon, Func<UiNode> Explain)[] all =
        [
            ("bread", () => new ItemTooltip(design.Resources["bread"].Item)),
            ("house", () => new BuildingTooltip(bakery)),
            ("cook", () => new RecipeTooltip(design.Levels.Recipes(bakery.Id)[0])),
            ("happy", () => new BuffTooltip(design.Buffs["homeHappiness"], happiness: 50)),
            ("info", () => new TooltipText(description: LocalizerParams.CreateText("skip.text"))),
        ];
        return new Column
        {
            Spacing = 45,
            Children =
            [
                Line([.. all.Select(one => new IconView(one.Icon, 72) { Components = [new Tooltip(one.Explain)] })]),
                new Grid { Spacing = new(45, 45), Children = [.. all.Select(one => one.Explain())] },
            ],
        };
    }

    static Row Line(params UiNode[] displays) => new() { Spacing = 24, Children = displays };

    ItemAmount Some(long amount, string resource) => new(design.Resources[resource].Item, amount);
}
