/*
 * Shows the icons above a table's columns and makes them anew for each subject. The caller
 * supplies one DynamicResourceView for each column, and SetupInfo replaces the old ones in the
 * given order. That order must match the order of the cells in the rows below.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>One icon above each column.</summary>
sealed class BuildingInfoTableHeader : Row
{
    public BuildingInfoTableHeader()
    {
        Height = 66;
        Padding = new(BuildingInfoTableItemView.LevelWidth, 0, 0, 6);
    }

    public void SetupInfo(IEnumerable<DynamicResourceView> columns)
    {
        // The earlier views are gone after this, so the caller must pass new ones and not those of
        // the last call.
        DestroyChildren();
        foreach (var column in columns) Add(column);
    }
}

/// <summary>The icon of a column, explained by its tooltip.</summary>
sealed class DynamicResourceView : UiNode
{
    /// <summary>Without it, the later icons would stand over the wrong columns.</summary>
    const string Placeholder = "help";

    public DynamicResourceView(string icon, LocalizerParams? title, LocalizerParams? description)
    {
        // Gives each column an equal share of the width, so the cells below need equal shares too.
        Grow = 1;
        Children = [new IconView(icon == "" ? Placeholder : icon, 54)];
        Add(new TooltipController(() => new TooltipTitled(title, description)));
    }

    public static DynamicResourceView Of(DesignData design, ItemId id)
    {
        var item = design.Items[id];
        return new(design.IconOf(item), CreateText(design.NameKey(item)), CreateText(design.DescriptionKey(item)));
    }

    /// <summary>
    /// A buff brings only a name, which stands as the description under no title.
    /// </summary>
    public static DynamicResourceView Of(BuffType buff) => new(buff.Icon, null, CreateText(buff.NameKey()));
}
