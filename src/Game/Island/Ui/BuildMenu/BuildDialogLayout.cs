/*
 * Lays out the build dialog without deciding what it shows: BuildDialog sets the items of the card
 * list when the tab changes, and writes the counts into the badges. The choose callback is handed
 * on to each card the list creates.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Tabs, and below them a row of cards that scrolls sideways.</summary>
sealed class BuildDialogLayout : DialogFrame
{
    public BuildDialogLayout(Func<BuildingCard, Task> choose)
    {
        (Width, Height, Icon, Title) = (1500, 768, "build", new Localizer("build.title"));
        Tabs = new(
            Tab("house", "build.homes"), Tab("production", "build.production"),
            Tab("town-hall", "build.town"), Tab("decoration", "build.decoration"));
        // Created once and returned for every offer, so all cards share one template and can be
        // reused for one another.
        var card = new CellTemplate<BuildingOffer>(() => new BuildingCard(choose));
        Cards = new() { Direction = Axis.Horizontal, Padding = 21, Spacing = 24, Template = _ => card };
        Children = [Tabs, new Panel { Style = Plates.Tray, Grow = 1, Children = [Cards] }, new ScrollBar(Cards)];
    }

    /// <summary>One for each <see cref="BuildingCategory"/>, in that order.</summary>
    public Tabs Tabs { get; }

    /// <summary>How much is new in each tab.</summary>
    public List<CountBadge> News { get; } = [];

    public RecyclingList<BuildingOffer> Cards { get; }

    Tab Tab(string icon, string name)
    {
        var tab = new Tab(icon, new Localizer(name));
        // The badges are added in the order of the Tab calls, so News[2] belongs to the third tab.
        // BuildDialog relies on this when it counts by index.
        News.Add(tab.Add(new CountBadge()));
        return tab;
    }
}
