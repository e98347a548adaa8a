using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.Quests.Npcs;

/// <summary>
/// Keeps one entity for each resident, with <see cref="Npc"/>, <see cref="Friendship"/>, the occupations,
/// <see cref="NpcActiveOccupation"/> and <see cref="NpcSpawnedWorldCharacter"/>. A tap on the figure reaches it too.
/// </summary>
public interface INpcService
{
    /// <summary>The residents' entities, without their figures.</summary>
    Query Npcs { get; }

    Entity? Find(Id<NpcType> npc);

    /// <summary>These are all there are: missing ones are created, others destroyed.</summary>
    void SetNpcs(IReadOnlyCollection<Id<NpcType>> npcs);

    /// <summary>Creates the entity if it is missing.</summary>
    void UpdateNpc(Id<NpcType> npc);

    /// <summary>Asks for a resident, and returns the request's ticket.</summary>
    /// <param name="view">What stands at the place, usually <see cref="NpcType.View"/>.</param>
    /// <param name="replacedTicket">The request whose place in the list it takes; 0 = none.</param>
    int AddOccupation(
        Entity npc, NpcOccupationType type, NpcOccupationDefinition definition, string view, int priorityOffset = 0,
        int replacedTicket = 0);

    void RemoveOccupation(Entity npc, int ticket);
}
