/*
 * Draws one table row that a list fills, empties and fills again. Fill sets the plate and the text
 * style, then the level, and then lets the subclass's SetupResources add cells from left to right
 * through SetupCell. Empty hides the cells and restarts the count but keeps the views for the next
 * Fill. The order and widths of the cells must agree with the header's icons, because nothing in
 * the row checks them.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>How an amount is written: bare, with a plus, or with a minus. No table writes buffs this way.</summary>
enum BuildingInfoDisplayType { TextOnly, Increase, Deduct, Buff }

/// <summary>The level and one text for each column. The current level is orange.</summary>
abstract class ABuildingInfoTableItemView : ListCell<BuildingInfoTableItemData>
{
    public const float RowHeight = 66, LevelWidth = 195;

    static readonly PlateStyle
        Normal = Plates.Tray with { Colors = Palette.White.WithAlpha(150) },
        Highlighted = Plates.Tray with { Colors = Palette.Orange };

    readonly Localizer levelCell = new() { Width = LevelWidth, MaxLines = 1 };
    /// <summary>
    /// Holds as many cells as the fullest row so far has needed. Those from cellsInUse on are
    /// hidden, provided that Empty has run between two fills.
    /// </summary>
    readonly List<BuildingInfoTableCell> cells = [];
    readonly Row layout;
    readonly Panel plate;
    int cellsInUse;

    protected ABuildingInfoTableItemView()
    {
        Height = RowHeight;
        layout = new() { Children = [levelCell] };
        plate = Add(new Panel { Margin = new(0, 3), BlocksPointer = false, Children = [layout] });
    }

    /// <summary>
    /// Read anew at each use and not kept, so a row that is filled later works with the data
    /// current at that time.
    /// </summary>
    protected DesignData Design => Get<IBalancingDataService>().Current;

    /// <summary>0 always stands bare.</summary>
    public static LocalizerParams GetDisplayLocaParams(long amount, BuildingInfoDisplayType buildingInfoDisplayType) =>
        (amount == 0 ? BuildingInfoDisplayType.TextOnly : buildingInfoDisplayType) switch
        {
            BuildingInfoDisplayType.TextOnly => LocalizerParams.CreateNumber(amount),
            BuildingInfoDisplayType.Increase => SignedAmount.Of(amount),
            BuildingInfoDisplayType.Deduct => SignedAmount.Of(-Math.Abs(amount)),
            _ => throw new ArgumentOutOfRangeException(nameof(buildingInfoDisplayType)),
        };

    /// <summary>
    /// Relies on Empty having run since the last Fill. Otherwise cellsInUse would go on from its
    /// old value, and the new cells would stand after the old ones.
    /// </summary>
    protected sealed override void Fill(BuildingInfoTableItemData item)
    {
        plate.Style = item.IsHighlighted ? Highlighted : Normal;
        // Must be set before SetupResources, because SetupCell takes the clock's colour from this
        // style and doesn't check it for null.
        layout.TextStyle = item.IsHighlighted ? TextStyles.On(Palette.Orange, 31) : TextStyles.Number;
        SetupBuildingLevelDisplay(item.Building.BuildingLevel);
        SetupResources(item);
        item.OnTableInfoSet?.Invoke();
    }

    /// <summary>The cells wait for the next row.</summary>
    protected sealed override void Empty()
    {
        foreach (var cell in cells) cell.Active = false;
        cellsInUse = 0;
    }

    /// <summary>Calls <see cref="SetupCell"/> for each column.</summary>
    protected abstract void SetupResources(BuildingInfoTableItemData item);

    protected void SetupBuildingLevelDisplay(int level) =>
        levelCell.Shows = LocalizerParams.CreateText("building.level", level);

    /// <param name="width">As a multiple of a plain column's.</param>
    protected void SetupCell(LocalizerParams text, bool isTime = false, float width = 1)
    {
        // With three cells kept from earlier rows, the first three calls reuse them and a fourth
        // adds a new one at the end of the layout.
        if (cellsInUse == cells.Count) cells.Add(layout.Add(new BuildingInfoTableCell()));
        cells[cellsInUse++].Setup(text, isTime, layout.TextStyle!.Color.Top, width);
    }
}

sealed class BuildingInfoTableCell : ShrinkToFit
{
    readonly Localizer localizer = new() { MaxLines = 1, AlignY = Align.Center };
    readonly ClockOutline clock = new() { Width = 30, Height = 30, Align = Align.Center };

    public BuildingInfoTableCell() =>
        Add(new Row { Align = Align.Center, Spacing = 6, Children = [clock, localizer] });

    public void Setup(LocalizerParams text, bool isTime, SKColor clockColor, float width)
    {
        localizer.Shows = text;
        clock.Active = isTime;
        clock.Color = clockColor;
        // Must be the same share as that of the icon above, or the columns drift away from their
        // icons.
        Grow = width;
        // Brings back a cell that Empty has hidden.
        Active = true;
    }
}
