/*
 * Indexes a batch of resident records by id and passes it on in two steps, while a single record
 * or a new period end goes straight through.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Friendships;

/// <summary>Hands the server's records first to the residents' service, then to that of the friendships.</summary>
sealed class NpcUpdater : GameService
{
    public void Set(IEnumerable<NpcParam> npcs, int periodEnd)
    {
        Dictionary<Id<NpcType>, NpcParam> byId = [];
        foreach (var npc in npcs)
        {
            // A repeated id is only logged, and the assignment below then overwrites the earlier
            // record: of two records for resident 7, the later one counts.
            if (byId.ContainsKey(new(npc.NpcId))) Log.Error<NpcUpdater>($"Npc {npc.NpcId} is listed twice.");
            byId[new(npc.NpcId)] = npc;
        }

        Get<INpcService>().SetNpcs(byId.Keys);
        Get<IFriendshipService>().SetFriendships(periodEnd, byId);
    }

    public void Update(NpcParam npc)
    {
        Get<INpcService>().UpdateNpc(new(npc.NpcId));
        Get<IFriendshipService>().UpdateFriendship(npc);
    }

    public void UpdateFriendshipPeriod(int periodEnd) => Get<IFriendshipService>().SetPeriodEndTimestamp(periodEnd);
}
