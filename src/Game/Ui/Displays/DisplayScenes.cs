using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Ui.Displays;

sealed class DisplayScenes(GameSetup game)
{
    readonly DesignData design = game.Options.Design;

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

    public UiNode Times()
    {
        var now = (int)game.Options.Clock.GetUtcNow().ToUnixTimeSeconds();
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

    ItemAmount Some(long amount, string resource) => new(design.Resources[resource].Item, amount);
}
