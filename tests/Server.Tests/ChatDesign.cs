using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Tests;

static class ChatDesign
{
    /// <summary>The small game with guilds, in which everybody may chat.</summary>
    public static DesignData Chat { get; } =
        GuildDesign.Guilds.With(GuildDesign.Guilds.Start with { Features = [FeatureUnlockType.Chat] });

    public static SendChatMessageRequest Say(string text, long to) =>
        new() { RoomType = ChatRoomType.P2P, ReceiverPlayerId = to, Message = text };

    public static SendChatMessageRequest Say(string text, ChatRoomType room = ChatRoomType.Guild) =>
        new() { RoomType = room, Message = text };

    public static async Task<IReadOnlyList<ChatRoomParam>> Rooms(this TestClient client) =>
        (await client.Ask(new ChatInfoRequest())).ChatRoom;
}
