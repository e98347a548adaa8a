using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Chat.Rooms;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Chat;

/// <summary>The chat in the gallery, with rooms that only the client knows.</summary>
static class ChatScenes
{
    static readonly ChatPlayerInfoParam
        Marit = Person(9001, "Marit", GuildRoleType.Leader), Fennel = Person(9002, "Old Fennel", GuildRoleType.Member);

    public static void Add(GameSetup game)
    {
        game.Scene("chat/rooms", () => Panel(game, ""));
        game.Scene("chat/guild", () => Panel(game, "guild"));
        game.Scene("chat/private", () => Panel(game, "marit"));
        game.Scene("chat/close", () => new CloseChatRoomConfirmationDialog(Marit));
    }

    static ChatPanel Panel(GameSetup game, string roomId)
    {
        var now = game.Get<ITimeService>().CurrentUtcTimestampInt * 1000L;
        var own = Person(game.Get<IPlayerService>().PlayerId.Current, "", GuildRoleType.Member);
        var guild = new ChatGuildInfoParam { GuildName = "The Salty Gulls" };
        var chat = game.Get<IChatService>();
        chat.UpdateChatInfo(new()
        {
            ChatRoom =
            {
                new ChatRoomParam
                {
                    ChatRoomId = "guild", GuildInfo = guild, LastReadMillis = now - 200_000,
                    Messages =
                    {
                        Say(Marit, 90_000, "Whoever left eleven cabbages on my pier: thank you, and please stop."),
                        Say(own, 400, "Morning! 좋은 아침 🌾"),
                        Say(own, 390, "Has anybody got planks to spare for my ship?"),
                        Say(Fennel, 100, "I have. One is a bit <b>bent</b>, but it's a loyal plank."),
                        Say(Fennel, 60, "On their way."),
                    },
                },
                new ChatRoomParam { ChatRoomId = "officers", RoomType = ChatRoomType.GuildAdmin, GuildInfo = guild },
                new ChatRoomParam
                {
                    ChatRoomId = "marit", RoomType = ChatRoomType.P2P, PlayerInfo = Marit, LastReadMillis = now,
                    Messages = { Say(own, 900, "Your island is lovely."), Say(Marit, 800, "Mind the geese.") },
                },
            },
        });
        chat.SetSelectedChatRoomId(roomId);
        return new();

        ChatMessageParam Say(ChatPlayerInfoParam sender, int secondsAgo, string text) => new()
        {
            MessageId = text, PlayerInfo = sender, Message = text, CreationTimeMillis = now - secondsAgo * 1000L,
        };
    }

    static ChatPlayerInfoParam Person(long id, string name, GuildRoleType role) =>
        new() { PlayerId = id, PlayerName = name, Role = role };
}
