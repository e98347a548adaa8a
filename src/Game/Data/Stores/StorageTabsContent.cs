/*
 * Builds the storage's tabs, the shelves of the open one and a line with capacity, energies and a
 * hint. A change of tab goes through Open, which swaps OpenTab and the energies and then calls
 * RefreshTabs. Changes to the inventory, events and buffs call RefreshTabs directly, which reads
 * everything anew from the open tab. StorageDialog reads OpenTab too, for its texts and the range
 * of a sale.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Energy;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Stores;

/// <summary>The storage's tabs, the shelves of the open one, and how much fits there.</summary>
sealed class StorageTabsContent(float windowWidth) : Column
{
    const int MostLanes = 6, Rows = 3;
    const float Gap = 15, Rim = 21, LaneWidth = 186;

    /// <summary>What the rest of the dialog takes. A narrow window gets fewer lanes rather than tiny labels.</summary>
    const float BesideLanes = 510;

    /// <summary>
    /// The lanes follow from the window's width: 1280 leaves 770, which holds 4 lanes of 186. At
    /// 1920 there would be 7, cut to 6, and a very narrow window still gets 1.
    /// </summary>
    readonly RecyclingList<ItemTransaction, StorageCellView> shelves = new()
    {
        Lanes = Math.Clamp((int)((windowWidth - BesideLanes) / LaneWidth), 1, MostLanes),
        Spacing = Gap,
        Padding = Rim,
    };
    readonly Localizer empty = new() { Style = TextStyles.Soft, Margin = Rim };
    readonly Localizer hint = new() { Grow = 1, Style = TextStyles.Soft };
    readonly Localizer limitText = new() { Style = TextStyles.Number };
    readonly IconView capacityIcon = new(size: 60);
    readonly Row capacity = new() { Spacing = 9 }, energies = new() { Spacing = 36, AlignY = Align.Center };
    /// <summary>
    /// Pairs each tab with its badge, so that chests are counted in closed tabs as well.
    /// </summary>
    readonly List<(StorageCategoryTab Tab, CountBadge Chests)> badges = [];

    public StorageCategoryTab OpenTab { get; private set; } = null!;

    DesignData Design => Get<IBalancingDataService>().Current;

    IPlayerInventoryService Inventory => Get<IPlayerInventoryService>();

    protected override void OnCreated()
    {
        var categories = Design.StorageCategories.Select(type => new StorageCategoryTab(Stage.Tools, type)).ToList();
        // Building the tabs also fills badges, so this sequence must be walked only once, or each
        // tab would be listed twice.
        var tabs = new Tabs(categories.Select(category =>
        {
            var tab = new Tab(category.Category.Icon, new Localizer { Shows = category.Text() });
            badges.Add((category, tab.Add(new CountBadge())));
            return tab;
        }));
        // The index fits because the tabs are made from the same list in the same order.
        tabs.Changed = index => Open(categories[index]);
        capacity.Add(capacityIcon);
        capacity.Add(new Column
        {
            AlignY = Align.Center,
            Children = [new Localizer("storage.capacity") { Style = TextStyles.Soft, MaxLines = 1 }, limitText],
        });
        // There must be at least one category, or this throws.
        OpenTab = categories[0];
        Spacing = 15;
        Width = shelves.Lanes * LaneWidth;
        // The last row has no gap below it, and the rim counts above and below: 3 * 183 - 15 + 42
        // = 576.
        var height = Rows * (StorageCellView.Side + Gap) - Gap + 2 * Rim;
        Add(tabs);
        var tray = new Panel { Style = Plates.Tray, Grow = 1, Children = [shelves, empty] };
        Add(new Row { Height = height, Spacing = 9, Children = [tray, new ScrollBar(shelves)] });
        Add(new Row { Height = 96, Spacing = 36, Margin = new(24, 0), Children = [capacity, energies, hint] });
    }

    protected override void OnEnabled()
    {
        Listen<InventoryChangedEvent>(_ => RefreshTabs());
        // Starts and ends of events matter because a tab leaves out items whose related event
        // isn't active.
        Listen<EventStartedEvent>(_ => RefreshTabs());
        Listen<EventEndedEvent>(_ => RefreshTabs());
        Watch(Get<IBuffService>().Active, _ => RefreshTabs());
    }

    void Open(StorageCategoryTab tab)
    {
        OpenTab = tab;
        // The displays belong to the tab open before and would otherwise pile up.
        energies.DestroyChildren();
        foreach (var energy in tab.Category.Energies) energies.Add(new EnergyDisplay(Design.Energies[energy]));
        energies.Active = tab.Category.Energies.Count > 0;
        RefreshTabs();
    }

    void RefreshTabs()
    {
        foreach (var (tab, chests) in badges) chests.Count = tab.Chests;
        var held = OpenTab.GetOwnedResourceData();
        var lanes = shelves.Lanes;
        // Fills whole rows, at least three, unless nothing is held. With 6 lanes, 7 items get 18
        // places and 20 items get 24.
        var places = held.Count == 0 ? 0 : Math.Max(Rows, (held.Count + lanes - 1) / lanes) * lanes;
        // The new array's entries have an amount of 0, which StorageCellView draws as empty
        // places.
        shelves.Items = [.. held, .. new ItemTransaction[places - held.Count]];
        // Runs on each refresh, so the shelves return to the top after an inventory change too,
        // not only after a change of tab.
        InBackground(() => shelves.JumpToAsync(0, seconds: 0));
        empty.Active = held.Count == 0;
        empty.Shows = OpenTab.Text(".empty");
        hint.Shows = OpenTab.Text(".hint");
        capacity.Active = OpenTab.CapacityGroup is not null;
        // The group is null if the tab shows no amounts or has no items; the capacity is hidden
        // then.
        if (OpenTab.CapacityGroup is { } group) SetCategoryCapacity(group);
    }

    void SetCategoryCapacity(Id<InventoryGroupType> group)
    {
        capacityIcon.Icon = OpenTab.Category.Icon;
        limitText.Shows = LocalizerParams.CreateNumber(Inventory.Limit(group).Current ?? 0);
    }
}
