using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Chat;

sealed class ChatFeature : IFeature
{
    public void AddTo(GameSetup game) => game.Service(new NoChat());
}

/// <summary>A chat without rooms.</summary>
sealed class NoChat : IChatService
{
    public bool AreInGameNotificationsMutedForChatRoom(string chatRoomId) => false;

    public bool IsChatRoomOpen(string chatRoomId) => false;

    public bool TryGetChatRoom(string chatRoomId, [NotNullWhen(true)] out ChatRoomParam? room)
    {
        room = null;
        return false;
    }

    public Task OpenChatPanelAsync(string chatRoomId) => Task.CompletedTask;
}
