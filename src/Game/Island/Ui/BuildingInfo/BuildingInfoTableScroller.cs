using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Scrolling;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>One row of the table.</summary>
/// <param name="ItemBalancingIds">What the table describes: a recipe, buffs or resources.</param>
sealed record BuildingInfoTableItemData(BuildingType Building, IReadOnlyList<int> ItemBalancingIds, bool IsHighlighted)
{
    /// <summary>With the ground, it decides which buffs count.</summary>
    public int ServerBuildingId { get; init; } = -1;

    public Id<BuildingGroundType> BuildingGroundId { get; init; } = new(-1);

    /// <summary>The research level of a research's row, from 1.</summary>
    public int CurrentItemLevel { get; init; } = -1;

    /// <summary>Called once the row's cells are set.</summary>
    public Action? OnTableInfoSet { get; init; }
}

sealed class BuildingInfoTableScroller : RecyclingList<BuildingInfoTableItemData>
{
    /// <summary>Half a row at the edge shows that the list goes on.</summary>
    const float MostRowsInSight = 4.5f;

    public BuildingInfoTableScroller(Func<ABuildingInfoTableItemView> createRow)
    {
        var row = new CellTemplate<BuildingInfoTableItemData>(createRow);
        Template = _ => row;
    }

    public void SetData(IReadOnlyList<BuildingInfoTableItemData> rows)
    {
        Height = MathF.Min(rows.Count, MostRowsInSight) * ABuildingInfoTableItemView.RowHeight;
        Items = rows;
        ScrollShare = 0;
    }

    public void JumpToHighlightedCell()
    {
        var index = Items.ToList().FindLastIndex(row => row.IsHighlighted);
        if (index >= 0) InBackground(() => JumpToAsync(index));
    }
}
