using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>One row of the table.</summary>
/// <param name="Level">Of the building, or of the research.</param>
/// <param name="Cells">What follows the level.</param>
sealed record BuildingInfoTableItemData(int Level, bool IsHighlighted, IReadOnlyList<LocalizerParams> Cells)
{
    /// <summary>With its sign; 0 stands bare.</summary>
    public static LocalizerParams AmountText(long amount) =>
        amount == 0 ? LocalizerParams.CreateNumber(0) : SignedAmount.Of(amount);
}

sealed class BuildingInfoTableScroller : RecyclingList<BuildingInfoTableItemData>
{
    /// <summary>Half a row at the edge shows that the list goes on.</summary>
    const float MostRowsInSight = 4.5f;

    public BuildingInfoTableScroller()
    {
        var row = new CellTemplate<BuildingInfoTableItemData>(() => new BuildingInfoTableItemView());
        Template = _ => row;
    }

    public void SetData(IReadOnlyList<BuildingInfoTableItemData> rows)
    {
        Height = MathF.Min(rows.Count, MostRowsInSight) * BuildingInfoTableItemView.RowHeight;
        Items = rows;
        ScrollShare = 0;
    }
}

/// <summary>The level and one text for each column. The current level is orange.</summary>
sealed class BuildingInfoTableItemView : ListCell<BuildingInfoTableItemData>
{
    public const float RowHeight = 66, LevelWidth = 195;

    static readonly PlateStyle
        Normal = Plates.Tray with { Colors = Palette.White.WithAlpha(150) },
        Highlighted = Plates.Tray with { Colors = Palette.Orange };

    readonly Row cells = new();
    readonly Panel plate;

    public BuildingInfoTableItemView()
    {
        Height = RowHeight;
        plate = Add(new Panel { Margin = new(0, 3), BlocksPointer = false, Children = [cells] });
    }

    protected override void Fill(BuildingInfoTableItemData item)
    {
        plate.Style = item.IsHighlighted ? Highlighted : Normal;
        cells.TextStyle = item.IsHighlighted ? TextStyles.On(Palette.Orange, 31) : TextStyles.Number;
        cells.DestroyChildren();
        cells.Add(new Localizer("building.level", item.Level) { Width = LevelWidth, MaxLines = 1 });
        foreach (var text in item.Cells) cells.Add(new Localizer { Shows = text, Grow = 1, MaxLines = 1 });
    }
}
