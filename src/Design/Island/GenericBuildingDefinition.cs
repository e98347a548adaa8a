namespace Kestrel.Tidewood.Design.Island;

/// <summary>The models that show a building of one size while it is being built. Empty keys show nothing.</summary>
public sealed record GenericBuildingDefinition
{
    public const int LargestStandardSize = 6;

    /// <summary>What a ground has unless it names its own.</summary>
    public static readonly IReadOnlyList<GenericBuildingDefinition> Standard =
    [
        .. from width in Enumerable.Range(1, LargestStandardSize)
           from height in Enumerable.Range(1, LargestStandardSize)
           let size = $"{width}x{height}"
           select new GenericBuildingDefinition
           {
               Width = width, Height = height,
               Scaffold = $"scaffold/{size}", ConstructionSite = $"site/{size}", Present = $"present/{size}",
               UiBuildingSkinPadding = width * height == 1 ? new(.12, .12) : default, // A lamp is no town hall.
           },
    ];

    public int Width { get; init; }
    public int Height { get; init; }

    /// <summary>Stands around a construction or an upgrade.</summary>
    public string Scaffold { get; init; } = "";

    /// <summary>Stands in the building's place during its first construction.</summary>
    public string ConstructionSite { get; init; } = "";

    /// <summary>Stands around the finished building until it is unveiled.</summary>
    public string Present { get; init; } = "";

    /// <summary>The share of a slot's width and height that stays free around such a building in the UI.</summary>
    public UiPadding UiBuildingSkinPadding { get; init; }

    /// <summary>None for a size that the ground doesn't define.</summary>
    public static UiPadding GetUiPaddingBySize(BuildingGroundType ground, int width, int height) =>
        ground.GenericBuildingDefinitions.FirstOrDefault(size => size.Width == width && size.Height == height)
            ?.UiBuildingSkinPadding ?? default;

    /// <summary>The building's own, otherwise the ground's largest that fits it. None fits beside the grid.</summary>
    public static GenericBuildingDefinition? TryGetReferencesBySize(BuildingGroundType ground, BuildingType building) =>
        building.CustomConstruction ?? ground.GenericBuildingDefinitions
            .Where(definition => definition.Width <= building.XExtend && definition.Height <= building.YExtend)
            .Reverse() // Of two with the same size, the later one holds.
            .MaxBy(definition => definition.Width * definition.Height);
}

public readonly record struct UiPadding(double X, double Y);

public static class UiPaddings
{
    /// <summary>A building that may stand on any ground has that of the first.</summary>
    public static UiPadding UiPaddingOf(this DesignData design, BuildingType building) =>
        design.BuildingGrounds.Find(building.IslandTypeId ?? design.BuildingGrounds[0].Id) is { } ground
            ? GenericBuildingDefinition.GetUiPaddingBySize(ground, building.XExtend, building.YExtend)
            : default;
}
