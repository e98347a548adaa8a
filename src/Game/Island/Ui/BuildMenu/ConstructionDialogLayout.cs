/*
 * Builds the frame of the build menu once, with both rows of cards and their scroll bars, and
 * shows one row at a time. The two Show methods choose which: each calls SwitchTo and then hands
 * its entries to its row. The layout doesn't follow the tabs by itself; its owner listens to them
 * and calls Show.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Tabs, and below them one of two rows of cards that scroll sideways.</summary>
sealed class ConstructionDialogLayout : DialogFrame
{
    readonly Localizer title = new("build.title");
    readonly ConstructionBuildingScroller construction;
    readonly BuildingStorageScroller storage;
    readonly ScrollBar constructionBar, storageBar;
    readonly Localizer storageNote = new() { Style = TextStyles.Soft };

    public ConstructionDialogLayout(
        IEnumerable<ConstructionTabData> constructionTabs,
        IEnumerable<BuildingStorageTabData> storageTabs,
        BuildingPress choose)
    {
        (Width, Height) = (1500, 804);
        Icon = "build";
        Title = title;
        Tabs = new(
        [
            .. constructionTabs.Select(data => new ConstructionTab(data)),
            .. storageTabs.Select(data => new BuildingStorageTab(data)),
        ]);
        // The rows have to exist first, since the bars and the children below take them.
        construction = new(choose);
        storage = new(choose);
        constructionBar = new(construction);
        storageBar = new(storage);
        Children =
        [
            Tabs,
            new Panel { Style = Plates.Tray, Grow = 1, Children = [construction, storage] },
            new UiNode { Children = [constructionBar, storageBar, new NewsAhead(construction)] },
            storageNote,
        ];
    }

    /// <summary>First the construction tabs, then the storage tabs.</summary>
    public Tabs Tabs { get; }

    public void Show(IReadOnlyList<BuildingScrollerDisplayData> entries)
    {
        SwitchTo(isStorage: false);
        construction.Items = entries;
    }

    /// <param name="note">What the entries don't tell by themselves.</param>
    public void Show(IReadOnlyList<BuildingStorageItemData> entries, LocalizerParams? note)
    {
        // Has to come before the note is set, because SwitchTo hides it.
        SwitchTo(isStorage: true);
        storage.Items = entries;
        storageNote.Shows = note;
        storageNote.Active = note is not null;
    }

    /// <summary>
    /// Only the construction row goes back to its start; the storage row keeps its position.
    /// </summary>
    public void ScrollToStart() => construction.Scroll = 0;

    /// <summary>
    /// A row and its bar are switched together, so that one pair is active and the other isn't.
    /// </summary>
    void SwitchTo(bool isStorage)
    {
        title.Shows = LocalizerParams.CreateText(isStorage ? "shed.title" : "build.title");
        construction.Active = constructionBar.Active = !isStorage;
        storage.Active = storageBar.Active = isStorage;
        // Construction entries come without a note, so one left by a storage tab would otherwise
        // stay in sight.
        storageNote.Active = false;
    }
}
