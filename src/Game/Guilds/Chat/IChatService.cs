using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Chat;

public sealed record ChatRoomReadEvent(ChatRoomParam ReadChatRoom) : IGameEvent;

public interface IChatService
{
    bool AreInGameNotificationsMutedForChatRoom(string chatRoomId);

    /// <summary>Whether the chat panel shows this room.</summary>
    bool IsChatRoomOpen(string chatRoomId);

    bool TryGetChatRoom(string chatRoomId, [NotNullWhen(true)] out ChatRoomParam? room);

    /// <param name="chatRoomId">Empty for no particular room.</param>
    Task OpenChatPanelAsync(string chatRoomId);
}
