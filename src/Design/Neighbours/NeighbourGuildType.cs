using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Neighbours;

/// <summary>A guild of simulated people, as a world first has it. The name is the one that players see.</summary>
public sealed record NeighbourGuildType : IRecord<NeighbourGuildType>
{
    public Id<NeighbourGuildType> Id { get; init; }
    public string Name { get; init; } = "";
    public string Language { get; init; } = NeighbourLinesType.DefaultLanguage;
    public Id<CountryType> Country { get; init; }
    public int Level { get; init; } = 1;
    public GuildJoinPolicyKind JoinPolicy { get; init; }
    public int MinJoinLevel { get; init; }
    public string Description { get; init; } = "";
    public string Notice { get; init; } = "";

    // Its emblem.
    public Id<ResourceType> Icon { get; init; }
    public Id<ResourceType> Border { get; init; }
    public Id<ResourceType> Pattern { get; init; }
    public Id<ResourceType> Color { get; init; }

    /// <summary>The leader first, then the co-leader and a deputy.</summary>
    public IReadOnlyList<Id<NeighbourType>> Members { get; init; } = [];
}
