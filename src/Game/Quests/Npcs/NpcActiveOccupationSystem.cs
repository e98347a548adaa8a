/*
 * Whenever a resident's list of requests changes, picks the winner and puts it into
 * NpcActiveOccupation, from which NpcSpawnSystem places the figure. The write waits for the
 * EndSimulation buffer, so until then the old winner still stands there.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.Quests.Npcs;

/// <summary>Chooses the request that a resident follows: the highest priority, and of equal ones the first.</summary>
public sealed class NpcActiveOccupationSystem : GameSystem
{
    Query Npcs => World.With<Npc>().With<List<NpcOccupation>>().With<NpcActiveOccupation>();

    protected override void OnCreated() => Require(Npcs);

    protected override void Update(float delta)
    {
        foreach (var npc in Npcs.Changed<List<NpcOccupation>>())
        {
            var best = Best(npc.Get<List<NpcOccupation>>());
            // A ticket identifies a request, and a replacement gets a new one, so an equal ticket
            // means the same winner.
            if (best.OccupationTicket == npc.Get<NpcActiveOccupation>().ActiveOccupation.OccupationTicket) continue;

            World.EndSimulation.Set(npc, new NpcActiveOccupation(best));
            var id = npc.Get<Npc>().Id.Value;
            Log.Debug<NpcActiveOccupationSystem>(best.OccupationTicket == 0
                ? $"No active occupation for {npc} of npc [{id}] anymore!"
                : $"Set new active occupation for {npc} of npc [{id}] to occupation id: {best.OccupationTicket}");
        }
    }

    static NpcOccupation Best(List<NpcOccupation> entries)
    {
        // An empty list gives the default request with ticket 0, which stands for none.
        var best = entries.FirstOrDefault();
        foreach (var entry in entries)
            if (entry.OccupationPriority > best.OccupationPriority) best = entry;
        return best;
    }
}
