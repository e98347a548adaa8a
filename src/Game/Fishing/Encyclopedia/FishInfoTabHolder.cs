using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>A page of the encyclopedia.</summary>
abstract class AFishEncyclopediaContent : UiNode
{
    protected IFishingEncyclopediaService Encyclopedia => Get<IFishingEncyclopediaService>();

    protected DesignData Design => Get<IBalancingDataService>().Current;

    /// <summary>Nothing of the fish before may remain.</summary>
    public abstract void Setup(EncyclopediaFishData entry);

    protected static LocalizerParams Grams(int weight) => CreateText("encyclopedia.grams", weight);
}

/// <summary>The tab of a page. The page is built when it is first opened, and serves every fish.</summary>
sealed class FishInfoTab : Tab
{
    public FishInfoTab(string icon, string name, Func<AFishEncyclopediaContent> create)
        : base(icon, new Localizer(name)) => Page = () => Content = create();

    public AFishEncyclopediaContent? Content { get; private set; }
}

/// <summary>The open book: a row of tabs, and the page of the open one.</summary>
sealed class FishInfoTabHolder : UiNode
{
    readonly FishInfoTab[] pageTabs =
    [
        new("fish", "encyclopedia.tab.main", () => new FishMainInfoContent()),
        new("chart", "encyclopedia.tab.statistics", () => new FishStatsContent()),
        new("map", "encyclopedia.tab.locations", () => new FishLocationContent()),
    ];

    readonly Tabs tabs;
    Id<FishableType>? selected;

    public FishInfoTabHolder() => Children = [tabs = new(pageTabs) { Changed = _ => ShowPage(turns: true) }];

    /// <summary>The first fish is simply there; for each further one a page turns.</summary>
    public void SetTabInfo(Id<FishableType> fish)
    {
        var turns = selected is not null;
        selected = fish;
        ShowPage(turns);
    }

    void ShowPage(bool turns)
    {
        if (selected is not { } fish || pageTabs[tabs.Open].Content is not { } page) return;
        if (Get<IFishingEncyclopediaService>().TryGetFishEncyclopediaData(fish, out var entry)) page.Setup(entry);
        page.Pivot = new(0, .5f);
        if (turns) Tween.Value(page, .85f, 1, .2f, width => page.Scale = new(width, 1, 1), Ease.OutCubic);
    }
}
