/*
 * Tests sending chat messages and changing the state of a chat room, such as its read time, muting
 * and notifications. The cases go through AfterHello, which first lets player 2 write to the
 * player, so that the room "1:2" exists. Refusals are then handed to the scenario and tried before
 * the request.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.ChatDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class ChatCommands : ChangingCommands
{
    protected override DesignData Design => ChatDesign.Chat;

    /// <summary>
    /// Characters that show nothing don't help: a message made only of them counts as empty, and
    /// one hidden inside a blocked word doesn't disguise it. Player 1 is the sender, so writing to
    /// 1 is refused like writing to the unknown 9. Room "2:3" belongs to others, and the player has
    /// no guild.
    /// </summary>
    protected override ChangingCommand[] Cases =>
    [
        AfterHello(
            Say("Hello", to: 2),
            (Say(" \n ", to: 2), InvalidChatMessageSize), (Say(new('x', 301), to: 2), InvalidChatMessageSize),
            (Say("\u200B \u3164", to: 2), InvalidChatMessageSize), (Say("sh\u200Bit", to: 2), TextBlocked),
            (Say("oh, shit", to: 2), TextBlocked), (Say("Me", to: 1), InvalidPlayerId),
            (Say("Who?", to: 9), InvalidPlayerId), (Say("All"), NotMemberOfGuild),
            (Say("All", (ChatRoomType)7), InvalidChatRoomType)),
        AfterHello(
            new SetLastReadTimeChatRoomRequest { ChatRoomId = "1:2" },
            (new SetLastReadTimeChatRoomRequest { ChatRoomId = "2:3" }, InvalidChatRoomId),
            (new SetLastReadTimeChatRoomRequest { ChatRoomId = "guild:1" }, InvalidChatRoomId)),
        AfterHello(
            new MutePlayerInChatRequest { MutedPlayerId = 2 },
            (new MutePlayerInChatRequest { MutedPlayerId = 9 }, InvalidPlayerId)),
        AfterHello(new ClosePlayerToPlayerChatRequest { ReceiverPlayerId = 2 }),
        AfterHello(
            new ChangeChatRoomNotificationRequest { RoomId = "1:2" },
            (new ChangeChatRoomNotificationRequest { RoomId = "anything" }, InvalidChatRoomId)),
    ];

    /// <summary>Player 2 has written to the player.</summary>
    static ChangingCommand AfterHello(IMessage request, params (IMessage Request, StatusCode Status)[] refused) =>
        new(request.GetType(), async scenario =>
        {
            // Succeed makes the case stop here if the greeting fails, instead of failing later for
            // lack of a room.
            await (await scenario.Server.JoinMany(2))[0].Succeed(Say("Hello?", to: 1));
            foreach (var (wrong, status) in refused)
                scenario.Refused.Add(wrong, status);
            // The static type is IMessage here, so the case is built with request.GetType().
            // Arranged would record IMessage itself as the request type, and the names and the
            // check for missing commands would be wrong.
            return request;
        });
}
