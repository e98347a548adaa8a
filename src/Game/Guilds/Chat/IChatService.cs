using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Chat;

/// <summary>A message that the player can see was added to a room.</summary>
public sealed record ChatMessageReceivedEvent(string RoomId, ChatMessageParam NewMessage) : IGameEvent;

public sealed record ChatRoomReadEvent(ChatRoomParam ReadChatRoom) : IGameEvent;

/// <summary>A private room was closed, or some rooms were loaded anew.</summary>
public sealed record ChatRoomAddedOrRemovedEvent : IGameEvent;

/// <summary>All rooms were loaded anew.</summary>
public sealed record ChatRoomsInitializedEvent : IGameEvent;

/// <summary>
/// The player's rooms, whose records it shares and changes in place. Nothing changes before the server has answered,
/// and a request that fails throws.
/// </summary>
public interface IChatService
{
    void UpdateChatInfo(ChatInfoResponse chatInfoResponse);

    /// <summary>False if the message was dropped: it is known already, or its sender is muted.</summary>
    bool UpdateChatRoomWithNewMessage(string chatRoomId, ChatRoomType chatRoomType, ChatMessageParam newMessage);

    bool IsPlayerMuted(long playerId);

    bool TryGetChatRoom(string chatRoomId, [NotNullWhen(true)] out ChatRoomParam? room);

    /// <summary>The guild's, its officers', then the private ones with the newest message first.</summary>
    List<ChatRoomParam> GetAllChatRooms();

    /// <summary>
    /// Returns the id of the room with that player, who may have a new name by now. The server learns of a new room
    /// with the first message.
    /// </summary>
    string AddNewChatRoom(long receiverPlayerId, string receiverPlayerName, CustomizableProfilePictureData picture);

    /// <param name="receiverPlayerId">0 in the guild's rooms.</param>
    Task SendChatMessageAsync(ChatRoomType chatRoomType, string message, long receiverPlayerId);

    Task MarkChatRoomAsReadAsync(string chatRoomId);

    Task ClosePlayerToPlayerChatRoomAsync(long receiverPlayerId);

    Task ChangePlayerMuteStatusAsync(long playerId, bool shouldMute);

    /// <summary>Ends when the panel that it opened is closed again.</summary>
    /// <param name="chatRoomId">Empty for the list of rooms.</param>
    Task OpenChatPanelAsync(string chatRoomId);

    void SetSelectedChatRoomId(string chatRoomId);

    bool TryGetSelectedChatRoomId(out string chatRoomId);

    /// <summary>Whether the chat panel shows this room.</summary>
    bool IsChatRoomOpen(string chatRoomId);

    /// <summary>How much of the window's left side the chat panel covers; 0 while it is closed.</summary>
    float PanelWidth { get; }

    bool AreInGameNotificationsMutedForChatRoom(string chatRoomId);

    Task ChangeInGameNotificationMuteStatusForChatRoomAsync(string chatRoomId, bool shouldMute);
}
