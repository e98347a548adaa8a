using System.Numerics;

namespace Kestrel.Tidewood.Design.Island;

/// <summary>The grid of a ground, cut into expansions, and where things have their fixed place.</summary>
public sealed record BuildingGroundImmutableData
{
    static readonly (int X, int Y)[] Sides = [(-1, 0), (0, -1), (1, 0), (0, 1)];

    /// <summary>World position of the corner of tile (0, 0).</summary>
    public IReadOnlyList<double> OriginPosition { get; init; } = [0, 0, 0];

    /// <summary>Degrees about the vertical axis. Tiles follow the world's axes all the same.</summary>
    public double OriginRotation { get; init; }

    public int WidthInExpansions { get; init; } = 9;
    public int HeightInExpansions { get; init; } = 9;

    /// <summary>Tiles along x.</summary>
    public int ExpansionWidth { get; init; } = 9;
    public int ExpansionHeight { get; init; } = 9;

    /// <summary>Those that are sea.</summary>
    public IReadOnlyList<int> ExcludedExpansions { get; init; } = [];

    /// <summary>The order in which expansions without a place get one.</summary>
    public IReadOnlyList<int> ExpansionUnlockOrder { get; init; } = [];

    /// <summary>Expansions that are covered by something else than the ground's usual blocker.</summary>
    public IReadOnlyList<ExpansionImmutableData> Expansions { get; init; } = [];

    /// <summary>The corner of each expansion from which a free place for a new building is searched there.</summary>
    public ConstructionPlacementDirection ConstructionPlacementDirection { get; init; }

    public IReadOnlyList<PreDefinedGridPositionImmutableData> PreDefinedGridPositions { get; init; } = [];
    public IReadOnlyList<OutskirtBuildingSlotImmutableData> OutskirtBuildingSlots { get; init; } = [];

    public int WidthInTiles => WidthInExpansions * ExpansionWidth;
    public int HeightInTiles => HeightInExpansions * ExpansionHeight;
    public (int X, int Y) SizeInExpansions => (WidthInExpansions, HeightInExpansions);

    /// <summary>The ids of all expansions that aren't excluded.</summary>
    public IEnumerable<int> AvailableExpansions =>
        Enumerable.Range(1, WidthInExpansions * HeightInExpansions).Where(Exists);

    public Vector3 GetCenterPosition() =>
        GridUtils.GetGridObjectWorldPosition(OriginPosition.ToVector3(), new(0, 0, WidthInTiles, HeightInTiles));

    /// <summary>Expansions are numbered from 1, row by row; the same number is their client id on the wire.</summary>
    public int PositionToExpansionId(int x, int y) =>
        GridUtils.GridPositionToIndex(x / ExpansionWidth, y / ExpansionHeight, WidthInExpansions) + 1;

    /// <summary>Its column and row.</summary>
    public (int X, int Y) ExpansionIdToPosition(int expansion) =>
        GridUtils.IndexToGridPosition(expansion - 1, WidthInExpansions);

    /// <summary>The tile in its corner.</summary>
    public (int X, int Y) ExpansionIdToOriginGridPosition(int expansion)
    {
        var (column, row) = ExpansionIdToPosition(expansion);
        return (column * ExpansionWidth, row * ExpansionHeight);
    }

    public IEnumerable<PreDefinedGridPositionImmutableData> GetPredefinedPositions(Id<BuildingGroupType> group) =>
        PreDefinedGridPositions.Where(position => position.BuildingGroupId == group);

    public Footprint TilesOf(int expansion)
    {
        var (x, y) = ExpansionIdToOriginGridPosition(expansion);
        return new(x, y, ExpansionWidth, ExpansionHeight);
    }

    public bool Exists(int expansion) =>
        expansion >= 1 && expansion <= WidthInExpansions * HeightInExpansions
        && !ExcludedExpansions.Contains(expansion);

    /// <summary>False outside the grid and on excluded expansions.</summary>
    public bool HasTile(int x, int y) => IsInside(new(x, y, 1, 1)) && Exists(PositionToExpansionId(x, y));

    /// <summary>Those that share an edge with it. Only an expansion next to an unlocked one can be bought.</summary>
    public IEnumerable<int> NeighboursOf(int expansion)
    {
        foreach (var side in Sides)
            if (GridUtils.TryGetNeighborIndex(expansion - 1, SizeInExpansions, side, out var index))
                yield return index + 1;
    }

    public bool IsExpansionPurchasable(int expansion, IReadOnlyCollection<int> unlocked) =>
        Exists(expansion) && !unlocked.Contains(expansion) && NeighboursOf(expansion).Any(unlocked.Contains);

    public bool IsInside(Footprint footprint) =>
        footprint is { X: >= 0, Y: >= 0 }
        && footprint.X <= WidthInTiles - footprint.Width && footprint.Y <= HeightInTiles - footprint.Height;

    /// <summary>True when all tiles lie on unlocked expansions and none is taken, or there are no tiles.</summary>
    public bool AreTilesFree(Footprint footprint, IReadOnlyCollection<int> unlocked, IEnumerable<Footprint> taken) =>
        footprint is { Width: <= 0 } or { Height: <= 0 }
        || (IsInside(footprint)
            && footprint.Tiles().All(tile => unlocked.Contains(PositionToExpansionId(tile.X, tile.Y)))
            && !taken.Any(footprint.Overlaps));

    /// <summary>
    /// Every tile, in the order in which a new building looks for its place: on the land that opens first, where the
    /// village stands, and there row by row from the placement corner.
    /// </summary>
    public IEnumerable<(int X, int Y)> TilesInPlacementOrder()
    {
        var fromRight = ConstructionPlacementDirection
            is ConstructionPlacementDirection.BottomRight or ConstructionPlacementDirection.TopRight;
        var fromTop = ConstructionPlacementDirection
            is ConstructionPlacementDirection.TopLeft or ConstructionPlacementDirection.TopRight;
        foreach (var land in ExpansionUnlockOrder.Union(AvailableExpansions).Select(TilesOf))
            for (var y = 0; y < land.Height; y++)
                for (var x = 0; x < land.Width; x++)
                    yield return (
                        fromRight ? land.Right - 1 - x : land.X + x,
                        fromTop ? land.Top - 1 - y : land.Y + y);
    }
}

/// <summary>Bottom is the smallest y, left the smallest x.</summary>
public enum ConstructionPlacementDirection { BottomLeft, BottomRight, TopLeft, TopRight }

public sealed record ExpansionImmutableData
{
    /// <summary>The client id.</summary>
    public int ExpansionId { get; init; }

    public ExpansionBlocker Blocker { get; init; }
}

public sealed record PreDefinedGridPositionImmutableData
{
    public Id<BuildingGroupType> BuildingGroupId { get; init; }
    public int X { get; init; }
    public int Y { get; init; }
    public bool Rotated { get; init; }
}

/// <summary>A place beside the grid, made for one building.</summary>
public sealed record OutskirtBuildingSlotImmutableData
{
    public Id<BuildingGroupType> BuildingGroupId { get; init; }
    public IReadOnlyList<double> Position { get; init; } = [0, 0, 0];

    /// <summary>Degrees about the vertical axis.</summary>
    public double Rotation { get; init; }
}
