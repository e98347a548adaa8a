using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>The picture of an item. Pointing at it explains the item.</summary>
public sealed class ItemIcon : IconView
{
    readonly TooltipController tooltip;
    string? ownIcon;
    Func<UiNode>? ownTooltip;

    public ItemIcon(InventoryItemData? item = null, float size = 72) : base("", size)
    {
        Item = item;
        tooltip = Add(new TooltipController(Explain));
    }

    /// <summary>An item that the design data don't know has no picture.</summary>
    public InventoryItemData? Item
    {
        get;
        set
        {
            field = value;
            ownIcon = null;
            ownTooltip = null;
            if (IsEnabled) Show();
        }
    }

    public bool HasTooltip { get => tooltip.IsOn; set => tooltip.IsOn = value; }

    public InventoryTypes InventoryType { get; set; }

    /// <summary>Shows any icon. The tooltip is the given one, or else still that of <see cref="Item"/>.</summary>
    public void ShowIcon(string icon, Func<UiNode>? explain = null)
    {
        ownIcon = icon;
        ownTooltip = explain;
        Icon = icon;
    }

    protected override void OnEnabled() => Show();

    UiNode? Explain() => ownTooltip?.Invoke()
        ?? (Item is { } item && Design.Items.Find(item) is not null ? new ItemTooltip(item, InventoryType) : null);

    DesignData Design => Get<IBalancingDataService>().Current;

    void Show()
    {
        var icon = "";
        if (Item is { } item) InventoryIconHelper.TryGetAssetReferenceForInventoryItem(Design, item, out icon);
        Icon = ownIcon ?? icon;
    }
}
