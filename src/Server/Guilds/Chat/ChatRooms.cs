using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds.Chat;

/// <summary>Which rooms a player is in, and who else is.</summary>
sealed class ChatRooms(Players players, GuildRoster roster, ChatTable table)
{
    public IEnumerable<ChatRoom> GuildRoomsOf(Player player)
    {
        if (roster.Of(player) is not { } guild)
            yield break;
        yield return ChatRoom.Of(guild, ChatRoomType.Guild);
        if (roster.May(guild.Members.RoleOf(player.Id), GuildAction.AdminChatRoom))
            yield return ChatRoom.Of(guild, ChatRoomType.GuildAdmin);
    }

    public IEnumerable<ChatRoom> PrivateRoomsOf(Player player) =>
        player.Get<ChatState>().Partners.Where(players.Exists).Select(partner => ChatRoom.Between(player, partner));

    /// <summary>Refuses a room that the player may not write in.</summary>
    public ChatRoom Require(Player player, ChatRoomType type, long partner) => type switch
    {
        ChatRoomType.Guild => ChatRoom.Of(roster.Require(player), type),
        ChatRoomType.GuildAdmin => ChatRoom.Of(roster.Require(player, GuildAction.AdminChatRoom), type),
        ChatRoomType.P2P => partner != player.Id && players.Exists(partner)
            ? ChatRoom.Between(player, partner)
            : throw new Refused(StatusCode.InvalidPlayerId),
        _ => throw new Refused(StatusCode.InvalidChatRoomType),
    };

    /// <summary>One of the player's own. A private one counts even if nothing was said in it yet.</summary>
    public ChatRoom Require(Player player, string id) =>
        GuildRoomsOf(player).FirstOrDefault(room => room.Id == id)
        ?? id.Split(':', 2).Select(part => long.TryParse(part, out var number) ? number : 0)
            .Where(partner => partner != player.Id && players.Exists(partner))
            .Select(partner => ChatRoom.Between(player, partner)).FirstOrDefault(room => room.Id == id)
        ?? throw new Refused(StatusCode.InvalidChatRoomId);

    /// <summary>All in the room but the player.</summary>
    public IEnumerable<long> Others(Player player, ChatRoom room) => room.Partner is { } partner
        ? [partner]
        : from member in roster.Require(player).Members.All
          where member.Player != player.Id
          where room.Type == ChatRoomType.Guild || roster.May(member.Role, GuildAction.AdminChatRoom)
          select member.Player;

    public void Open(Player player, long partner) => Move(player, partner, player.Get<ChatState>().Partners);

    public void Close(Player player, long partner) => Move(player, partner, player.Get<ChatState>().ClosedPartners);

    /// <summary>Drops the marks of rooms that the player is no longer in.</summary>
    public void Tidy(Player player)
    {
        var state = player.Get<ChatState>();
        HashSet<string> known =
        [
            .. GuildRoomsOf(player).Select(room => room.Id),
            .. state.Partners.Concat(state.ClosedPartners).Select(partner => ChatRoom.Between(player, partner).Id),
        ];
        state.SilentRooms.IntersectWith(known);
        foreach (var room in state.LastRead.Keys.Where(room => !known.Contains(room)))
            state.LastRead.Remove(room);
    }

    /// <summary>A full list loses a room. Its messages go when neither of the two has it.</summary>
    void Move(Player player, long partner, List<long> list)
    {
        var state = player.Get<ChatState>();
        state.Partners.Remove(partner);
        state.ClosedPartners.Remove(partner);
        list.Add(partner);
        if (list.Count <= ChatState.MaxPartners)
            return;

        var dropped = LeastWanted(player, list);
        list.Remove(dropped);
        if (players.Peek(dropped)?.Get<ChatState>().Knows(player.Id) != true)
            table.Clear(ChatRoom.Between(player, dropped));
        Tidy(player);
    }

    /// <summary>
    /// Strangers may open any number, and set up islands for it. So of the rooms in which the player has written
    /// nothing, that of the latest newcomer goes; if there is none, the oldest. The newest stays.
    /// </summary>
    long LeastWanted(Player player, List<long> partners)
    {
        var answered = table.PartnersOf(player.Id);
        return partners.SkipLast(1).MaxBy(partner => answered.Contains(partner) ? 0 : partner);
    }
}
