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
