/*
 * Ties givers to residents by ticket numbers: a grant writes the same ticket into the giver and
 * into an occupation of each wanted resident. A pass runs only when occupations, requests or slots
 * have changed; it checks the existing grants first and then tries the givers whose ticket is 0.
 * The system only reads NpcActiveOccupation, so it learns from a later change whether the
 * residents have taken up a grant or left it.
 */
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
    /// <summary>
    /// A slot that is gone has only its WorldSlotCleanup left, which still tells the id.
    /// </summary>
    Query DeletedSlots => World.With<WorldSlotCleanup>().Without<WorldSlot>();

    protected override void OnCreated() => Require(Givers);

    protected override void Update(float delta)
    {
        var occupations = Npcs.HasChanged<NpcActiveOccupation>();
        var requests = Givers.HasChanged<QuestGiverOccupationRequest>();
        var deleted = !DeletedSlots.IsEmpty;
        var slots = Slots.HasChanged<WorldSlotUsage>() || Slots.HasChanged<WorldSlot>();
        if (!occupations && !requests && !deleted && !slots) return;
        Note($"Change detected! activeOccupationChanged:{occupations}, questGiverRequestsChanged:{requests}, "
            + $"worldSlotsDeleted:{deleted}, worldSlotChanged:{slots}");
        Arbitrate();
    }

    static int TicketOf(Entity giver) => giver.Get<QuestGiverOccupationTicket>().Value;

    static int IdOf(Entity npc) => npc.Get<Npc>().Id.Value;

    static NpcOccupation ActiveOf(Entity npc) => npc.Get<NpcActiveOccupation>().ActiveOccupation;

    static void Note(string line) => Log.Debug<QuestGiverOccupationSystem>(line);

    /// <summary>
    /// The highest priority chooses first, so that no grant has to be overruled; of equals, the older one.
    /// </summary>
    void Arbitrate()
    {
        // The list is fixed before the checks, so a giver that loses its grant in this pass can
        // get a new one in a later pass at the earliest.
        var waiting = Givers.Where(giver => TicketOf(giver) == 0).ToList();
        foreach (var giver in Givers.Except(waiting)) Check(giver);
        // The sort is stable: givers of equal priority keep the order in which the query yields
        // them.
        foreach (var giver in waiting.OrderByDescending(giver => giver.Get<QuestGiverOccupationRequest>().Priority))
            TryGrant(giver);
    }

    void Check(Entity giver)
    {
        var ticket = TicketOf(giver);
        if (!IsGrantLost(giver, ticket)) return;
        Get<INpcService>().RemoveOccupationFromAll(ticket);
        // Value 0 puts the giver back among the waiting. TicketWasActive stays as it is until
        // TryGrant writes a whole new ticket.
        giver.Set(giver.Get<QuestGiverOccupationTicket>() with { Value = 0 });
    }

    /// <summary>Also notes when the first resident has taken the grant up.</summary>
    bool IsGrantLost(Entity giver, int ticket)
    {
        var questId = giver.Get<QuestGiver>().QuestId;
        var slot = giver.Get<QuestGiverOccupationRequest>().WorldSlotId;
        var isSlotGone = DeletedSlots.Any(deleted => deleted.Get<WorldSlotCleanup>().WorldSlotId == slot);
        foreach (var wanted in giver.Get<List<QuestGiverNpcId>>())
        {
            var id = wanted.NpcId.Value;
            // While this is false, a resident who doesn't follow the ticket is merely waited for.
            // Once it is true, a single such resident ends the grant for all of them.
            var wasActive = giver.Get<QuestGiverOccupationTicket>().TicketWasActive;
            if (Get<INpcService>().Find(wanted.NpcId) is { } npc && ActiveOf(npc).OccupationTicket == ticket)
            {
                if (isSlotGone)
                    Note($"Npc {id} has not valid world slot anymore for quest id {questId} and ticket {ticket}");
                if (wasActive) continue;
                Note($"Npc {id} turned active for ticket {ticket} for quest id {questId}.");
                giver.Set(new QuestGiverOccupationTicket(ticket, TicketWasActive: true));
            }
            else if (wasActive)
            {
                Note($"Npc {id} has not the right quest giver occupation as active anymore for quest id {questId}");
                return true;
            }
            else Note($"Npc {id} did not turned active for ticket {ticket} yet, wait.");
        }
        // Without its slot the grant is lost even if all residents still follow it, or none has
        // begun to.
        return isSlotGone;
    }

    void TryGrant(Entity giver)
    {
        var request = giver.Get<QuestGiverOccupationRequest>();
        var questId = giver.Get<QuestGiver>().QuestId;
        var wanted = giver.Get<List<QuestGiverNpcId>>().ConvertAll(each => Get<INpcService>().Find(each.NpcId));
        // A resident who comes to the island later would never get the grant.
        if (wanted.Contains(null)) return;
        var npcs = wanted.ConvertAll(npc => npc!.Value);
        // The note is the same for a slot that is missing, in use or promised to another resident.
        if (!IsFree(request.WorldSlotId, npcs))
        {
            Note($"World slot id {request.WorldSlotId} does not exist for quest id {questId}. Returning.");
            return;
        }
        // One held resident is enough to keep the giver waiting. Nothing has been written up to
        // here, so no partial grant is left behind.
        if (npcs.Exists(npc => IsHeld(npc, request.Priority))) return;

        Note($"All wanted npcs for occupation id {request.OccupationDefinitionId} are free, start occupying");
        // One above the highest ticket that a resident has or follows, so that it matches none of
        // them: with 3 and 7 in use it is 8, and if all are 0 it is 1. Thus 0 stays the sign for
        // no grant.
        var ticket = Npcs.SelectMany(OccupationsOf).Select(held => held.OccupationTicket).DefaultIfEmpty().Max() + 1;
        giver.Set(new QuestGiverOccupationTicket(ticket, TicketWasActive: false));
        // The lists are filled at once, so the next giver in this pass finds these residents held,
        // although their active occupation is still the old one.
        foreach (var npc in npcs)
        {
            npc.Write<List<NpcOccupation>>().Add(new(NpcOccupationType.QuestGiver, request.OccupationDefinitionId,
                request.WorldSlotId, request.AssetReferenceGuid, ticket, request.Priority));
            Note($"Occupy npc {IdOf(npc)} for occupation id {request.OccupationDefinitionId} "
                + $"for quest id {questId} at world slot {request.WorldSlotId}");
            Note($"Add occupation ticket {ticket} with occupation id {request.OccupationDefinitionId} "
                + $"to npc {IdOf(npc)}");
        }
        Note($"returning for quest giver {questId}");
    }

    static bool IsHeld(Entity npc, int priority)
    {
        // An equal priority holds the resident too: a request of 12 gets past occupations of 11,
        // but not past one of 12.
        if (OccupationsOf(npc).All(held => held.OccupationPriority < priority)) return false;
        // The active occupation only decides the wording: if its priority is too low to block, an
        // entry in the list did.
        var active = ActiveOf(npc);
        Note($"Could not occupy npc with id {IdOf(npc)} because " + (active.OccupationPriority >= priority
            ? $"of active occupation with id {active.OccupationDefinitionId}"
            : "a previous request took it already"));
        return true;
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
        // A slot in use still passes if its user is the spawned figure of a wanted resident, so
        // someone who already stands there can take on the next quest.
        return !isPromised && Slots.Any(slot => slot.Get<WorldSlot>().Id == slotId
            && (slot.Get<WorldSlotUsage>().Usage is not { } user
                || wanted.Exists(npc => npc.Get<NpcSpawnedWorldCharacter>().SpawnedWorldEntity == user)));
    }
}
