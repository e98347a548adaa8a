/*
 * Does at most one friendly deed per call and reports whether there was one. Greeting comes first,
 * then, resident by resident, a new friendship level or else a present. Only greeting is tried on
 * screen, by TryVisit; the rest goes straight to the friendship service.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Quests.Friendships;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Greets the residents who are about, gives them what they like, and becomes a better friend.</summary>
sealed class Befriending(Curiosity curiosity) : IHabit
{
    public bool Act(Islander player)
    {
        var friends = player.Get<IFriendshipService>();
        if (friends.Interactions.IsGreetableFriendshipNpcAvailable(out var npc))
        {
            // If the greeting fails by hand, the service does it, so a missed click doesn't hold
            // up the friendship.
            if (!player.TryByHand("greet", () => TryVisit(player, npc)))
                player.Do(() => friends.Interactions.TryGreetNpcAsync(npc));
            return true;
        }
        foreach (var entity in player.Get<INpcService>().Npcs)
        {
            var occupation = entity.Get<NpcActiveOccupation>().ActiveOccupation;
            // Residents busy with anything else are passed over, even if a level or present would
            // be due.
            if (occupation.OccupationType != NpcOccupationType.Friendship) continue;
            var resident = player.Design.Npcs[entity.Get<Npc>().Id];
            var friendship = entity.Get<Friendship>();
            // Checked before presents, so a level that is due is taken before more is given.
            if (friends.RequirementChecker
                .AreAllRequirementsForNextLevelMet(friendship.Level, friendship.Points, resident))
            {
                player.Do(() => friends.Interactions.LevelUpFriendshipAsync(resident.Id));
                return true;
            }
            // The first present that this resident wants and of which the player has at least one.
            var present = player.Design.NpcPresents
                .FirstOrDefault(present => present.IsWantedBy(resident.Id) && player.Has(present.Item) > 0);
            // Goes on to the next resident, so one who can't be given anything doesn't keep the
            // others from their turn.
            if (!friendship.CanGivePresent || present is null) continue;
            player.Do(() => friends.Interactions.TryGivePresentToNpcAsync(resident.Id, present.Id));
            return true;
        }
        return false;
    }

    /// <summary>Their dialog greets by itself, and shows a new level when it is due.</summary>
    bool TryVisit(Islander player, Id<NpcType> npc)
    {
        var signs = player.Get<Engine.Entities.World>().With<FriendshipDataViewManaged>().ToList();
        var sign = signs.FindIndex(sign => sign.Get<FriendshipDataViewManaged>().NpcId == npc);
        // FindIndex gives -1 when no sign belongs to this resident; Act then greets through the
        // service.
        if (sign < 0) return false;
        // The camera goes there first, since the click needs the indicator's place in the window
        // after the move.
        player.Get<IGameCamera>().Place(signs[sign].Get<WorldPosition>().Value);
        player.Hand.RunFor(1);
        var indicator = (FriendshipIndicator)signs[sign].Get<FriendshipDataViewManaged>().View;
        player.Hand.ClickAt(indicator.WindowBounds.Center);
        player.Hand.RunFor(1);
        curiosity.LookAtAll(player);
        player.LookUp();
        // Counts as greeted if no greeting is left to give, or if no friendship with the resident
        // is found.
        return !player.Get<IFriendshipService>().TryGetFriendshipForNpc(npc, out var now) || !now.GreetingIsAvailable;
    }
}
