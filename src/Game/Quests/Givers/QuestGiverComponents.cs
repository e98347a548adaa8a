using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Givers;

/// <summary>
/// An entity that stands for a quest which somebody gives on the island. It has no view: it asks for residents, and
/// carries the <see cref="QuestStateData"/> for their markers.
/// </summary>
public readonly record struct QuestGiver(int QuestId, QuestType QuestType);

/// <param name="AssetReferenceGuid">The key of the view in which the residents stand there.</param>
public readonly record struct QuestGiverOccupationRequest(
    int OccupationDefinitionId, int WorldSlotId, int Priority, string AssetReferenceGuid);

/// <summary>A giver has a <c>List</c> of these: it gets all of them or none.</summary>
public readonly record struct QuestGiverNpcId(Id<NpcType> NpcId);

/// <param name="Value">That of the occupation that was granted; 0 = none.</param>
/// <param name="TicketWasActive">Whether a resident has been seen following it.</param>
public readonly record struct QuestGiverOccupationTicket(int Value, bool TicketWasActive) : ICleanUp;

public interface IQuestStateView
{
    void UpdateQuestState(int questId, QuestStateData questStateData);
}

/// <summary>On the figure of a resident whose view has a quest marker.</summary>
public readonly record struct QuestStateViewManaged(Id<NpcType> NpcId, IQuestStateView View);

static class QuestGivers
{
    extension(Engine.Entities.World world)
    {
        /// <summary>The giver for which a resident stands right now.</summary>
        public Entity? GiverOf(Entity npc)
        {
            var occupation = npc.Get<NpcActiveOccupation>().ActiveOccupation;
            if (occupation.OccupationType != NpcOccupationType.QuestGiver) return null;
            foreach (var giver in world.With<QuestGiver>().With<QuestGiverOccupationTicket>())
                if (giver.Get<QuestGiverOccupationTicket>().Value == occupation.OccupationTicket) return giver;
            return null;
        }
    }

    /// <summary>Takes an occupation from every resident who has it.</summary>
    public static void RemoveOccupationFromAll(this INpcService npcs, int ticket)
    {
        foreach (var npc in npcs.Npcs)
            foreach (var entry in npc.Get<List<NpcOccupation>>().FindAll(each => each.OccupationTicket == ticket))
            {
                npcs.RemoveOccupation(npc, ticket);
                Log.Debug<QuestGiver>($"Remove occupation ticket {ticket} with occupation id "
                    + $"{entry.OccupationDefinitionId} from npc {npc.Get<Npc>().Id.Value}");
            }
    }
}
