/*
 * Creates and destroys the residents' entities and edits their lists of requests. It only records
 * what features ask for: NpcActiveOccupationSystem reacts to the changed list and chooses the
 * winner. Tickets link a feature to its request, so the caller has to keep the one it gets in
 * order to replace or remove it.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Selection;

namespace Kestrel.Tidewood.Game.Quests.Npcs;

sealed class NpcService : GameService, INpcService
{
    public Query Npcs => World.With<Npc>().With<List<NpcOccupation>>();

    Engine.Entities.World World => Get<Engine.Entities.World>();

    public Entity? Find(Id<NpcType> npc)
    {
        foreach (var entity in Npcs)
            if (entity.Get<Npc>().Id == npc) return entity;
        return null;
    }

    /// <summary>
    /// Residents who stay keep their entity, and with it their requests and friendship, because
    /// UpdateNpc leaves existing ones alone.
    /// </summary>
    public void SetNpcs(IReadOnlyCollection<Id<NpcType>> npcs)
    {
        foreach (var entity in Npcs)
            if (!npcs.Contains(entity.Get<Npc>().Id)) entity.Destroy();
        foreach (var npc in npcs) UpdateNpc(npc);
    }

    public void UpdateNpc(Id<NpcType> npc)
    {
        if (Find(npc) is not null) return;
        if (Design.Npcs.Find(npc) is null)
            Log.Error<NpcService>($"Could not find npc balancing asset for id {npc.Value}. NPC will be skipped!");
        else
            World.Create().Set(new Npc(npc)).Set<Friendship>().Set(new List<NpcOccupation>())
                .Set<NpcActiveOccupation>().Set<NpcSpawnedWorldCharacter>().Set<IgnoreSelectionByTapTag>();
    }

    public int AddOccupation(
        Entity npc, NpcOccupationType type, NpcOccupationDefinition definition, string view, int priorityOffset = 0,
        int replacedTicket = 0)
    {
        // Tickets count up across all residents, from 1. If 7 is the highest, the new one is 8,
        // even if 7 was removed a moment ago but is still active.
        var entry = new NpcOccupation(type, definition, view, HighestTicket() + 1, (int)type + priorityOffset);
        var entries = npc.Write<List<NpcOccupation>>();
        // No entry has ticket 0, so the default finds nothing and the request is appended, as it
        // is when the replaced one is already gone.
        var index = entries.FindIndex(other => other.OccupationTicket == replacedTicket);
        if (index < 0) entries.Add(entry);
        else entries[index] = entry;
        return entry.OccupationTicket;
    }

    public void RemoveOccupation(Entity npc, int ticket)
    {
        // A feature may still hold a ticket after SetNpcs has destroyed the resident.
        if (!npc.Exists) return;
        var entries = npc.Write<List<NpcOccupation>>();
        var index = entries.FindIndex(entry => entry.OccupationTicket == ticket);
        if (index < 0) return;
        // The last entry fills the gap, which changes the order: A, B, C without A becomes C, B.
        // Among equal priorities C then comes first.
        entries[index] = entries[^1];
        entries.RemoveAt(entries.Count - 1);
    }

    /// <summary>A removed request counts while it is still active: its successor would be taken for it.</summary>
    int HighestTicket() => Npcs
        .SelectMany(npc => npc.Get<List<NpcOccupation>>().Append(npc.Get<NpcActiveOccupation>().ActiveOccupation))
        .Max(entry => entry.OccupationTicket);
}
