namespace Kestrel.Tidewood.Design.Island;

/// <summary>The grid of a ground and where things have their fixed place.</summary>
public sealed record GroundLayout
{
    /// <summary>World position of the corner of tile (0, 0).</summary>
    public IReadOnlyList<double> OriginPosition { get; init; } = [0, 0, 0];

    public int WidthInExpansions { get; init; } = 9;
    public int HeightInExpansions { get; init; } = 9;

    /// <summary>Tiles along x.</summary>
    public int ExpansionWidth { get; init; } = 9;
    public int ExpansionHeight { get; init; } = 9;

    /// <summary>Client ids of expansions that are sea.</summary>
    public IReadOnlyList<int> ExcludedExpansions { get; init; } = [];

    /// <summary>Client ids in the order in which expansions without a place get one.</summary>
    public IReadOnlyList<int> ExpansionUnlockOrder { get; init; } = [];

    public PlacementDirection ConstructionPlacementDirection { get; init; }
    public IReadOnlyList<GridSpot> PreDefinedGridPositions { get; init; } = [];
    public IReadOnlyList<OutskirtSlot> OutskirtBuildingSlots { get; init; } = [];
}

/// <summary>The corner from which a free place is searched.</summary>
public enum PlacementDirection { BottomLeft, BottomRight, TopLeft, TopRight }

public sealed record GridSpot
{
    public Id<BuildingGroupType> BuildingGroupId { get; init; }
    public int X { get; init; }
    public int Y { get; init; }
    public bool Rotated { get; init; }
}

/// <summary>A place beside the grid, made for one building.</summary>
public sealed record OutskirtSlot
{
    public Id<BuildingGroupType> BuildingGroupId { get; init; }
    public IReadOnlyList<double> Position { get; init; } = [0, 0, 0];

    /// <summary>Degrees about the vertical axis.</summary>
    public double Rotation { get; init; }
}
