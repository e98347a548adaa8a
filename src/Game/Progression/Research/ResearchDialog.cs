/*
 * Shows the shelves of one research category in a recycling list, with a detail panel for the
 * selected book. Each fill goes through SetupTabData, which takes the slots from the research
 * service and cuts them into rows of one tier. Pressing a book selects it and hands the panel
 * OnResearchUpgraded as its callback. That callback announces the upgrade, refills the rows and
 * then announces the end, and the shelves' unlocking depends on this order.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Research;

/// <summary>The library: the shelves of one category, and the selected book beside them.</summary>
sealed class ResearchDialog : View<bool>
{
    const float PositionTweenTime = .25f;

    static readonly (ResearchCategory Category, string Icon)[] Categories =
    [
        (ResearchCategory.Production, "gear"), (ResearchCategory.Orderboard, "list"),
        (ResearchCategory.BuildingStorage, "box"),
    ];

    readonly RecyclingList<ResearchBookData[]> bookshelf;
    readonly ResearchDetailPanel detailPanel = new();
    /// <summary>
    /// Holds the scroll share at which each category was left; one that has no entry yet starts at
    /// 0.
    /// </summary>
    readonly Dictionary<ResearchCategory, float> scrollPositionByCategory = [];
    /// <summary>
    /// The list view is given this same list, so replacing its elements and calling Refresh is
    /// enough to show new data.
    /// </summary>
    List<ResearchBookData[]> shelves = [];
    ResearchCategory selectedCategory;
    Id<ResearchType>? selectedResearch;

    /// <summary>The shelf that the next level will open, as foreseen before it is bought; -1 for none.</summary>
    int nextTierIdToUnlock;

    public ResearchDialog()
    {
        // The delegate reads selectedResearch at each fill, so a Refresh after changing the field
        // moves the highlight.
        var shelf = new CellTemplate<ResearchBookData[]>(
            () => new ResearchShelfView(OnBookPressed, research => research == selectedResearch));
        bookshelf = new() { Template = _ => shelf, Padding = new(18, 6) };
        var tabs = new Tabs(Categories.Select(tab =>
            new Tab(tab.Icon, new Localizer($"research.category.{tab.Category}"))))
        {
            Grow = 1, Changed = index => SetupTabContent(Categories[index].Category),
        };
        var overview = new Button
        {
            Icon = "chart-up", Label = new Localizer("research.overview"), ActionAsync = OpenOverviewAsync,
        };
        Add(new DialogFrame
        {
            Icon = "books", Title = new Localizer("featureUnlocks.research"),
            Children =
            [
                new Row { Spacing = 18, Children = [tabs, overview] },
                new Row
                {
                    Height = 732, Spacing = 24,
                    Children = [new Panel { Style = Plates.Tray, Width = 924, Children = [bookshelf] }, detailPanel],
                },
            ],
        });
    }

    IResearchService Research => Get<IResearchService>();

    /// <summary>The server may have withheld the books at the login.</summary>
    protected override void OnStarted()
    {
        // The service returns no slots while it has no category data, which leaves this list empty
        // and makes the dialog ask again.
        if (shelves.Count == 0) InBackground(RequestBooksAsync);
    }

    async Task RequestBooksAsync()
    {
        // The dialog can be closed while the request runs, hence the check after the await. A
        // failed request leaves the shelves as they are.
        if (await Get<IPlayerRequests>().TryAsync(Research.RequestResearchInfoAsync()) && !IsDestroyed)
            SetupTabContent(selectedCategory);
    }

    void OnBookPressed(ResearchBookData book)
    {
        // Empty slots do nothing. A press on the selected book is ignored only while the panel is
        // present, so the same book can be opened again afterwards.
        if (book.Research is not { } research || detailPanel.IsPanelPresent && research.Id == selectedResearch) return;
        selectedResearch = research.Id;
        bookshelf.Refresh();
        // The slots of a row share one tier, so comparing the first one is enough to find the row.
        var row = shelves.FindIndex(shelf => shelf[0].ShelfTierId == book.ShelfTierId);
        _ = bookshelf.JumpToAsync(row, PositionTweenTime, at: .5f);
        detailPanel.Show(
            book.IsShelfLocked, research.Id, book.CurrentResearchAmount,
            Research.GetCurrentCategoryLevel(selectedCategory), OnResearchUpgraded);
    }

    void SetupTabContent(ResearchCategory category)
    {
        // Must come before selectedCategory changes, or the old position would be stored under the
        // new category. When the same category is filled again, its position is stored here and
        // read back below.
        scrollPositionByCategory[selectedCategory] = bookshelf.ScrollShare;
        selectedCategory = category;
        // Cleared before the items are set, so that no refilled shelf highlights the former book.
        selectedResearch = null;
        bookshelf.Items = shelves = SetupTabData();
        bookshelf.ScrollShare = scrollPositionByCategory.GetValueOrDefault(category);
        detailPanel.UnselectBook();
    }

    List<ResearchBookData[]> SetupTabData()
    {
        // This call must come first, since it also updates NextTierToUnlockId, which is read
        // below.
        var slots = Research.SetResearchData(selectedCategory, ResearchShelfView.SlotsCount);
        var level = Get<IPlayerService>().PlayerLevel.Current;
        var next = Research.NextTierToUnlockId;
        nextTierIdToUnlock = Research.WillTierBeUnlocked(next, level, selectedCategory) ? next : -1;
        return [.. slots.Chunk(ResearchShelfView.SlotsCount)];
    }

    void OnResearchUpgraded(Id<ResearchType> upgraded)
    {
        // Sends the tier foreseen at the previous fill, so it must run before SetupTabData
        // overwrites the field, and before Refresh, so that the opening shelf is marked when it is
        // refilled.
        Stage.Events.SendEvent(new ResearchBeginUpgradeEvent(nextTierIdToUnlock));

        // Refilled in place, so that each shelf keeps its cell and can play its unlocking.
        foreach (var (row, shelf) in SetupTabData().Index()) shelves[row] = shelf;
        bookshelf.Refresh();
        // Without a selection, null equals null and an empty slot can be found; the pattern then
        // rejects it and the panel isn't updated.
        if (shelves.SelectMany(shelf => shelf).FirstOrDefault(slot => slot.Research?.Id == selectedResearch)
            is { Research: { } research } book)
            detailPanel.UpdateInfo(
                book.IsShelfLocked, research.Id, book.CurrentResearchAmount,
                Research.GetCurrentCategoryLevel(selectedCategory), OnResearchUpgraded);
        // Comes after the refresh, because it clears the marks that the refill needs.
        Stage.Events.SendEvent(new ResearchUpgradedEvent(upgraded));
    }

    Task OpenOverviewAsync() =>
        Get<IUiStackingService>().AskAsync(new ResearchOverviewPopUp(Research.SetupOverviewData()));
}
