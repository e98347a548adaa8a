using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Land;

/// <summary>Where the land lies, what it brings, and its price.</summary>
sealed class ExpansionLayout : DialogFrame
{
    const int TilesOfHouse = 9;

    public ExpansionLayout(BuildingGround ground, int expansion, PriceTray price)
    {
        (Width, Icon, Title) = (1080, "island", new Localizer("land.title"));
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
        Children = [new Row { Spacing = 36, Height = 360, Children = [map, facts] }, price];
    }

    static Caption Fact(string icon, Localizer text)
    {
        text.Style = TextStyles.Heading;
        return new() { Icon = icon, IconSize = 60, Gather = Align.Start, Label = text };
    }
}
