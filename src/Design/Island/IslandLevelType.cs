/*
 * Ties a ground to its list of levels, each with what it requires and what it gives.
 */
namespace Kestrel.Tidewood.Design.Island;

/// <summary>The levels through which one ground grows.</summary>
public sealed record IslandLevelType : IRecord<IslandLevelType>
{
    public Id<IslandLevelType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<BuildingGroundType> BuildingGroundId { get; init; }
    public IReadOnlyList<IslandLevel> Levels { get; init; } = [];
}

public sealed record IslandLevel
{
    /// <summary>
    /// Set by the data, not derived from the position in Levels; 0 unless given.
    /// </summary>
    public int Level { get; init; }
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemTransaction> Rewards { get; init; } = [];
}
