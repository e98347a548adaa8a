using System.Globalization;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Profile;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Guilds.Chat;

/// <summary>Takes messages, hands them on, and keeps each player's marks.</summary>
sealed class ChatFeature(
    Clock clock, Players players, IClients clients, GuildRoster roster, ChatRooms rooms, ChatTable table) : Feature
{
    /// <summary>So many messages may come within so many milliseconds.</summary>
    public const int BurstLimit = 8, BurstTime = 10_000;

    /// <summary>
    /// In bytes, what the private rooms may take of the list of rooms. Strangers can fill them, and it has to arrive
    /// over a slow line, too.
    /// </summary>
    const int MaxPrivateSize = 300_000;

    [Command(CommandCode.ChatInfo)]
    ChatInfoResponse List(Player player, ChatInfoRequest request)
    {
        var state = player.Get<ChatState>();
        var privateRooms = request.OnlyGuildRooms ? [] : rooms.PrivateRoomsOf(player);
        return new()
        {
            ChatRoom =
            {
                rooms.GuildRoomsOf(player).Select(room => ToParam(player, room)),
                Shorten([.. privateRooms.Select(room => ToParam(player, room))]),
            },
            MutedPlayer = { state.Muted },
            BlockedUntil = BlockedUntil(player),
            NoNotifyRoomId = { state.SilentRooms },
        };
    }

    [Command(CommandCode.SendChatMessage)]
    SendChatMessageResponse Send(Player player, SendChatMessageRequest request)
    {
        if (!CanTalk(player))
            throw new Refused(StatusCode.InvalidFeatureId);
        var room = rooms.Require(player, request.RoomType, request.ReceiverPlayerId);
        if (room.Partner is { } listener && !CanTalk(players.Peek(listener)!))
            throw new Refused(StatusCode.InvalidPlayerId);
        var text = PlayerTexts.Check(
            request.Message.ReplaceLineEndings(" "), ChatRules.MaxMessageLength, StatusCode.InvalidChatMessageSize);
        if (text.All(letter => char.IsWhiteSpace(letter) || NameFeature.IsInvisible(letter)))
            throw new Refused(StatusCode.InvalidChatMessageSize);
        if (BlockedUntil(player) is > 0 and var end)
            throw new Refused(StatusCode.ChatSpamBlock, new SendChatMessageResponse { BlockedUntil = end });

        var stored = table.Add(room, player.Id, clock.Milliseconds, text);
        if (room.Partner is { } partner)
            OpenForBoth(player, players.Peek(partner)!);
        MarkRead(player, room, stored.Time);
        player.Report(new ChatMessageSent(room, text));

        var sender = InfoOf(player.Id, room);
        foreach (var reader in rooms.Others(player, room).Where(clients.IsConnected).Select(players.Peek))
            reader!.Push(new ChatUpdateResponse
            {
                ChatRoomId = room.Id, RoomType = room.Type, Message = ToParam(reader.Get<ChatState>(), stored, sender),
            });
        return new()
        {
            ChatRoomId = room.Id, RoomType = room.Type, Message = ToParam(player.Get<ChatState>(), stored, sender),
            BlockedUntil = BlockedUntil(player),
        };
    }

    [Command(CommandCode.SetLastReadTimeChatRoom)]
    SetLastReadTimeChatRoomResponse Read(Player player, SetLastReadTimeChatRoomRequest request)
    {
        var room = rooms.Require(player, request.ChatRoomId);
        return new()
        {
            ChatRoomId = room.Id, RoomType = room.Type, LastReadMillis = MarkRead(player, room, table.LatestTime(room)),
        };
    }

    [Command(CommandCode.MutePlayerInChat)]
    MutePlayerInChatResponse Mute(Player player, MutePlayerInChatRequest request)
    {
        var muted = player.Get<ChatState>().Muted;
        muted.Remove(request.UnmutedPlayerId);
        if (request.MutedPlayerId != 0)
        {
            if (request.MutedPlayerId == player.Id || !players.Exists(request.MutedPlayerId))
                throw new Refused(StatusCode.InvalidPlayerId);
            if (muted.Add(request.MutedPlayerId) && muted.Count > ChatState.MaxMuted)
                throw new Refused(StatusCode.InvalidData);
        }
        return new() { MutedPlayerId = { muted } };
    }

    /// <summary>A room that only the client has, because nothing was said in it, closes as well.</summary>
    [Command(CommandCode.ClosePlayerToPlayerChat)]
    ClosePlayerToPlayerChatResponse Close(Player player, ClosePlayerToPlayerChatRequest request)
    {
        if (player.Get<ChatState>().Knows(request.ReceiverPlayerId))
            rooms.Close(player, request.ReceiverPlayerId);
        return new() { RoomId = ChatRoom.Between(player, request.ReceiverPlayerId).Id };
    }

    [Command(CommandCode.ChangeChatRoomNotification)]
    ChangeChatRoomNotificationResponse Silence(Player player, ChangeChatRoomNotificationRequest request)
    {
        var room = rooms.Require(player, request.RoomId);
        var state = player.Get<ChatState>();
        if (room.Partner is { } partner && !state.Knows(partner))
            rooms.Close(player, partner);
        if (request.IsNotificationActive)
            state.SilentRooms.Remove(room.Id);
        else
            state.SilentRooms.Add(room.Id);
        rooms.Tidy(player);
        return new() { NoNotifyRoomId = { state.SilentRooms } };
    }

    /// <summary>In whole seconds; 0 unless the player has just written too much.</summary>
    int BlockedUntil(Player player)
    {
        var end = table.StartOfLatest(player.Id, BurstLimit) + BurstTime;
        return end > clock.Milliseconds ? (int)((end + 999) / 1000) : 0;
    }

    static bool CanTalk(Player player) =>
        player.HasFeature(FeatureUnlockType.Chat) || player.Profile.Neighbour != null;

    /// <summary>Somebody who is muted can't open a room at the other's end.</summary>
    void OpenForBoth(Player sender, Player receiver)
    {
        rooms.Open(sender, receiver.Id);
        if (!receiver.Get<ChatState>().Muted.Contains(sender.Id))
            rooms.Open(receiver, sender.Id);
    }

    long MarkRead(Player player, ChatRoom room, long time)
    {
        var marks = player.Get<ChatState>().LastRead;
        var isNew = !marks.ContainsKey(room.Id);
        var mark = marks[room.Id] = Math.Max(marks.GetValueOrDefault(room.Id), time);
        if (isNew)
            rooms.Tidy(player);
        return mark;
    }

    /// <summary>
    /// Leaves out old messages, which stay stored, but only of the largest rooms: a short one leaves its share to them.
    /// </summary>
    static List<ChatRoomParam> Shorten(List<ChatRoomParam> privateRooms)
    {
        var (space, sharers) = (MaxPrivateSize, privateRooms.Count);
        foreach (var room in privateRooms.OrderBy(room => room.CalculateSize()))
        {
            var excess = room.CalculateSize() - space / sharers--;
            while (excess > 0 && room.Messages.Count > 0)
            {
                excess -= room.Messages[0].CalculateSize();
                room.Messages.RemoveAt(0);
            }
            space -= room.CalculateSize();
        }
        return privateRooms;
    }

    ChatRoomParam ToParam(Player reader, ChatRoom room)
    {
        var state = reader.Get<ChatState>();
        var messages = table.Messages(room);
        var senders = messages.Select(message => message.Sender).Distinct()
            .ToDictionary(sender => sender, sender => InfoOf(sender, room));
        var param = new ChatRoomParam
        {
            ChatRoomId = room.Id, RoomType = room.Type, LastReadMillis = state.LastRead.GetValueOrDefault(room.Id),
            Messages = { messages.Select(message => ToParam(state, message, senders[message.Sender])) },
        };
        if (room.Partner is { } partner)
        {
            param.PlayerInfo = InfoOf(partner, room);
            return param;
        }

        var guild = roster.Require(reader);
        param.GuildInfo = new()
        {
            GuildId = guild.Id, GuildName = guild.Profile.Name, GuildVisualParam = guild.Profile.ToVisual(),
        };
        // A newcomer may read what was said before, but it isn't news.
        param.LastReadMillis = Math.Max(param.LastReadMillis, guild.Members.Find(reader.Id)!.JoinTime * 1000L - 1);
        return param;
    }

    static ChatMessageParam ToParam(ChatState reader, StoredMessage message, ChatPlayerInfoParam sender) => new()
    {
        MessageId = message.Id.ToString(CultureInfo.InvariantCulture), CreationTimeMillis = message.Time,
        Message = message.Text, PlayerInfo = sender, IsMuted = reader.Muted.Contains(message.Sender),
    };

    ChatPlayerInfoParam InfoOf(long id, ChatRoom room)
    {
        var person = players.Peek(id)!;
        return new()
        {
            PlayerId = id, PlayerName = person.Profile.Name, Visual = person.Profile.ToVisual(),
            Role = roster.Of(person) is { } guild && guild.Id == room.Guild
                ? guild.Members.RoleOf(id)
                : GuildRoleType.Outsider,
        };
    }
}
