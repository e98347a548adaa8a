using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds.Chat;
using Kestrel.Tidewood.Server.Progression;
using static Kestrel.Tidewood.Server.Tests.ChatDesign;

namespace Kestrel.Tidewood.Server.Tests;

public sealed class ChatTests
{
    [Fact]
    public async Task Only_those_with_the_right_read_a_guilds_rooms()
    {
        await using var server = await TestServer.Start(Chat);
        var people = await server.JoinMany(3);
        var (leader, member, outsider) = (people[0], people[1], people[2]);
        await server.FoundGuild(1, 2);
        await leader.Succeed(Say("For all"));
        await leader.Succeed(Say("For officers", ChatRoomType.GuildAdmin));

        Assert.Equal(["For all", "For officers"], await Read(leader));
        Assert.Equal(["For all"], await Read(member));
        Assert.Empty(await Read(outsider));
        Assert.Equal(StatusCode.GuildMemberNotAuthorized, await member.Refuse(Say("Me too", ChatRoomType.GuildAdmin)));

        await leader.Succeed(GuildDesign.Assign(2, GuildRoleType.Outsider));
        Assert.Empty(await Read(member));
    }

    [Fact]
    public async Task A_closed_room_comes_back_with_the_next_message_unless_its_sender_is_muted()
    {
        await using var server = await TestServer.Start(Chat);
        var people = await server.JoinMany(2);
        var close = new ClosePlayerToPlayerChatRequest { ReceiverPlayerId = 2 };
        await people[1].Succeed(Say("One", to: 1));
        await people[0].Succeed(close);
        Assert.Empty(await people[0].Rooms());

        await people[1].Succeed(Say("Two", to: 1));
        Assert.Equal(["One", "Two"], await Read(people[0]));

        await people[0].Succeed(new MutePlayerInChatRequest { MutedPlayerId = 2 });
        Assert.All(Assert.Single(await people[0].Rooms()).Messages, message => Assert.True(message.IsMuted));
        await people[0].Succeed(close);
        await people[1].Succeed(Say("Three", to: 1));
        Assert.Empty(await people[0].Rooms());
    }

    [Fact]
    public async Task Strangers_push_no_friend_out_of_the_list()
    {
        await using var server = await TestServer.Start(Chat);
        var people = await server.JoinMany(ChatState.MaxPartners + 3);
        await people[^1].Succeed(Say("Hello, new friend", to: 1));
        await people[0].Succeed(Say("Hello!", to: people.Length));
        await people[1].Succeed(Say("Are you there?", to: 1));
        foreach (var stranger in people[2..^1])
            await stranger.Succeed(Say("Buy my coins", to: 1));

        var rooms = (await people[0].Rooms()).Select(room => room.PlayerInfo.PlayerId).ToList();
        Assert.Equal([people.Length, .. Enumerable.Range(2, ChatState.MaxPartners - 2), people.Length - 1], rooms);
    }

    [Fact]
    public async Task Nobody_gets_a_message_who_could_not_answer()
    {
        await using var server = await TestServer.Start(Chat);
        var people = await server.JoinMany(2);
        await server.Inside(game => game.Get<Players>()[2].Get<ProgressState>().Features.Clear());

        Assert.Equal(StatusCode.InvalidPlayerId, await people[0].Refuse(Say("Hello?", to: 2)));
    }

    [Fact]
    public async Task A_message_in_the_millisecond_of_the_read_mark_is_still_unread()
    {
        await using var server = await TestServer.Start(Chat);
        var people = await server.JoinMany(2);
        await people[1].Succeed(Say("One", to: 1));
        await people[0].Succeed(new SetLastReadTimeChatRoomRequest { ChatRoomId = "1:2" });
        await people[1].Succeed(Say("Two", to: 1));

        var room = Assert.Single(await people[0].Rooms());
        Assert.Equal([false, true], room.Messages.Select(each => each.CreationTimeMillis > room.LastReadMillis));
    }

    [Fact]
    public async Task A_flood_is_slowed_down_and_only_pushes_out_what_its_sender_wrote()
    {
        await using var server = await TestServer.Start(Chat);
        var people = await server.JoinMany(2);
        var sender = people[0];
        await people[1].Succeed(Say("Hello", to: 1));
        for (var count = 1; count <= ChatTable.MessagesPerRoom + 5; count++)
        {
            await sender.Succeed(Say($"{count}", to: 2));
            if (count % ChatFeature.BurstLimit > 0) continue;
            Assert.Equal(StatusCode.ChatSpamBlock, await sender.Refuse(Say("More", to: 2)));
            server.Time.Advance(TimeSpan.FromMilliseconds(ChatFeature.BurstTime + 100));
        }

        server.Time.Advance(TimeSpan.FromDays(1));
        await people[1].Succeed(Say("What was that?", to: 1));
        var latest = Enumerable.Range(8, ChatTable.MessagesPerRoom - 2).Select(count => $"{count}");
        Assert.Equal(["Hello", .. latest, "What was that?"], await Read(sender));
    }

    [Fact]
    public async Task The_rooms_arrive_over_a_slow_line_however_much_strangers_write()
    {
        const int BytesPerSecond = 500_000 / 8, Patience = 11;
        await using var server = await TestServer.Start(Chat);
        var reader = (await server.JoinMany(ChatState.MaxPartners + 1))[0];
        await server.FoundGuild(1, 2);
        await server.Inside(game =>
        {
            var player = game.Get<Players>()[1];
            var rooms = game.Get<ChatRooms>();
            for (var stranger = 2; stranger <= ChatState.MaxPartners + 1; stranger++)
                rooms.Open(player, stranger);
            foreach (var room in rooms.GuildRoomsOf(player).Concat(rooms.PrivateRoomsOf(player)))
                for (var count = 0; count < ChatTable.MessagesPerRoom; count++)
                    game.Get<ChatTable>().Add(room, room.Partner ?? 2, count, new('海', ChatRules.MaxMessageLength));
        });

        var answer = await reader.Ask(new ChatInfoRequest());
        Assert.Equal(ChatState.MaxPartners + 2, answer.ChatRoom.Count(room => room.Messages.Count > 0));
        Assert.InRange(answer.CalculateSize(), 0, BytesPerSecond * Patience);
    }

    [Fact]
    public async Task A_long_talk_with_a_friend_stays_whole_beside_many_short_ones()
    {
        await using var server = await TestServer.Start(Chat);
        var people = await server.JoinMany(ChatState.MaxPartners + 1);
        foreach (var person in people.Skip(1))
            await person.Succeed(Say("Hello", to: 1));
        await server.Inside(game =>
        {
            for (var count = 1; count < ChatTable.MessagesPerRoom; count++)
                game.Get<ChatTable>().Add(
                    ChatRoom.Between(game.Get<Players>()[1], 2), 2, count, new('海', ChatRules.MaxMessageLength));
        });

        Assert.Equal(ChatTable.MessagesPerRoom, (await people[0].Rooms())[0].Messages.Count);
    }

    [Fact]
    public async Task Who_writes_too_much_learns_when_the_block_ends()
    {
        await using var server = await TestServer.Start(Chat);
        var sender = (await server.JoinMany(2))[0];
        var end = server.Now + ChatFeature.BurstTime / 1000;
        for (var count = 1; count <= ChatFeature.BurstLimit; count++)
        {
            var answer = await sender.Ask(Say($"{count}", to: 2));
            Assert.Equal(count == ChatFeature.BurstLimit ? end : 0, answer.BlockedUntil);
        }
        var refusal = await sender.Try(Say("More", to: 2));
        Assert.Equal(end, Wire.Read<SendChatMessageResponse>(refusal.Data).BlockedUntil);
        Assert.Equal(end, (await sender.Ask(new ChatInfoRequest())).BlockedUntil);

        server.Time.Advance(TimeSpan.FromMilliseconds(ChatFeature.BurstTime));
        Assert.Equal(0, (await sender.Ask(new ChatInfoRequest())).BlockedUntil);
        await sender.Succeed(Say("More", to: 2));
    }

    static async Task<IEnumerable<string>> Read(TestClient reader) =>
        (await reader.Rooms()).SelectMany(room => room.Messages).Select(message => message.Message);
}
