using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Game.Guilds.Chat;

enum CountMethod { Hide, Messages, Rooms }

/// <summary>Counts what is unread, at the corner of its object.</summary>
sealed class ChatUnreadMessageBadge : Component
{
    readonly CountBadge badge = new();
    CountMethod countMethod = CountMethod.Messages;
    string excludedChatRoomId = "";

    public void ChangeCountMethod(CountMethod method, string excludedRoomId)
    {
        (countMethod, excludedChatRoomId) = (method, excludedRoomId);
        if (IsEnabled) Count();
    }

    protected override void OnCreated() => Object.Add(badge);

    protected override void OnEnabled()
    {
        Listen<ChatMessageReceivedEvent>(_ => Count());
        Listen<ChatRoomReadEvent>(_ => Count());
        Listen<ChatRoomAddedOrRemovedEvent>(_ => Count());
        Listen<ChatRoomsInitializedEvent>(_ => Count());
        Count();
    }

    void Count()
    {
        var player = Get<IPlayerService>().PlayerId.Current;
        var unread = Get<IChatService>().GetAllChatRooms().Where(room => room.ChatRoomId != excludedChatRoomId)
            .Select(room => room.GetUnreadMessageCount(player));
        badge.Count = countMethod switch
        {
            CountMethod.Messages => unread.Sum(),
            CountMethod.Rooms => unread.Count(count => count > 0),
            _ => 0,
        };
    }
}
