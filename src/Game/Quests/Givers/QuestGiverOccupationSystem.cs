using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Quests.Npcs;

namespace Kestrel.Tidewood.Game.Quests.Givers;

/// <summary>
/// Grants each quest giver all the residents that it wants, or none, and takes them back when one of them follows
/// something else or the place is gone.
/// </summary>
[RunsAfter<NpcActiveOccupationSystem>]
sealed class QuestGiverOccupationSystem : GameSystem
{
    Query Givers => World.With<QuestGiverOccupationRequest>().With<QuestGiverOccupationTicket>();
    Query Npcs => World.With<Npc>().With<NpcActiveOccupation>().With<List<NpcOccupation>>();
    Query Slots => World.With<WorldSlot>().With<WorldSlotUsage>();
    Query DeletedSlots => World.With<WorldSlotCleanup>().Without<WorldSlot>();

    protected override void OnCreated() => Require(Givers);

    protected override void Update(float delta)
    {
        if (Npcs.HasChanged<NpcActiveOccupation>() || Givers.HasChanged<QuestGiverOccupationRequest>()
            || !DeletedSlots.IsEmpty || Slots.HasChanged<WorldSlotUsage>() || Slots.HasChanged<WorldSlot>())
            Arbitrate();
    }

    static int TicketOf(Entity giver) => giver.Get<QuestGiverOccupationTicket>().Value;

    static NpcOccupation ActiveOf(Entity npc) => npc.Get<NpcActiveOccupation>().ActiveOccupation;

    static void Note(string line) => Log.Debug<QuestGiverOccupationSystem>(line);

    /// <summary>
    /// The highest priority chooses first, so that no grant has to be overruled; of equals, the older one.
    /// </summary>
    void Arbitrate()
    {
        var waiting = Givers.Where(giver => TicketOf(giver) == 0).ToList();
        foreach (var giver in Givers.Except(waiting)) Check(giver);
        foreach (var giver in waiting.OrderByDescending(giver => giver.Get<QuestGiverOccupationRequest>().Priority))
            TryGrant(giver);
    }

    /// <summary>Null for one who isn't on the island.</summary>
    List<Entity?> Wanted(Entity giver) =>
        giver.Get<List<QuestGiverNpcId>>().ConvertAll(wanted => Get<INpcService>().Find(wanted.NpcId));

    void Check(Entity giver)
    {
        var (ticket, wasActive) = giver.Get<QuestGiverOccupationTicket>();
        var questId = giver.Get<QuestGiver>().QuestId;
        var wanted = Wanted(giver);
        var following = wanted.Count(npc => npc is { } known && ActiveOf(known).OccupationTicket == ticket);
        var slot = giver.Get<QuestGiverOccupationRequest>().WorldSlotId;
        var isSlotGone = DeletedSlots.Any(deleted => deleted.Get<WorldSlotCleanup>().WorldSlotId == slot);
        if (isSlotGone || ((wasActive || following > 0) && following < wanted.Count))
        {
            Note(isSlotGone
                ? $"Npc has not valid world slot anymore for quest id {questId} and ticket {ticket}"
                : $"Npc has not the right quest giver occupation as active anymore for quest id {questId}");
            World.RemoveOccupation(ticket);
            giver.Set(new QuestGiverOccupationTicket(0, wasActive));
        }
        else if (following > 0 && !wasActive)
        {
            Note($"Npc turned active for ticket {ticket} for quest id {questId}.");
            giver.Set(new QuestGiverOccupationTicket(ticket, TicketWasActive: true));
        }
    }

    void TryGrant(Entity giver)
    {
        var request = giver.Get<QuestGiverOccupationRequest>();
        var questId = giver.Get<QuestGiver>().QuestId;
        var wanted = Wanted(giver);
        if (wanted.Contains(null)) return;
        var npcs = wanted.ConvertAll(npc => npc!.Value);
        if (!IsFree(request.WorldSlotId, npcs))
        {
            Note($"World slot id {request.WorldSlotId} is missing or taken for quest id {questId}.");
            return;
        }
        if (npcs.SelectMany(OccupationsOf).Any(held => held.OccupationPriority >= request.Priority))
        {
            Note($"Could not occupy npc for quest id {questId} because of another occupation");
            return;
        }

        var ticket = Npcs.SelectMany(OccupationsOf).Select(held => held.OccupationTicket).DefaultIfEmpty().Max() + 1;
        giver.Set(new QuestGiverOccupationTicket(ticket, TicketWasActive: false));
        foreach (var npc in npcs)
        {
            npc.Write<List<NpcOccupation>>().Add(new(NpcOccupationType.QuestGiver, request.OccupationDefinitionId,
                request.WorldSlotId, request.AssetReferenceGuid, ticket, request.Priority));
            Note($"Occupy npc {npc.Get<Npc>().Id.Value} for occupation id {request.OccupationDefinitionId} "
                + $"for quest id {questId} at world slot {request.WorldSlotId}");
        }
    }

    /// <summary>
    /// Those that were granted but aren't followed yet count, and so does one that was just taken back.
    /// </summary>
    static IEnumerable<NpcOccupation> OccupationsOf(Entity npc) => npc.Get<List<NpcOccupation>>().Append(ActiveOf(npc));

    /// <summary>Nobody stands there or is on the way there, but for those who are wanted there.</summary>
    bool IsFree(int slotId, List<Entity> wanted)
    {
        var isPromised = Npcs.Except(wanted).SelectMany(OccupationsOf)
            .Any(held => held.OccupationType == NpcOccupationType.QuestGiver && held.WorldSlotId == slotId);
        return !isPromised && Slots.Any(slot => slot.Get<WorldSlot>().Id == slotId
            && (slot.Get<WorldSlotUsage>().Usage is not { } user
                || wanted.Exists(npc => npc.Get<NpcSpawnedWorldCharacter>().SpawnedWorldEntity == user)));
    }
}
