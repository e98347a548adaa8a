/*
 * Builds the content of the land dialog: a map with the piece marked, two facts about its size,
 * and a bar with the price and the button. It only shows what it is given; the caller finds the
 * costs and the obstacle and does the buying in the expand callback. An obstacle makes the button
 * unavailable and supplies the text beside it.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Land;

/// <summary>Where the land lies, what it brings, and its price.</summary>
sealed class ExpansionLayout : DialogFrame
{
    /// <summary>
    /// Divides the tiles into a number of houses. The division drops the remainder: a piece of 8 by
    /// 5 has 40 tiles and counts as 4 houses.
    /// </summary>
    const int TilesOfHouse = 9;

    public ExpansionLayout(
        BuildingGround ground, int expansion, IEnumerable<ItemTransaction> costs,
        UnavailableReason? obstacle, Func<Task> expand)
    {
        Width = 1080;
        Icon = ground.Type.Icon;
        Title = new Localizer("land.title");
        var tiles = ground[expansion].Width * ground[expansion].Height;
        var map = new Panel { Width = 450, Style = Plates.Stage with { Colors = LandMap.Sea }, Padding = 6 };
        map.Add(new LandMap(ground, expansion));
        var facts = new Column
        {
            Grow = 1, Spacing = 18, AlignY = Align.Center,
            Children =
            [
                new Localizer("land.text") { Style = TextStyles.Body with { Align = TextAlign.Left } },
                Fact("seedling", new("land.tiles", tiles)),
                Fact("houses", new("land.houses", tiles / TilesOfHouse)),
            ],
        };
        Children = [new Row { Spacing = 36, Height = 360, Children = [map, facts] }, Price(costs, obstacle, expand)];
    }

    /// <summary>While a requirement is unmet, it stands beside a grey button that repeats it when pressed.</summary>
    static Panel Price(IEnumerable<ItemTransaction> costs, UnavailableReason? obstacle, Func<Task> expand)
    {
        // The costs may be a lazy query and are needed twice, for the displays and for the button,
        // so they are read once into an array.
        ItemTransaction[] price = [.. costs];
        var row = new Row { Height = 123, Spacing = 18 };
        foreach (var cost in price) row.Add(new ItemRequirementDisplay(cost));
        // Without an obstacle this text stays empty, but it still grows and so keeps the button at
        // the right end.
        var requirement = row.Add(new Localizer
        {
            Style = TextStyles.Heading with { Align = TextAlign.Right }, Grow = 1, AlignY = Align.Center,
        });
        var button = row.Add(new CostButton
        {
            Text = LocalizerParams.CreateText("land.buy"), FurtherCosts = price, MinWidth = 330, AlignY = Align.Center,
            ActionAsync = expand, IsAvailable = obstacle is null,
            Components = [new UiElementRegisterer(UiElementType.UnlockExpansionButton)],
        });
        // Set after the button exists, because the refusal is told at the button itself.
        if (obstacle is not null)
        {
            requirement.Shows = obstacle.Label;
            button.Refused = () => obstacle.Tell(button);
        }
        return new() { Style = Plates.Tray, Padding = new(24, 12), Children = [row] };
    }

    /// <summary>
    /// Sets the style of the text it is given, so a style chosen by the caller is lost.
    /// </summary>
    static Caption Fact(string icon, Localizer text)
    {
        text.Style = TextStyles.Heading;
        return new() { Icon = icon, IconSize = 60, Gather = Align.Start, Label = text };
    }
}
