/*
 * Fills a list cell with one stored unit: its info, its level, a footer to place it and, where
 * allowed, a button to demolish it. The base class takes the press handler, and the two Create
 * methods supply the footer and the side button. Before a cell shows a building, Fill clears the
 * earlier UI registrations of that building.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Demolition;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

/// <summary>One stored building, to be placed or demolished.</summary>
sealed class BuildingStorageItemView : ABuildingGroupItemUpdater<BuildingStorageItemData>
{
    /// <summary>
    /// One label for the cell's whole life: the constructor puts it into the badge, and Fill only
    /// changes its text.
    /// </summary>
    readonly Localizer level = new();

    public BuildingStorageItemView(BuildingPress choose) : base(choose, UiElementType.BuildingStorageScrollerItem) =>
        Picture.Add(new Badge(level));

    protected override void Fill(BuildingStorageItemData item)
    {
        // The scroller gives this cell only Building entries, and BuildingStorageEntries makes
        // those with display data.
        var entry = item.BuildingScrollerDisplayData!;
        // Comes before UpdateInfo, so that it can only strike elements registered earlier.
        UnRegisterExistingBuildingId(entry.Building.Id);
        UpdateInfo(entry);
        level.Shows = LocalizerParams.CreateText("building.level", entry.Building.BuildingLevel);
    }

    protected override UiNode CreateAction(BuildingScrollerDisplayData entry) => FooterPlate(
        Plates.Button(Palette.Blue, 30), TextStyles.On(Palette.Blue, 28),
        new Localizer("build.place") { MaxLines = 1 });

    protected override UiNode? CreateSideButton(BuildingScrollerDisplayData entry)
    {
        // Null leaves the cell without a side button.
        if (!entry.Building.IsDestructible) return null;
        // The same building can lie in both kinds of storage, so the demolition is told which one
        // this unit is in.
        var isLimited = entry.PlaceBuildingType == PlaceBuildingType.LimitedStorage;
        var stored = new DemolitionDialogData(entry.Building, isLimited);
        return new Button
        {
            Name = "demolish", Colors = Palette.Red, Radius = 30, Width = 72, Padding = new(0, 0, 0, 6),
            Children = [new IconView("pick", 45) { Align = Align.Center }],
            Components = [new TooltipController(() => new Localizer("building.demolish"))],
            ActionAsync = () => Get<IUiStackingService>().AskAsync(new DemolitionDialog(stored)),
        };
    }

    /// <summary>Guidance points at one entry of a building, however many of it are stored.</summary>
    void UnRegisterExistingBuildingId(Id<BuildingType> building)
    {
        var registry = Get<IUiElementRegistryService>();
        if (!registry.TryGetRegisteredUiElementsByUiElementType(UiElementType.BuildingStorageScrollerItem, out var all))
            return;
        // Elements whose data is something else, or has no building, compare as null and stay
        // registered. With 3 windmills stored, the elements of the other two are removed as each
        // cell is filled.
        foreach (var known in all)
            if ((known.Data as BuildingStorageItemData)?.BuildingScrollerDisplayData?.Building.Id == building)
                registry.UnRegisterUiElement(known);
    }
}
