using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Guilds.Chat.Entries;
using Kestrel.Tidewood.Game.Guilds.Chat.Rooms;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Tests.Ui;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Guilds;

public sealed class ChatTests
{
    const long Own = 1;
    const int Noon = 1_900_000_000 / 86_400 * 86_400 + 43_200;

    /// <summary>
    /// Messages are written as sender and marks: + unread, * muted, / on the next day, ~ under another name. Rows as
    /// sender and what they show: P the profile, ! the pointer.
    /// </summary>
    [Theory]
    [InlineData("", "day note")]
    [InlineData("2 2 1 3", "day note 2P 2! 1! 3P!")]
    [InlineData("2+ 2+", "unread2 note day 2P 2!")]
    [InlineData("2 2/ 2+", "day note 2P! day 2P! unread1 2P!")]
    [InlineData("2 3* 2 1*", "day note 2P 2! 1!")]
    [InlineData("2 2~ 2~", "day note 2P! 2P 2!")]
    public void Messages_become_rows(string messages, string rows)
    {
        var factory = new ChatEntryDataFactory(Own, new StoppedClock(DateTime.UnixEpoch.AddSeconds(Noon)));
        var room = RoomOf(messages);

        Assert.Equal(rows, Describe(factory.CreateChatEntriesForRoom(room)));
    }

    [Fact]
    public void With_a_slow_clock_todays_messages_are_still_todays()
    {
        var clock = new StoppedClock(DateTime.UnixEpoch.AddSeconds(Noon), slow: TimeSpan.FromMinutes(1));
        var rows = new ChatEntryDataFactory(Own, clock).CreateChatEntriesForRoom(RoomOf("2"));
        var day = (LocalizerParams.Date)rows.OfType<DayTagChatEntryData>().Single().LocalizerParams;
        var formatter = new LocalizeFormatter(new("en-US", new Dictionary<string, string>()), clock, (key, _) => key);

        var time = DateTime.UnixEpoch.AddSeconds(day.Timestamp);
        Assert.Equal("date.today", formatter.FormatDateTime(time, day.Type).Text);
    }

    [Fact]
    public void A_foreign_message_moves_the_unread_marker_and_an_own_one_removes_it()
    {
        var factory = new ChatEntryDataFactory(Own, new StoppedClock(DateTime.UnixEpoch.AddSeconds(Noon)));
        var rows = factory.CreateChatEntriesForRoom(RoomOf("2 2+"));
        var room = RoomOf("2 2+ 3+ 1+");

        factory.AddMessageToRoom(room, room.Messages[2], rows);
        Assert.Equal("day note 2P! unread2 2P! 3P!", Describe(rows));
        factory.AddMessageToRoom(room, room.Messages[3], rows);
        Assert.Equal("day note 2P 2! 3P! 1!", Describe(rows));
    }

    [Fact]
    public void The_player_writes_gets_a_refused_message_back_and_has_read_the_answer_after_closing()
    {
        using var island = new TestIsland(design: TestIsland.Design.StartingAt(9, "en"), neighbours: true);
        var (player, chat) = (island.Player, island.Get<IChatService>());
        player.Click(player.Ui.FindControl("chat.title")!);
        var panel = player.Wait<ChatPanel>();
        player.Click(panel.Find<ChatRoomCellView>()!);
        player.Until(() => panel.Find<TextField>() is { HasFocus: true });
        var field = panel.Find<TextField>()!;

        player.Type(new('a', 310));
        player.Wait<Label>(label => label.Text.Text == "300/300");
        field.Text = "";
        Send("oh shit");
        player.Until(() => field.Text == "oh shit ");
        field.Text = "";
        Send("Hello <b>all</b>");
        player.Wait<Label>(label => label.Text.Text == "Hello <b>all</b>");
        Assert.Equal("", field.Text);
        // Whoever sees the answer has read it, which can be in the very frame that brings it.
        player.Until(() => !Room().Messages[^1].IsFrom(Own), 30);

        panel.CompleteWithDefault();
        player.Until(() => Room().GetUnreadMessageCount(Own) == 0);

        ChatRoomParam Room() => chat.GetAllChatRooms()[0];

        void Send(string text)
        {
            player.Type(text);
            player.Press(Key.Enter);
        }
    }

    [Fact]
    public void Neighbours_answer_in_the_language_that_the_game_speaks()
    {
        using var island = new TestIsland(design: TestIsland.Design.StartingAt(9, "en"), neighbours: true);
        var chat = island.Get<IChatService>();
        island.Run(island.Get<IGuildService>().GetGuildInfoAsync);
        var neighbour = island.Get<IGuildMemberManagement>().GetCurrentGuildMembers()
            .First(member => member.PlayerId != island.Get<IPlayerService>().PlayerId.Current).PlayerId;
        island.Get<ILocalizationService>().TrySetLanguage("de");
        island.Run(() => chat.SendChatMessageAsync(ChatRoomType.P2P, "Hallo", neighbour));

        island.Player.Until(() => Private().Messages.Count == 2, 30);
        var answer = Private().Messages[1].Message;
        Assert.Contains(
            TestIsland.Design.NeighbourLines.Where(lines => lines.Language == "de").SelectMany(lines => lines.Lines),
            line => line.Split("{0}").All(answer.Contains));

        ChatRoomParam Private() => chat.GetAllChatRooms()[^1];
    }

    [Fact]
    public void A_message_that_fails_after_the_panel_has_closed_waits_in_its_own_room()
    {
        using var island = new TestIsland(design: TestIsland.Design.StartingAt(9, "en"), neighbours: true);
        var (player, chat) = (island.Player, island.Get<IChatService>());
        var (guild, partner) = (chat.GetAllChatRooms()[0].ChatRoomId, chat.AddNewChatRoom(2, "Marit", new()));
        var panel = Open(guild);
        player.Type("oh shit");
        island.Run(async () =>
        {
            await panel.Find<TextField>()!.SubmittedAsync!("");
            panel.CloseChatPanel();
        });
        player.Until(() => player.Ui.Find<ChatPanel>() is null);

        panel = Open(partner);
        Assert.Equal("", panel.Find<TextField>()!.Text);
        island.Run(() =>
        {
            panel.CloseSelectedChatRoom();
            return Task.CompletedTask;
        });
        player.Until(() => panel.All<ChatRoomCellView>().Count() == 2);
        player.Click(panel.Find<ChatRoomCellView>()!);
        player.Until(() => panel.Find<TextField>()?.Text == "oh shit ");

        ChatPanel Open(string room)
        {
            island.Run(() =>
            {
                _ = chat.OpenChatPanelAsync(room);
                return Task.CompletedTask;
            });
            return player.Wait<ChatPanel>();
        }
    }

    [Fact]
    public void What_comes_while_the_player_has_scrolled_up_stays_unread()
    {
        using var island = new TestIsland();
        var (player, chat) = (island.Player, island.Get<IChatService>());
        var room = chat.AddNewChatRoom(2, "Marit", new());
        var messages = RoomOf(string.Join(' ', Enumerable.Repeat("2", 41))).Messages;
        foreach (var message in messages.SkipLast(1))
            chat.UpdateChatRoomWithNewMessage(room, ChatRoomType.P2P, message);
        chat.GetAllChatRooms()[0].LastReadMillis = messages[^2].CreationTimeMillis;
        island.Run(() =>
        {
            _ = chat.OpenChatPanelAsync(room);
            return Task.CompletedTask;
        });
        var panel = player.Wait<ChatPanel>();
        player.RunFor(1);
        panel.Find<ChatEntryScrollerController>()!.Find<ScrollView>()!.ScrollShare = 0;
        player.RunFor(1);

        chat.UpdateChatRoomWithNewMessage(room, ChatRoomType.P2P, messages[^1]);
        player.RunFor(1);
        panel.CloseChatPanel();
        player.RunFor(1);

        Assert.Equal(1, chat.GetAllChatRooms()[0].GetUnreadMessageCount(Own));
    }

    [Fact]
    public void A_push_of_another_guild_makes_no_room()
    {
        using var island = new TestIsland();
        var chat = (ChatService)island.Get<IChatService>();

        chat.ApplyPush(new() { ChatRoomId = "guild:7", Message = RoomOf("2+").Messages[0] });
        Assert.Empty(chat.GetAllChatRooms());
    }

    [Fact]
    public void A_message_in_an_unknown_room_of_the_own_guild_bears_its_name_and_brings_the_rooms()
    {
        using var island = new TestIsland(design: TestIsland.Design.StartingAt(9, "en"), neighbours: true);
        var chat = (ChatService)island.Get<IChatService>();
        var listed = chat.GetAllChatRooms();

        island.Run(() =>
        {
            chat.UpdateChatInfo(new());
            chat.ApplyPush(new() { ChatRoomId = listed[0].ChatRoomId, Message = RoomOf("2+").Messages[0] });
            Assert.Equal(listed[0].GuildInfo, Assert.Single(chat.GetAllChatRooms()).GuildInfo);
            return Task.CompletedTask;
        });
        island.Player.Until(() => chat.GetAllChatRooms().Count == listed.Count);
    }

    [Fact]
    public void A_world_that_has_gone_back_to_a_copy_numbers_its_messages_anew()
    {
        using var island = new TestIsland();
        var chat = island.Get<IChatService>();
        var messages = RoomOf("2+ 2+").Messages;
        foreach (var message in messages) chat.UpdateChatRoomWithNewMessage("1:2", ChatRoomType.P2P, message);
        var copied = RoomOf("2+");
        (copied.ChatRoomId, copied.RoomType) = ("1:2", ChatRoomType.P2P);

        chat.UpdateChatInfo(new() { ChatRoom = { copied } });
        Assert.Single(Assert.Single(chat.GetAllChatRooms()).Messages);
        Assert.True(chat.UpdateChatRoomWithNewMessage("1:2", ChatRoomType.P2P, messages[1]));
    }

    [Fact]
    public void A_message_counts_once_and_a_muted_one_not_at_all()
    {
        using var island = new TestIsland();
        var chat = island.Get<IChatService>();
        var messages = RoomOf("2+ 2+*").Messages;

        Assert.Equal(
            [true, false, false],
            new[] { 0, 0, 1 }.Select(i => chat.UpdateChatRoomWithNewMessage("1:2", ChatRoomType.P2P, messages[i])));
        Assert.Single(Assert.Single(chat.GetAllChatRooms()).Messages);
    }

    [Fact]
    public void Whoever_writes_or_is_written_to_under_a_new_name_is_called_by_it()
    {
        using var island = new TestIsland();
        var chat = island.Get<IChatService>();
        var room = chat.AddNewChatRoom(2, "Islander 2", new());
        var message = RoomOf("2+").Messages[0];
        message.PlayerInfo.PlayerName = "Nina";

        chat.UpdateChatRoomWithNewMessage(room, ChatRoomType.P2P, message);

        Assert.Equal("Nina", Assert.Single(chat.GetAllChatRooms()).PlayerInfo.PlayerName);
        chat.AddNewChatRoom(2, "Marit", new());
        Assert.Equal("Marit", Assert.Single(chat.GetAllChatRooms()).PlayerInfo.PlayerName);
    }

    static ChatRoomParam RoomOf(string messages)
    {
        var (room, time) = (new ChatRoomParam(), Noon * 1000L);
        foreach (var message in messages.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            time += message.Contains('/') ? 86_400_000 : 1;
            if (!message.Contains('+')) room.LastReadMillis = time;
            room.Messages.Add(new ChatMessageParam
            {
                MessageId = $"{time}", CreationTimeMillis = time, IsMuted = message.Contains('*'),
                PlayerInfo = new() { PlayerId = message[0] - '0', PlayerName = message.Contains('~') ? "Nina" : "" },
            });
        }
        return room;
    }

    static string Describe(List<AChatEntryData> rows) => string.Join(' ', rows.Select(row => row switch
    {
        ChatMessageEntryData message => message.ChatMessageParam.PlayerInfo.PlayerId
            + (message.ShowProfileInformation ? "P" : "") + (message.ShowSpeechBubblePointer ? "!" : ""),
        UnreadMarkerEntryData marker => $"unread{marker.Count}",
        DayTagChatEntryData => "day",
        _ => "note",
    }));
}
