using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>The picture of an item. Pointing at it explains the item.</summary>
public sealed class ItemIcon : IconView
{
    public ItemIcon(ItemId? item = null, float size = 72) : base("", size)
    {
        Item = item;
        Add(new Tooltip(Explain));
    }

    public ItemId? Item
    {
        get;
        set
        {
            field = value;
            if (IsEnabled) Show();
        }
    }

    protected override void OnEnabled() => Show();

    UiNode? Explain()
    {
        if (Item is not { } item) return null;
        return Get<IBalancingDataService>().Current.Items[item] switch
        {
            BuildingType building => new BuildingTooltip(building),
            _ => new ItemTooltip(item),
        };
    }

    void Show()
    {
        var design = Get<IBalancingDataService>().Current;
        Icon = Item is { } item ? design.IconOf(design.Items[item]) : "";
    }
}
