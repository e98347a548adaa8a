using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Quests.Npcs;

namespace Kestrel.Tidewood.Game.Quests.Friendships;

/// <summary>One draw of a period's residents and their places.</summary>
sealed class FriendshipDraw(DesignData design, IReadOnlyList<Entity> npcs, Query slots, Random random)
{
    readonly HashSet<int> freeSlots = FreeSlots(npcs, slots);
    readonly List<FriendshipPlace> result = [];

    /// <summary>
    /// After those to keep come residents who weren't there, then best friends who weren't, and last those who were.
    /// </summary>
    public IReadOnlyList<FriendshipPlace> RollActiveNpcIds(IReadOnlyList<FriendshipPlace> kept)
    {
        foreach (var place in kept) Take(place);
        var willing = npcs.Where(npc => npc.Get<Friendship>().Available && !OtherRequests(npc).Any()).ToList();
        var absent = willing.FindAll(npc => npc.Get<Friendship>().ActiveOccupationTicket == 0);
        Draw(absent.Where(npc => npc.Get<Friendship>().Level != TypeOf(npc).MaxLevel), random.Next);
        Draw(absent, random.Next);
        Draw(willing.Except(absent), _ => 0);
        return result;
    }

    /// <param name="choosePlace">Gives an index below the number of free places.</param>
    void Draw(IEnumerable<Entity> from, Func<int, int> choosePlace)
    {
        var candidates = from.Select(TypeOf).Where(npc => !result.Exists(place => place.Npc == npc.Id)).ToArray();
        random.Shuffle(candidates);
        foreach (var npc in candidates.TakeWhile(_ => result.Count < design.Constants.MaxSpawnNPCperPeriod))
        {
            var places = npc.PossibleFriendshipOccupations
                .Where(place => freeSlots.Contains(design.NpcOccupations[place].WorldSlotId)).ToList();
            if (places.Count > 0) Take(new(npc.Id, places[choosePlace(places.Count)].Value));
        }
    }

    void Take(FriendshipPlace place)
    {
        result.Add(place);
        if (design.NpcOccupations.Find(new Id<NpcOccupationDefinition>(place.OccupationDefinitionId)) is { } taken)
            freeSlots.Remove(taken.WorldSlotId);
    }

    NpcType TypeOf(Entity npc) => design.Npcs[npc.Get<Npc>().Id];

    static IEnumerable<NpcOccupation> OtherRequests(Entity npc) =>
        npc.Get<List<NpcOccupation>>().Where(request => request.OccupationPriority > (int)NpcOccupationType.Friendship);

    /// <summary>
    /// A slot is free if only a figure of this period stands there, and no other feature has asked for it.
    /// </summary>
    static HashSet<int> FreeSlots(IReadOnlyList<Entity> npcs, Query slots)
    {
        var leaving = npcs.Where(npc => npc.Get<Friendship>().ActiveOccupationTicket != 0)
            .Select(npc => npc.Get<NpcSpawnedWorldCharacter>().SpawnedWorldEntity).ToList();
        var used = slots.Where(slot => slot.Get<WorldSlotUsage>().Usage is { } user && !leaving.Contains(user));
        var requested = npcs.SelectMany(OtherRequests).Select(request => request.WorldSlotId);
        return [.. slots.Select(IdOf).Except(used.Select(IdOf)).Except(requested)];

        static int IdOf(Entity slot) => slot.Get<WorldSlot>().Id;
    }
}
