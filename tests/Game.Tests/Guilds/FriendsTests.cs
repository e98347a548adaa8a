using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Guilds.Chat.Entries;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Guilds.Ui.Members;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Guilds;

/// <summary>Two players in one guild, each with a game of their own: what one does, the other sees.</summary>
public sealed class FriendsTests : IDisposable
{
    readonly TestIsland island = new(sample: 9);
    readonly TestIsland friend;
    readonly long guild;

    public FriendsTests()
    {
        friend = new(guestOf: island);
        friend.WaitForGuilds();
        guild = island.FoundGuild();
        island.Ask(new GuildInvitationRequest { InvitedPlayerId = FriendId });
        friend.Run(() => friend.Get<IGuildManagement>().GetPublicGuildInfoAsync(guild));
        friend.Ask(new JoinGuildRequest { GuildId = guild });
        island.Player.Until(() => island.Get<IGuildService>().CurrentGuild!.MemberCount == 2);
    }

    long PlayerId => island.Get<IPlayerService>().PlayerId.Current;

    long FriendId => friend.Get<IPlayerService>().PlayerId.Current;

    public void Dispose()
    {
        friend.Dispose();
        island.Dispose();
    }

    [Fact]
    public void A_call_for_help_is_heard_at_once_and_counts_until_the_members_were_seen()
    {
        var badge = island.Player.Wait<GuildHudButton>().Find<CountBadge>(inactiveToo: true)!;
        Assert.Equal(0, badge.Count);

        AskForHelp();

        var toast = island.Player.Wait<ChatInGameNotificationDisplay>();
        Assert.Equal(1, badge.Count);
        island.Player.RunFor(1);
        island.Player.Click(toast.Find<Panel>()!);
        island.Player.Wait<GuildMemberCellView>(row => row.Item is { HasOpenHelpRequest: true });
        Assert.Equal(0, badge.Count);
    }

    [Fact]
    public void A_call_for_help_that_has_come_meanwhile_only_counts()
    {
        island.Wire.IsOpen = false;
        _ = island.Get<IGuildHelpService>().RequestOrderHelpInfoAsync(); // Asked again after the login.
        island.Wire.Cut();
        island.Player.Until(() => !island.Get<INetworkService>().IsConnected.Current);
        AskForHelp();
        island.Wire.IsOpen = true;
        island.Connect();

        island.Player.Until(() => island.Get<IGuildHelpService>().NewRequests.Current.Count == 1);
        island.Player.RunFor(3);
        Assert.Null(island.Player.Find<ChatInGameNotificationDisplay>());
    }

    [Fact]
    public void A_call_for_help_counts_while_a_profile_hides_the_members()
    {
        island.Start(() => island.Get<IUiStackingService>().AskAsync(new GuildDialog()));
        island.Player.Click(island.Player.Wait<GuildMemberCellView>());
        island.Player.Wait<PlayerProfileDialog>();
        island.Player.RunFor(.5);

        AskForHelp();
        island.Player.RunFor(5);
        Assert.Single(island.Get<IGuildHelpService>().NewRequests.Current);

        island.Player.Press(Key.Escape);
        island.Player.Until(() => island.Get<IGuildHelpService>().NewRequests.Current.Count == 0);
    }

    [Fact]
    public void Each_of_many_calls_for_help_says_who_calls()
    {
        var toasts = island.Get<IInGameNotificationService>();
        toasts.PauseNotifications(this);
        AskForHelp();
        island.Player.Until(() => island.Get<IGuildHelpService>().NewRequests.Current.Count == 1);
        string[] names = ["Marlin", "Pearl", "Finn"];
        foreach (var name in names) toasts.ShowHelpRequestNotification(new() { PlayerId = FriendId, Name = name });

        toasts.ResumeNotifications(this);
        foreach (var name in names) island.Player.Wait<Label>(label => label.Text.Text == name);
    }

    [Fact]
    public void A_visitor_sees_what_the_host_does_meanwhile()
    {
        var visit = island.Get<IVisitOtherPlayerService>();
        island.Finish(visit.VisitOtherPlayerAsync(FriendId));
        Assert.Null(WantedCrate());

        AskForHelp();

        island.Player.Until(() => WantedCrate() is not null, what: "the crate");
        friend.Ask(new ChangePlayerNameRequest { PlayerName = "Marlin" });
        island.Player.Until(() => visit.OtherPlayerName == "Marlin", 12, what: "the host's new name");

        OrderPositionParam? WantedCrate() => visit.Visited!.OrderBoard.SelectMany(board => board.Order)
            .SelectMany(order => order.Position)
            .FirstOrDefault(crate => crate.State == OrderPositionStateType.PositionHelpRequested);
    }

    [Fact]
    public void What_somebody_has_written_goes_while_they_are_muted_and_comes_back_with_the_rest()
    {
        var chat = island.Get<IChatService>();
        friend.Ask(new SendChatMessageRequest { Message = "Hello" });
        island.Player.Until(() => Readable() == 1);
        island.Run(() => chat.ChangePlayerMuteStatusAsync(FriendId, shouldMute: true));
        friend.Ask(new SendChatMessageRequest { Message = "Anybody there?" });
        island.Player.RunFor(1);
        Assert.Equal(0, Readable());

        island.Run(() => chat.ChangePlayerMuteStatusAsync(FriendId, shouldMute: false));
        Assert.Equal(2, Readable());

        int Readable() => chat.GetAllChatRooms()[0].Messages.Count(message => !message.IsMuted);
    }

    [Fact]
    public void What_is_said_while_the_rooms_are_listed_stays()
    {
        var chat = (ChatService)island.Get<IChatService>();
        island.Wire.IsSilent = true;
        island.Player.WaitsForOutsideWork = false;
        island.Start(() => chat.LoadRoomsAsync().ContinueWith(_ => true));
        island.Player.Until(island.Wire.HoldsAnswer, what: "the list");
        friend.Ask(new SendChatMessageRequest { Message = "Anybody there?" });
        friend.Ask(new SendChatMessageRequest
        {
            RoomType = ChatRoomType.P2P, ReceiverPlayerId = PlayerId, Message = "Only you?",
        });

        island.Wire.IsSilent = false;
        island.Player.Until(() => chat.GetAllChatRooms().Count(room => room.Messages.Count == 1) == 2);
    }

    [Fact]
    public void What_comes_into_sight_is_read_even_after_something_unread()
    {
        var chat = island.Get<IChatService>();
        friend.Ask(new SendChatMessageRequest { Message = "Anybody there?" });
        island.Player.Until(() => chat.GetAllChatRooms()[0].Messages.Count == 1);
        _ = island.Start(async () =>
        {
            await chat.OpenChatPanelAsync(chat.GetAllChatRooms()[0].ChatRoomId);
            return true;
        });
        island.Player.Wait<ChatUnreadMarkerEntryCellView>();

        friend.Ask(new SendChatMessageRequest { Message = "Ah, there you are" });
        island.Player.Until(() => island.Player.Ui.Find<ChatUnreadMarkerEntryCellView>() is null, what: "no marker");
    }

    [Fact]
    public void What_was_seen_is_read_wherever_the_player_scrolls_afterwards()
    {
        var chat = island.Get<IChatService>();
        Write(times: 8);
        island.Player.RunFor(11); // Nobody may write faster.
        Write(times: 7);
        _ = island.Start(async () =>
        {
            await chat.OpenChatPanelAsync(chat.GetAllChatRooms()[0].ChatRoomId);
            return true;
        });
        var panel = island.Player.Wait<ChatPanel>();
        island.Player.RunFor(1);
        ScrollTo(0);
        Write(times: 1);
        ScrollTo(1);
        ScrollTo(0);
        panel.CloseChatPanel();
        island.Player.Until(() => Room().GetUnreadMessageCount(PlayerId) == 0);

        ChatRoomParam Room() => chat.GetAllChatRooms()[0];

        void Write(int times)
        {
            var before = Room().Messages.Count;
            for (var i = 0; i < times; i++) friend.Ask(new SendChatMessageRequest { Message = new('o', 300) });
            island.Player.Until(() => Room().Messages.Count == before + times);
        }

        void ScrollTo(float share)
        {
            panel.Find<ChatEntryScrollerController>()!.Find<ScrollView>()!.ScrollShare = share;
            island.Player.RunFor(1);
        }
    }

    [Fact]
    public void The_open_list_of_members_follows_who_comes_and_goes()
    {
        _ = island.Start(() => island.Get<IUiStackingService>().AskAsync(new GuildDialog()));
        island.Player.Wait<GuildMemberCellView>(row => row.Item.PlayerId == FriendId && row.Item.IsOnline);

        friend.Wire.Cut();
        island.Ask(new SetLastLoginTimeCheatRequest { PlayerId = FriendId, LastLoginTime = 1 });
        island.Player.Wait<GuildMemberCellView>(row => row.Item.PlayerId == FriendId && !row.Item.IsOnline);
    }

    [Fact]
    public void News_of_another_conversation_come_up_beside_the_one_that_is_read()
    {
        var chat = island.Get<IChatService>();
        _ = island.Start(async () =>
        {
            await chat.OpenChatPanelAsync(chat.GetAllChatRooms()[0].ChatRoomId);
            return true;
        });
        var panel = island.Player.Wait<ChatPanel>().Find<Panel>()!;
        friend.Ask(new SendChatMessageRequest
        {
            RoomType = ChatRoomType.P2P, ReceiverPlayerId = PlayerId,
            Message = "Only for you",
        });

        var toast = island.Player.Wait<ChatInGameNotificationDisplay>().Find<Panel>()!;
        island.Player.RunFor(1);
        Assert.False(toast.WindowBounds.Overlaps(panel.WindowBounds));
    }

    [Fact]
    public void A_conversation_that_was_closed_comes_back_whole_whoever_goes_on()
    {
        var chat = island.Get<IChatService>();
        Write("Hello");
        island.Player.Until(() => CountMessages() == 1);
        island.Run(() => chat.ClosePlayerToPlayerChatRoomAsync(FriendId));
        Write("Anybody there?");
        island.Player.Until(() => CountMessages() == 2, what: "the first message");

        island.Run(() => chat.ClosePlayerToPlayerChatRoomAsync(FriendId));
        _ = island.Start(async () =>
        {
            await chat.OpenChatPanelAsync(chat.AddNewChatRoom(FriendId, "Marlin", new()));
            return true;
        });
        island.Player.Wait<ChatPanel>();
        island.Run(() => chat.SendChatMessageAsync(ChatRoomType.P2P, "Here I am", FriendId));
        island.Player.Wait<Label>(label => label.Text.Text == "Hello");

        int? CountMessages() => chat.GetAllChatRooms().Find(room => room.IsPrivate)?.Messages.Count;

        void Write(string text) => friend.Ask(new SendChatMessageRequest
        {
            RoomType = ChatRoomType.P2P, ReceiverPlayerId = PlayerId, Message = text,
        });
    }

    [Fact]
    public void Who_is_sent_away_reads_so_and_hears_no_more_of_the_guild()
    {
        island.Ask(new AssignPlayerToGuildRoleRequest
        {
            GuildId = guild, PlayerIdToAssign = FriendId, Role = GuildRoleType.Outsider,
        });

        friend.Player.Wait<Label>(label => label.Text.Text == "You are no longer a member of Salty Gulls");
        Assert.Empty(friend.Get<IChatService>().GetAllChatRooms());
    }

    void AskForHelp() => friend.Ask(new FulfillOrderRequest
    {
        BalancingId = OrderboardSlotType.Ship.Value, OrderId = 1, PositionId = 1,
        PaymentTypeId = (int)OrderPaymentType.Help,
    });
}
