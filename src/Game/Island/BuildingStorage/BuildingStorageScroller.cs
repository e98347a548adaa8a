/*
 * Lays out the storage entries in a horizontal row, with a cell type for each kind of entry, and
 * can scroll to a given building. Which entries there are, and in what order, is settled by
 * BuildingStorageEntries. Separators and empty places are drawn wholly in their constructors,
 * while building and buy slot cells take their content from the entry.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

public sealed class BuildingStorageScroller : RecyclingList<BuildingStorageItemData>
{
    internal BuildingStorageScroller(BuildingPress choose)
    {
        // Each template is made once and kept by the lambda below, so entries of one kind share it
        // instead of getting a new one each time.
        CellTemplate<BuildingStorageItemData>
            building = new(() => new BuildingStorageItemView(choose)),
            separator = new(() => new BuildingStorageItemSeparator()),
            empty = new(() => new BuildingStorageEmptyItemView()),
            buySlot = new(() => new BuildingStorageBuySlotView());
        Direction = Axis.Horizontal;
        Padding = 21;
        Spacing = 18;
        Add(new UiElementRegisterer(UiElementType.BuildingStorageScroller));
        // Both expansion kinds take the last arm. A new kind would land there too, in a cell that
        // needs slot data.
        Template = entry => entry.BuildingScrollerItemType switch
        {
            BuildingScrollerItemType.Building => building,
            BuildingScrollerItemType.Divider => separator,
            BuildingScrollerItemType.EmptyStorageSlot => empty,
            _ => buySlot,
        };
    }

    /// <summary>Brings its first entry to the middle. False if it isn't listed.</summary>
    public async Task<bool> JumpToBuildingAsync(Id<BuildingType> building)
    {
        // Entries without a building stay in as null, which keeps the indexes equal to those of
        // Items: in windmill, windmill, divider, statue the windmill is found at 0 and the statue
        // at 3.
        var index = Items.Select(entry => entry.BuildingScrollerDisplayData?.Building.Id).ToList().IndexOf(building);
        return index >= 0 && await JumpToAsync(index, at: .5f, ofCell: 0);
    }
}

sealed class BuildingStorageItemSeparator : ListCell<BuildingStorageItemData>
{
    public BuildingStorageItemSeparator()
    {
        Width = 9;
        Children = [new Panel { Style = Plates.Groove, Margin = new(0, 24), BlocksPointer = false }];
    }

    /// <summary>
    /// Nothing here depends on the entry.
    /// </summary>
    protected override void Fill(BuildingStorageItemData item) { }
}

sealed class BuildingStorageEmptyItemView : ListCell<BuildingStorageItemData>
{
    public BuildingStorageEmptyItemView()
    {
        Width = 84;
        Children =
        [
            new Panel
            {
                // The style is copied with other colors, so other panels with the tray style keep
                // theirs.
                Style = Plates.Tray with { Colors = Palette.White.WithAlpha(90) },
                Children = [new IconView("hut", 54) { Align = Align.Center, Tint = Tint.Grey, Opacity = .3f }],
                Components = [new TooltipController(() => new Localizer("shed.emptySlot"))],
            },
        ];
    }

    protected override void Fill(BuildingStorageItemData item) { }
}
