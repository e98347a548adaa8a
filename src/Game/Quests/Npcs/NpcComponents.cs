using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.Quests.Npcs;

/// <summary>On a resident's entity, and on the view entity that stands for it on the island.</summary>
public readonly record struct Npc(Id<NpcType> Id);

/// <summary>Each value is also the priority from which its requests count.</summary>
public enum NpcOccupationType { Undefined = 0, Friendship = 1_000_000, QuestGiver = 2_000_000 }

/// <summary>
/// A feature's request for a resident. The resident's entity has a <c>List</c> of them, which is changed through
/// <see cref="INpcService"/>.
/// </summary>
/// <param name="WorldSlotId">0 = no place.</param>
/// <param name="AssetReferenceGuid">The key of the view; empty = nothing to show.</param>
/// <param name="OccupationTicket">Identifies this request; 0 = none.</param>
/// <param name="OccupationPriority">The highest wins.</param>
public readonly record struct NpcOccupation(
    NpcOccupationType OccupationType, int OccupationDefinitionId, int WorldSlotId, string? AssetReferenceGuid,
    int OccupationTicket, int OccupationPriority)
{
    public NpcOccupation(
        NpcOccupationType type, NpcOccupationDefinition definition, string view, int ticket, int priority)
        : this(type, definition.Id.Value, definition.WorldSlotId, view, ticket, priority) { }
}

/// <summary>The request that has won; the default while there is none.</summary>
public readonly record struct NpcActiveOccupation(NpcOccupation ActiveOccupation);

/// <summary>The figure that stands for a resident, and what it was last told.</summary>
public readonly record struct NpcSpawnedWorldCharacter(
    Entity? SpawnedWorldEntity, int AssignedWorldSlotId, string? AssignedAssetGuid) : ICleanUp;

/// <summary>How the player stands with a resident, as the server has told it.</summary>
public readonly record struct Friendship
{
    /// <summary>Whether the resident has friendship levels and a place for them.</summary>
    public bool Available { get; init; }

    public int Points { get; init; }
    public int Level { get; init; }

    /// <summary>In this period.</summary>
    public int PresentsGiven { get; init; }

    public int PresentsMax { get; init; }
    public bool GreetingIsAvailable { get; init; }

    /// <summary>The resident's place in this period; 0 = none.</summary>
    public int ActiveOccupationDefinitionId { get; init; }

    public int ActiveOccupationTicket { get; init; }

    public bool CanGivePresent => PresentsGiven < PresentsMax;
}
