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
sealed class StorageTabsContent : Column
{
    const int Lanes = 6, Rows = 3;
    const float Gap = 15, Rim = 21;

    readonly RecyclingList<ItemTransaction, StorageCellView> shelves = new()
    {
        Lanes = Lanes,
        Spacing = Gap,
        Padding = Rim,
    };
    readonly Localizer empty = new() { Style = TextStyles.Soft }, hint = new() { Grow = 1, Style = TextStyles.Soft };
    readonly Localizer limitText = new();
    readonly IconView capacityIcon = new(size: 60);
    readonly ProgressBar bar = new() { Height = 27 };
    readonly Row capacity = new() { Spacing = 9 }, energies = new() { Spacing = 36, AlignY = Align.Center };

    public StorageCategoryTab OpenTab { get; private set; } = null!;

    /// <summary>Takes the place of the tab's hint.</summary>
    public LocalizerParams? Request
    {
        get;
        set
        {
            field = value;
            hint.Shows = value;
        }
    }

    DesignData Design => Get<IBalancingDataService>().Current;

    IPlayerInventoryService Inventory => Get<IPlayerInventoryService>();

    protected override void OnCreated()
    {
        var categories = Design.StorageCategories.Select(type => new StorageCategoryTab(Stage.Tools, type)).ToList();
        var tabs = new Tabs(categories.Select(tab => new Tab(tab.Category.Icon, new Localizer { Shows = tab.Text() })));
        tabs.Changed = index => Open(categories[index]);
        capacity.Add(capacityIcon);
        var label = new Localizer("storage.capacity") { Style = TextStyles.Soft };
        capacity.Add(new Column
        {
            Width = 330, Spacing = 3, AlignY = Align.Center,
            Children = [new Row { Spacing = 12, Gather = Align.Center, Children = [label, limitText] }, bar],
        });
        OpenTab = categories[0];
        Spacing = 15;
        Width = 1110;
        var height = Rows * (StorageCellView.Side + Gap) - Gap + 2 * Rim;
        Add(tabs);
        var tray = new Panel { Style = Plates.Tray, Grow = 1, Children = [shelves, empty] };
        Add(new Row { Height = height, Spacing = 9, Children = [tray, new ScrollBar(shelves)] });
        Add(new Row { Height = 96, Spacing = 36, Margin = new(24, 0), Children = [capacity, energies, hint] });
    }

    protected override void OnEnabled()
    {
        Listen<InventoryChangedEvent>(_ => RefreshTabs());
        Listen<EventStartedEvent>(_ => RefreshTabs());
        Listen<EventEndedEvent>(_ => RefreshTabs());
        Watch(Get<IBuffService>().Active, _ => RefreshTabs());
    }

    void Open(StorageCategoryTab tab)
    {
        OpenTab = tab;
        energies.DestroyChildren();
        foreach (var energy in tab.Category.Energies) energies.Add(new EnergyDisplay(Design.Energies[energy]));
        energies.Active = tab.Category.Energies.Count > 0;
        RefreshTabs();
    }

    void RefreshTabs()
    {
        var held = OpenTab.GetOwnedResourceData();
        var places = held.Count == 0 ? 0 : Math.Max(Rows, (held.Count + Lanes - 1) / Lanes) * Lanes;
        shelves.Items = [.. held, .. new ItemTransaction[places - held.Count]];
        InBackground(() => shelves.JumpToAsync(0, seconds: 0));
        empty.Active = held.Count == 0;
        empty.Shows = OpenTab.Text(".empty");
        hint.Shows = Request ?? OpenTab.Text(".hint");
        capacity.Active = OpenTab.CapacityGroup is not null;
        if (OpenTab.CapacityGroup is { } group) SetCategoryCapacity(group);
    }

    void SetCategoryCapacity(Id<InventoryGroupType> group)
    {
        var amount = Inventory.GetAmount(group);
        var limit = Inventory.Limit(group).Current ?? 0;
        capacityIcon.Icon = OpenTab.Category.Icon;
        limitText.Shows = LocalizerParams.CreateNumber(limit);
        bar.Show(amount, 0, limit);
    }
}
