using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Island;

/// <summary>An island of the player, or another place to build on.</summary>
sealed class Ground
{
    public Id<BuildingGroundType> Type { get; init; }
    public int Level { get; set; } = 1;

    /// <summary>Those unlocked, by their place on the ground, in the order of purchase.</summary>
    public List<int> Expansions { get; init; } = [];

    /// <summary>Given by the player; empty = the usual one.</summary>
    public string Name { get; set; } = "";

    public BuildingGroundParam ToParam() => new()
    {
        BalancingId = Type.Value,
        Level = Level,
        Expansion =
        {
            Expansions.Select((place, index) => new ExpansionParam { ExpansionId = index + 1, ClientId = place }),
        },
    };

    public IslandParam ToNameParam() => new() { BalancingId = Type.Value, Name = Name };
}
