using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Chat;

sealed class ChatService : GameService, IChatService
{
    /// <summary>A room forgets its oldest messages beyond this, however long the game runs.</summary>
    const int MaxMessages = 12_000, ForgottenAtOnce = 2_000;

    readonly Dictionary<string, ChatRoomParam> rooms = [];
    HashSet<long> mutedPlayers = [];
    HashSet<string> silentRooms = [];
    string selectedRoom = "";
    ChatPanel? panel;

    Refresher GuildRooms => field ??=
        new(() => Loop.RepeatUntilAnsweredAsync<ChatService>(RequestGuildRoomsAsync));

    Refresher PrivateRooms => field ??=
        new(() => Loop.RepeatUntilAnsweredAsync<ChatService>(RequestPrivateRoomsAsync));

    long PlayerId => Get<IPlayerService>().PlayerId.Current;

    public async Task LoadRoomsAsync() => UpdateChatInfo(
        await Get<INetworkService>().SendNetworkMessageAsync(new ChatInfoRequest(), isShared: true));

    public void UpdateChatInfo(ChatInfoResponse chatInfoResponse)
    {
        // The server doesn't know a room in which nothing was said yet, and the player may be typing there.
        var unsent = rooms.Values.Where(room => room is { IsPrivate: true, Messages.Count: 0 }
            && room.ChatRoomId == ChatRules.PrivateRoomId(PlayerId, room.PartnerId)).ToList();
        rooms.Clear();
        foreach (var room in unsent.Concat(chatInfoResponse.ChatRoom)) rooms[room.ChatRoomId] = room;
        mutedPlayers = [.. chatInfoResponse.MutedPlayer];
        silentRooms = [.. chatInfoResponse.NoNotifyRoomId];
        Events.SendEvent(new ChatRoomsInitializedEvent());
    }

    public void ApplyPush(ChatUpdateResponse update)
    {
        if (IsOfAnotherGuild(update)) return;
        if (update.Message is { } message && UpdateChatRoomWithNewMessage(update.ChatRoomId, update.RoomType, message))
            Get<IInGameNotificationService>().ShowChatNotification(this, update);
    }

    public bool UpdateChatRoomWithNewMessage(string chatRoomId, ChatRoomType chatRoomType, ChatMessageParam newMessage)
    {
        if (!newMessage.IsVisibleTo(PlayerId)) return false;
        if (rooms.TryGetValue(chatRoomId, out var room))
        {
            if (room.Messages.Any(known => known.MessageId == newMessage.MessageId)) return false;
            if (room is { IsPrivate: true, Messages.Count: 0 }) LoadHistoryInBackground(chatRoomType);
            Append(room, newMessage);
            if (newMessage.IsFrom(PlayerId)) MarkChatRoomAsRead(room, newMessage.CreationTimeMillis);
            else if (room.IsPrivate) room.PlayerInfo = newMessage.PlayerInfo; // They may have a new name.
        }
        else
        {
            rooms[chatRoomId] = new()
            {
                ChatRoomId = chatRoomId, RoomType = chatRoomType, PlayerInfo = newMessage.PlayerInfo,
                GuildInfo = chatRoomType == ChatRoomType.P2P ? null : OwnGuildInfo(), Messages = { newMessage },
            };
            LoadHistoryInBackground(chatRoomType);
        }
        Events.SendEvent(new ChatMessageReceivedEvent(chatRoomId, newMessage));
        return true;
    }

    public bool IsPlayerMuted(long playerId) => mutedPlayers.Contains(playerId);

    public bool TryGetChatRoom(string chatRoomId, [NotNullWhen(true)] out ChatRoomParam? room) =>
        rooms.TryGetValue(chatRoomId, out room);

    public List<ChatRoomParam> GetAllChatRooms() =>
    [
        .. rooms.Values.OrderBy(room => room.RoomType)
            .ThenByDescending(room => room.TryGetLastMessage(PlayerId, out var last) ? last.CreationTimeMillis : 0),
    ];

    public string AddNewChatRoom(
        long receiverPlayerId, string receiverPlayerName, CustomizableProfilePictureData picture)
    {
        var id = ChatRules.PrivateRoomId(PlayerId, receiverPlayerId);
        var visual = new PlayerVisualParam
        {
            ProfilePictureId = picture.ProfilePictureId, ProfileFrameId = picture.ProfileFrameId,
        };
        if (!rooms.TryGetValue(id, out var room))
            rooms[id] = room = new() { ChatRoomId = id, RoomType = ChatRoomType.P2P };
        room.PlayerInfo = new() { PlayerId = receiverPlayerId, PlayerName = receiverPlayerName, Visual = visual };
        return id;
    }

    public async Task SendChatMessageAsync(ChatRoomType chatRoomType, string message, long receiverPlayerId)
    {
        var partner = rooms.GetValueOrDefault(ChatRules.PrivateRoomId(PlayerId, receiverPlayerId))?.PlayerInfo;
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(
            new SendChatMessageRequest
            {
                RoomType = chatRoomType, Message = message, ReceiverPlayerId = receiverPlayerId,
            });
        // A room that the player's own message opens is the receiver's, not the sender's.
        if (answer.RoomType == ChatRoomType.P2P)
            rooms.TryAdd(answer.ChatRoomId, new()
            {
                ChatRoomId = answer.ChatRoomId, RoomType = ChatRoomType.P2P,
                PlayerInfo = partner ?? new() { PlayerId = receiverPlayerId },
            });
        UpdateChatRoomWithNewMessage(answer.ChatRoomId, answer.RoomType, answer.Message);
    }

    public async Task MarkChatRoomAsReadAsync(string chatRoomId)
    {
        if (!rooms.TryGetValue(chatRoomId, out var room) || room.GetUnreadMessageCount(PlayerId) < 1) return;
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(
            new SetLastReadTimeChatRoomRequest { RoomType = room.RoomType, ChatRoomId = chatRoomId });
        // The rooms may have been loaded anew meanwhile.
        MarkChatRoomAsRead(rooms.GetValueOrDefault(chatRoomId, room), answer.LastReadMillis);
    }

    public async Task ClosePlayerToPlayerChatRoomAsync(long receiverPlayerId)
    {
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(
            new ClosePlayerToPlayerChatRequest { ReceiverPlayerId = receiverPlayerId }, isShared: true);
        rooms.Remove(answer.RoomId);
        Events.SendEvent(new ChatRoomAddedOrRemovedEvent());
    }

    public async Task ChangePlayerMuteStatusAsync(long playerId, bool shouldMute)
    {
        if (IsPlayerMuted(playerId) == shouldMute) return;
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(shouldMute
            ? new MutePlayerInChatRequest { MutedPlayerId = playerId }
            : new MutePlayerInChatRequest { UnmutedPlayerId = playerId });
        mutedPlayers = [.. answer.MutedPlayerId];
        // What they have written goes, or comes back with what was dropped meanwhile.
        await LoadRoomsAsync();
    }

    public async Task OpenChatPanelAsync(string chatRoomId)
    {
        if (panel is { Ended.IsCompleted: false })
        {
            panel.SelectChatRoom(chatRoomId);
            return;
        }
        var views = Get<IUiStackingService>();
        views.ForceClose(UiStackingCategory.Dialog);
        await using var open = views.Open(panel = new());
        open.Instance.SelectChatRoom(chatRoomId);
        await open.Instance.Ended;
        if (panel != open.Instance) return;
        panel = null;
        selectedRoom = "";
    }

    public void SetSelectedChatRoomId(string chatRoomId) => selectedRoom = chatRoomId;

    public bool TryGetSelectedChatRoomId(out string chatRoomId) => (chatRoomId = selectedRoom) != "";

    public bool IsChatRoomOpen(string chatRoomId) =>
        panel is not null && selectedRoom != "" && selectedRoom == chatRoomId;

    public float PanelWidth => panel is null ? 0 : ChatPanel.WidthWithMargin;

    public bool AreInGameNotificationsMutedForChatRoom(string chatRoomId) => silentRooms.Contains(chatRoomId);

    public async Task ChangeInGameNotificationMuteStatusForChatRoomAsync(string chatRoomId, bool shouldMute)
    {
        if (AreInGameNotificationsMutedForChatRoom(chatRoomId) == shouldMute) return;
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(
            new ChangeChatRoomNotificationRequest { RoomId = chatRoomId, IsNotificationActive = !shouldMute });
        silentRooms = [.. answer.NoNotifyRoomId];
    }

    protected override void Initialize()
    {
        Events.AddListener<GuildLostEvent>(_ => ReplaceGuildRooms(new()));
        Events.AddListener<GuildUpdatedEvent>(_ => UpdateGuildChatRoomsInBackground());
        Events.AddListener<GuildMemberUpdatedEvent>(changed =>
        {
            if (changed.MemberPlayerId == PlayerId) UpdateGuildChatRoomsInBackground();
        });
    }

    ChatGuildInfoParam? OwnGuildInfo() => Get<IGuildService>().CurrentGuild is { } guild
        ? new() { GuildId = guild.GuildId, GuildName = guild.Name, GuildVisualParam = guild.GuildVisualParam }
        : null;

    /// <summary>Only the server's list tells what was said there before: in a closed room, or to a newcomer.</summary>
    void LoadHistoryInBackground(ChatRoomType type)
    {
        if (type == ChatRoomType.P2P) Guard.InBackground(PrivateRooms.RunAsync);
        else UpdateGuildChatRoomsInBackground();
    }

    /// <summary>While the player's state is applied, all rooms are about to be loaded anyway.</summary>
    void UpdateGuildChatRoomsInBackground()
    {
        if (Get<INetworkService>().IsConnected.Current) Guard.InBackground(GuildRooms.RunAsync);
    }

    async Task RequestGuildRoomsAsync() => ReplaceGuildRooms(
        await Get<INetworkService>().SendNetworkMessageAsync(new ChatInfoRequest { OnlyGuildRooms = true }));

    /// <summary>A room that the player has closed meanwhile stays closed.</summary>
    async Task RequestPrivateRoomsAsync()
    {
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(new ChatInfoRequest(), isShared: true);
        foreach (var room in answer.ChatRoom.Where(room => room.IsPrivate && rooms.ContainsKey(room.ChatRoomId)))
            rooms[room.ChatRoomId] = room;
        Events.SendEvent(new ChatRoomAddedOrRemovedEvent());
    }

    bool IsOfAnotherGuild(ChatUpdateResponse update) =>
        update.RoomType is ChatRoomType.Guild or ChatRoomType.GuildAdmin && update.ChatRoomId != ChatRules.GuildRoomId(
            Get<IGuildService>().CurrentGuild?.GuildId ?? 0, update.RoomType == ChatRoomType.GuildAdmin);

    void ReplaceGuildRooms(ChatInfoResponse answer)
    {
        foreach (var room in rooms.Values.Where(room => !room.IsPrivate)) rooms.Remove(room.ChatRoomId);
        foreach (var room in answer.ChatRoom) rooms[room.ChatRoomId] = room;
        Events.SendEvent(new ChatRoomAddedOrRemovedEvent());
    }

    void MarkChatRoomAsRead(ChatRoomParam room, long lastReadMillis)
    {
        room.LastReadMillis = lastReadMillis;
        Events.SendEvent(new ChatRoomReadEvent(room));
    }

    static void Append(ChatRoomParam room, ChatMessageParam message)
    {
        room.Messages.Add(message);
        if (room.Messages.Count <= MaxMessages) return;
        var kept = room.Messages.Skip(ForgottenAtOnce).ToList();
        room.Messages.Clear();
        room.Messages.Add(kept);
    }
}
