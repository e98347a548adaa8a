using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design.Quests;

/// <summary>Something that keeps a resident busy, and where.</summary>
public sealed record NpcOccupationDefinition : IRecord<NpcOccupationDefinition>
{
    public Id<NpcOccupationDefinition> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>Without one the resident is out of sight.</summary>
    public Id<WorldSlotType>? WorldSlot { get; init; }

    /// <summary>0 for none.</summary>
    public int WorldSlotId => WorldSlot?.Value ?? 0;
}

public static class NpcOccupations
{
    /// <summary>None unless it is one of the resident's possible friendship occupations.</summary>
    public static NpcOccupationDefinition? TryGetOccupationDefinitionById(
        this DesignData design, NpcType npc, int id) =>
        npc.PossibleFriendshipOccupations.Contains(new(id)) ? design.NpcOccupations.Find(new(id)) : null;
}
