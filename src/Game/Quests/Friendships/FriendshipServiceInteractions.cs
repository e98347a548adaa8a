/*
 * Sends the player's greetings, presents and level-ups to the server and returns the friendship
 * that results. Each action first looks up the current friendship, and greeting and giving throw
 * before anything is sent if they aren't possible. Nothing is changed ahead of the answer: Apply
 * passes it to NpcUpdater and then reads the friendship back.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Friendships;

sealed class FriendshipServiceInteractions : GameService, IFriendshipServiceInteractions
{
    INetworkService Network => Get<INetworkService>();

    public bool IsGreetableFriendshipNpcAvailable(out Id<NpcType> npc)
    {
        foreach (var entity in Get<INpcService>().Npcs)
        {
            npc = entity.Get<Npc>().Id;
            // An open greeting isn't enough: a resident whose active occupation belongs to another
            // feature is passed over.
            if (entity.Get<NpcActiveOccupation>().ActiveOccupation.OccupationType == NpcOccupationType.Friendship
                && entity.Get<Friendship>().GreetingIsAvailable)
                return true;
        }

        // The loop leaves the last resident's id in the out value, so it is replaced by -1 when
        // nobody fits.
        npc = new(-1);
        return false;
    }

    public async Task<Friendship> TryGreetNpcAsync(Id<NpcType> npc)
    {
        if (!FriendshipWith(npc).GreetingIsAvailable)
            throw new InvalidOperationException($"Npc with id {npc.Value} can not be greeted!");
        return Apply((await Network.SendNetworkMessageAsync(new NpcGreetRequest { NpcId = npc.Value })).Npc);
    }

    public async Task<Friendship> TryGivePresentToNpcAsync(Id<NpcType> npc, Id<NpcPresentType> present)
    {
        if (!FriendshipWith(npc).CanGivePresent)
            throw new InvalidOperationException($"Npc with id {npc.Value} has already max presents limit reached!");
        var request = new NpcPresentRequest { NpcId = npc.Value, PresentId = present.Value };
        return Apply((await Network.SendNetworkMessageAsync(request, isShared: true)).Npc);
    }

    public async Task<Friendship> LevelUpFriendshipAsync(Id<NpcType> npc)
    {
        // The request names the level to reach, not the present one: from level 2 it asks for 3.
        var request = new NpcLevelUpRequest { NpcId = npc.Value, Level = FriendshipWith(npc).Level + 1 };
        return Apply((await Network.SendNetworkMessageAsync(request)).Npc);
    }

    /// <summary>
    /// An unknown resident throws here, so the actions fail before a request goes out.
    /// </summary>
    Friendship FriendshipWith(Id<NpcType> npc) =>
        Get<IFriendshipService>().TryGetFriendshipForNpc(npc, out var friendship)
            ? friendship
            : throw new ArgumentException($"Npc with id {npc.Value} does not exists!");

    /// <summary>
    /// The order matters: read before the update, the friendship would still be the old one. It is
    /// taken from the entity rather than built from the answer, because the entity also holds the
    /// ticket of the local occupation.
    /// </summary>
    Friendship Apply(NpcParam answered)
    {
        Get<NpcUpdater>().Update(answered);
        Get<IFriendshipService>().TryGetFriendshipForNpc(new(answered.NpcId), out var friendship);
        return friendship;
    }
}
