/*
 * Lays out the icons above a table's columns and reuses their views from one subject to the next.
 * SetupInfo hides every icon and restarts the count, and then the subclass's Setup adds columns
 * from left to right through SetIcon or the helpers that end in it. The order of those calls is
 * the order of the columns, so it must match the order in which the rows set their cells.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>One icon above each column.</summary>
abstract class ABuildingInfoTableHeader : Row
{
    /// <summary>
    /// Grows to the widest header shown so far and never shrinks. After SetupInfo, the first
    /// iconsInUse entries are on show and the others are hidden.
    /// </summary>
    readonly List<DynamicResourceView> icons = [];
    int iconsInUse;

    protected ABuildingInfoTableHeader()
    {
        Height = 66;
        // Leaves the width of the rows' level cell free, so that the first icon starts where the
        // first column does.
        Padding = new(ABuildingInfoTableItemView.LevelWidth, 0, 0, 6);
    }

    public required DesignData Design { get; init; }

    public void SetupInfo(IReadOnlyList<int> ids)
    {
        foreach (var icon in icons) icon.Active = false;
        iconsInUse = 0;
        // An empty list leaves the header blank, so Setup may read ids[0] without a check.
        if (ids.Count > 0) Setup(ids);
    }

    /// <summary>Calls <see cref="SetIcon"/> for each column.</summary>
    protected abstract void Setup(IReadOnlyList<int> ids);

    protected void SetupTransactionTypeIcon(IEnumerable<ItemTransaction> transactions)
    {
        foreach (var transaction in transactions) SetItemIcon(transaction.Item);
    }

    protected void SetupResourceIcon(int id)
    {
        if (Design.Resources.TryGet(new(id), out var resource))
        {
            SetItemIcon(resource.Item);
            return;
        }
        Log.Error<ABuildingInfoTableHeader>($"No ResourceBalancingAsset found for resource id {id}");
        // An unknown resource still takes a column: the empty icon name turns into the placeholder
        // in DynamicResourceView.Setup.
        SetIcon(null, CreateUnlocalizedPlainText("?"), "");
    }

    /// <param name="width">As a multiple of a plain column's.</param>
    protected void SetIcon(LocalizerParams? title, LocalizerParams description, string icon, float width = 1)
    {
        // If one subject needs three icons and the next needs two, views 0 and 1 are set anew and
        // view 2 stays hidden.
        if (iconsInUse == icons.Count) icons.Add(Add(new DynamicResourceView()));
        icons[iconsInUse++].Setup(title, description, icon, width);
    }

    void SetItemIcon(InventoryItemData id)
    {
        var item = Design.Items[id];
        SetIcon(CreateText(Design.NameKey(item)), CreateText(Design.DescriptionKey(item)), Design.IconOf(item));
    }
}

/// <summary>The icon of a column, explained by its tooltip.</summary>
sealed class DynamicResourceView : UiNode
{
    /// <summary>Without it, the later icons would stand over the wrong columns.</summary>
    const string Placeholder = "help";

    readonly IconView view = new(Placeholder, 54) { AlignX = Align.Center };
    (LocalizerParams? Title, LocalizerParams? Description) tooltip;

    public DynamicResourceView()
    {
        Children = [view];
        // The tooltip is made from the field and not from fixed texts, so a reused view explains
        // the column it stands for now.
        Add(new TooltipController(() => new TooltipTitled(tooltip.Title, tooltip.Description)));
    }

    public void Setup(LocalizerParams? title, LocalizerParams description, string icon, float width)
    {
        Grow = width;
        tooltip = (title, description);
        view.Icon = icon == "" ? Placeholder : icon;
        Active = true;
    }
}
