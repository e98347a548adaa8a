/*
 * Plays guild membership between two games, Ann's and Bob's, that share one server: joining,
 * applying, inviting, chatting, helping with orders and parting. One player acts, and the test
 * runs the other's game until the news has arrived there, since nothing reaches it while it stands
 * still. Play drives a flow through the dialogs it is expected to open, and Ask speaks to the
 * server past the game's own services. The helpers at the end build on each other: Ann asks for
 * help with a crate, Bob gets the goods and visits her, and then he fills it.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Guilds.Ui.Members;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles.OrderBoardItemVisualStateType;

namespace Kestrel.Tidewood.Game.Tests.Guilds;

/// <summary>Two real games on one server.</summary>
public sealed class MembershipTests : IDisposable
{
    static readonly int Ship = OrderboardSlotType.Ship.Value;

    /// <summary>
    /// Bob's game is made in the constructor, because a field initializer cannot use another field
    /// of the same object.
    /// </summary>
    readonly TestIsland ann = new(sample: 12), bob;

    public MembershipTests()
    {
        bob = new(guestOf: ann);
        bob.WaitForGuilds();
    }

    IGuildService Anns => ann.Get<IGuildService>();

    IGuildInboxManagement AnnsInbox => ann.Get<IGuildInboxManagement>();

    IGuildInboxManagement BobsInbox => bob.Get<IGuildInboxManagement>();

    IGuildService Bobs => bob.Get<IGuildService>();

    IGuildMemberManagement BobsMembers => bob.Get<IGuildMemberManagement>();

    public void Dispose()
    {
        // The guest goes first, since his game runs on the server of Ann's.
        bob.Dispose();
        ann.Dispose();
    }

    [Fact]
    public void Two_players_found_join_chat_help_and_part()
    {
        // Kept from before the guild, to show at the end that none of its buffs outlives the
        // membership.
        var buffsAlone = bob.Get<IBuffService>().Active.Current;
        var guild = ann.FoundGuild();
        var league = new LeagueParam { BalancingId = TournamentType.Guild.Value, Level = 4 };
        ann.Ask(new SetGuildLeagueCheatRequest { League = league });
        Assert.True(Play(bob, () => Bobs.JoinGuildAsync(guild, 0, 1, 20), typeof(WelcomeToGuildDialog)));
        Assert.True(HasGuildIsland(bob));
        // The league was set before Bob joined, so he has to learn it from joining and not from a
        // later notice.
        Assert.Equal(4, Bobs.CurrentGuildLeague);
        ann.Player.Until(() => Anns.CurrentGuild!.MemberCount == 2);
        ann.Run(Anns.GetGuildInfoAsync);

        List<string> read = [];
        // The listener is added before Bob writes, otherwise the message could come and go
        // unheard.
        ann.Events.AddListener<ChatMessageReceivedEvent>(sent => read.Add(sent.NewMessage.Message));
        bob.Run(() => bob.Get<IChatService>().SendChatMessageAsync(ChatRoomType.Guild, "Ahoy!", 0));
        ann.Player.Until(() => read.Contains("Ahoy!"));

        var probation = bob.Get<GuildConditions>().PlayerInProbationCondition();
        List<bool> told = [];
        using var watch = probation.Watch(told.Add);
        bob.Ask(new SetGuildProbationRemainingTimeCheatRequest { RemainingSeconds = 2 });
        bob.Run(Bobs.GetGuildInfoAsync);
        // No refresh follows the one above, so the end of the probation after 2 seconds has to be
        // noticed by Bob's own game.
        bob.Player.Until(() => told.Count > 1);
        // One true and one false: the refresh in between must not report the unchanged true a
        // second time.
        Assert.Equal([true, false], told);
        HelpWithACrate();

        Assert.True(ann.Finish(ann.Start(() => Anns.KickMemberAsync(IdOf(bob)))));
        bob.Player.Until(() => !Bobs.IsPlayerInGuild);
        ann.Player.RunFor(1);
        Assert.Equal(1, Anns.CurrentGuild!.MemberCount);
        Assert.Single(ann.Get<IGuildMemberManagement>().GetCurrentGuildMembers());
        Assert.Empty(BobsMembers.GetCurrentGuildMembers());
        Assert.False(HasGuildIsland(bob));
        // The guild's inventory goes with the guild, so even the member slots count as 0.
        Assert.Equal(0, bob.Get<IGuildInventoryService>().GetAmount(TestIsland.Design.Guild.GuildMemberSlots));
        Assert.Equal(buffsAlone, bob.Get<IBuffService>().Active.Current);
    }

    [Fact]
    public void A_helper_sees_the_goods_gone_during_the_visit_though_the_answer_was_lost()
    {
        JoinAnnsGuildWithoutProbation();
        var (order, crate) = VisitShipThatLacksACrate();
        var inventory = bob.Get<IPlayerInventoryService>();
        var good = crate.Requirement.ToItemTransaction();
        // What Bob should have left: with 8 in store and a crate that asks for 5, this is 3.
        var left = inventory.GetAmount(good.Item) - good.Amount;

        // The task is kept outside the lambda because LoseAnswer does not hand it back. It is set
        // by the time the call returns.
        Task<bool>? help = null;
        bob.LoseAnswer(() => help = bob.Start(() => FillAsync(order, crate)));
        // The help has to count as given although the answer to it never came.
        Assert.True(bob.Finish(help!));
        // The goods are gone once, not zero times and not twice.
        Assert.Equal(left, inventory.GetAmount(good.Item));
        Assert.Empty(bob.Get<IGuildHelpService>().OrderHelpParams!);
        // Bob is still on the visit, so the right amount cannot come from a reload on the way
        // home.
        Assert.True(bob.Get<IVisitOtherPlayerService>().IsVisitingAnotherPlayer);
    }

    [Fact]
    public void A_call_for_help_ends_for_the_others_when_its_owner_fills_the_crate()
    {
        JoinAnnsGuildWithoutProbation();
        var (order, crate) = AskForHelpWithACrate();
        // Bob must have seen the call first; otherwise the wait for 0 at the end would be met
        // before anything happened.
        bob.Player.Until(() => bob.Get<IGuildHelpService>().NewRequests.Current.Count == 1);

        // Ann gets exactly what the crate asks for, and IgnoreLimits keeps a full store from
        // cutting it short.
        ann.Ask(new AddItemsCheatRequest { Item = { crate.Requirement }, IgnoreLimits = true });
        Assert.True(ann.Finish(ann.Start(() => ann.Get<IOrderBoardService>().FulfillOrderAsync(
            Ship, order, crate.PositionId, OrderPaymentType.DefaultCost, Vector2.Zero))));

        bob.Player.Until(() => bob.Get<IGuildHelpService>().NewRequests.Current.Count == 0);
    }

    [Fact]
    public void A_call_for_help_goes_and_comes_with_its_owner()
    {
        JoinAnnsGuildWithoutProbation();
        var guild = Bobs.CurrentGuild!.GuildId;
        // Bob becomes leader so that he may remove Ann, who founded the guild.
        ann.Ask(new AssignPlayerToGuildRoleRequest
        {
            GuildId = guild, PlayerIdToAssign = IdOf(bob), Role = GuildRoleType.Leader,
        });
        AskForHelpWithACrate();
        bob.Player.Until(() => Calls() == 1);

        Assert.True(bob.Finish(bob.Start(() => Bobs.KickMemberAsync(IdOf(ann)))));
        bob.Player.Until(() => Calls() == 0, what: "the call to go");

        bob.Ask(new GuildInvitationRequest { InvitedPlayerId = IdOf(ann) });
        // Ann's game has to know that she is out before she can join again.
        ann.Player.Until(() => !Anns.IsPlayerInGuild);
        Assert.True(Play(ann, () => Anns.JoinGuildAsync(guild, 0, 1, 20), typeof(WelcomeToGuildDialog)));
        // Ann does not ask a second time: the open call returns with its owner.
        bob.Player.Until(() => Calls() == 1, what: "the call to come back");

        int Calls() => bob.Get<IGuildHelpService>().NewRequests.Current.Count;
    }

    [Fact]
    public void Escape_closes_the_way_to_a_member_before_the_guild()
    {
        JoinAnnsGuildWithoutProbation();
        // The help parameters are null until they have been loaded, and Bob's game should have
        // them before Ann's call comes in.
        bob.Player.Until(() => bob.Get<IGuildHelpService>().OrderHelpParams is not null);
        AskForHelpWithACrate();
        var notice = bob.Player.Wait<AInGameNotificationDisplay>();
        bob.Player.Until(() => notice.Ended.IsCompleted, what: "the end of the notice, which lies over the list");
        var dialog = new GuildDialog();
        // Not awaited, because the dialog stays open until the second Escape.
        bob.Start(() => bob.Get<IUiStackingService>().AskAsync(dialog));
        bob.Player.Click(bob.Player.Wait<GuildMemberCellView>(row => row.Item.HasOpenHelpRequest).Find<Button>()!);
        var panel = bob.Player.Wait<VisitPlayerContextPanel>();

        bob.Player.Press(Key.Escape);
        // The first Escape puts away the panel in front and leaves the dialog running; the second
        // one ends it.
        Assert.Equal((false, false), (panel.Active, dialog.Ended.IsCompleted));
        bob.Player.Press(Key.Escape);
        Assert.True(dialog.Ended.IsCompleted);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_was_refused_has_not_applied_any_more(bool isAway)
    {
        var guild = ann.FoundGuild(policy: GuildJoinPolicyType.Application);
        Assert.True(Play(bob, () => Bobs.ApplyToGuildAsync(guild, "Salty Gulls", 0), Question, Notice));
        Assert.True(BobsInbox.HasApplied("Salty Gulls"));
        // Ann can only answer an application that has reached her game.
        ann.Player.Until(() => AnnsInbox.GetMarkedInboxContentCount() == 1);
        // The line is cut before the refusal, so the news of it cannot reach Bob directly and he
        // has to catch up on it afterwards.
        if (isAway) bob.Wire.Cut();

        Assert.True(Play(ann,
            () => Anns.AnswerApplicationInvitationAsync(IdOf(bob), "Bob", 12, GuildAnswer.GuildDecline), Question));

        bob.Player.Until(() => !BobsInbox.HasApplied("Salty Gulls"));
    }

    [Fact]
    public void An_application_is_answered_by_a_letter_that_leads_from_one_guild_into_the_other()
    {
        var guild = ann.FoundGuild(policy: GuildJoinPolicyType.Application);
        var old = bob.FoundGuild("Old Terns");
        // Taken while Bob has one guild, to show later that the buffs of the second replace those
        // of the first and do not pile up.
        var buffsOfOneGuild = bob.Get<IBuffService>().Active.Current;
        Assert.True(Play(bob, () => Bobs.ApplyToGuildAsync(guild, "Salty Gulls", 0), Question, Notice));
        // The second application shows the same two dialogs but ends in false, as the first is
        // still open.
        Assert.False(Play(bob, () => Bobs.ApplyToGuildAsync(guild, "Salty Gulls", 0), Question, Notice));

        ann.Player.Until(() => AnnsInbox.GetMarkedInboxContentCount() == 1);
        // Seeing the application clears its mark without answering it, so it can still be answered
        // below.
        ann.Run(() => AnnsInbox.MarkInboxContentAsSeen(IdOf(bob)));
        Assert.Equal(0, AnnsInbox.GetMarkedInboxContentCount());
        Assert.True(Play(ann,
            () => Anns.AnswerApplicationInvitationAsync(IdOf(bob), "Bob", 12, GuildAnswer.GuildInvite),
            Question, Notice));

        bob.Player.Until(() => Letters().Count == 1);
        // Taking the invitation back leaves its letter in place, so the new invitation makes two.
        // They are of different types, one from the application and one plain.
        ann.Ask(new GuildApplicationAnswerRequest { PlayerId = IdOf(bob), Answer = GuildAnswer.GuildRevoke });
        ann.Ask(new GuildInvitationRequest { InvitedPlayerId = IdOf(bob) });
        bob.Player.Until(() => Letters().Count == 2);
        List<long> lost = [];
        bob.Events.AddListener<GuildLostEvent>(sent => lost.Add(sent.GuildId));
        Assert.True(Play(bob, () => Bobs.AcceptInvitationAsync(guild, "Salty Gulls", Letters()[0].MessageId),
            Question, Question, typeof(WelcomeToGuildDialog)));
        // Bob leaves Old Terns on the way, and the event names that guild exactly once.
        Assert.Equal([old], lost);
        // One letter was accepted, but the other came from the same guild and has to go as well.
        Assert.Empty(Letters());
        // Bob led his old guild and is a plain member of the new one, so rights from before must
        // not linger.
        Assert.False(BobsMembers.CanPlayerPerformAction(GuildAction.UpdateGuild));
        Assert.Equal(20, bob.Get<IGuildInventoryService>().GetAmount(TestIsland.Design.Guild.GuildMemberSlots));
        bob.Player.Until(() => bob.Get<IBuffService>().Active.Current.Count == buffsOfOneGuild.Count);

        Assert.True(Play(bob, Bobs.LeaveGuildAsync, Question));
        ann.Player.Until(() => Anns.CurrentGuild!.MemberCount == 1);

        IReadOnlyList<InboxMessageTitleParam> Letters() => bob.Get<IInboxService>().GetInboxMessageTitles(title =>
            title.MessageType is InboxMessageType.GuildInvitationFromApplication or InboxMessageType.GuildInvitation);
    }

    [Fact]
    public void Declining_a_guild_clears_all_its_invitations()
    {
        var guild = ann.FoundGuild(policy: GuildJoinPolicyType.Closed);
        ann.Ask(new GuildInvitationRequest { InvitedPlayerId = IdOf(bob) });
        ann.Ask(new GuildApplicationAnswerRequest { PlayerId = IdOf(bob), Answer = GuildAnswer.GuildRevoke });
        // Inviting, revoking and inviting again leaves two letters from one guild, and a single
        // refusal must clear both.
        ann.Ask(new GuildInvitationRequest { InvitedPlayerId = IdOf(bob) });
        bob.Player.Until(() => Letters() == 2);

        Assert.True(Play(bob, () => Bobs.DeclineInvitationAsync(guild, "Salty Gulls"), Question));
        Assert.Equal(0, Letters());

        int Letters() => bob.Get<IInboxService>()
            .GetInboxMessageTitles(title => title.MessageType == InboxMessageType.GuildInvitation).Count;
    }

    [Fact]
    public void An_invitation_that_is_taken_back_during_the_question_has_expired()
    {
        var guild = ann.FoundGuild(policy: GuildJoinPolicyType.Closed);
        ann.Ask(new GuildInvitationRequest { InvitedPlayerId = IdOf(bob) });
        bob.Player.Until(() => Letters().Count == 1);
        // Only started, so that the invitation can be taken back while the question is still on
        // the screen.
        var accepting = bob.Start(() => Bobs.AcceptInvitationAsync(guild, "Salty Gulls", Letters()[0].MessageId));
        var question = bob.Player.Wait<ConfirmDialog>();
        bob.Player.RunFor(.5);

        ann.Ask(new GuildApplicationAnswerRequest { PlayerId = IdOf(bob), Answer = GuildAnswer.GuildRevoke });
        bob.Player.Click(question.FindControl("guildInvitation.accept.yes")!);
        // The flow has to notice the loss after Bob's yes and tell him, instead of trying to join.
        bob.Player.Wait<Label>(label => label.Text.Text == "Invitation expired");
        bob.Player.RunFor(.5);
        bob.Player.Click(bob.Player.Wait<SingleButtonDialog>().FindControl("dialogs.ok")!);

        Assert.False(bob.Finish(accepting));
        // Once the invitation is known to have expired, its letter is removed too.
        Assert.Empty(Letters());

        IReadOnlyList<InboxMessageTitleParam> Letters() => bob.Get<IInboxService>()
            .GetInboxMessageTitles(title => title.MessageType == InboxMessageType.GuildInvitation);
    }

    [Fact]
    public void Who_is_invited_may_join_from_the_guilds_own_page_and_the_letter_goes()
    {
        var guild = ann.FoundGuild(policy: GuildJoinPolicyType.Closed);
        ann.Ask(new GuildInvitationRequest { InvitedPlayerId = IdOf(bob) });
        var letters = bob.Get<IInboxService>();
        bob.Player.Until(() => Invitations() == 1);

        _ = Bobs.OpenGuildProfileAsync(guild);
        // The control is looked up anew at each try, since FindControl gives null until the page
        // shows its join button. The guild is closed, so the invitation is what lets Bob in.
        bob.Player.Click(bob.Player.Wait<Button>(button => button == bob.Player.Ui.FindControl("guildDialog.join")));
        bob.Player.Wait<WelcomeToGuildDialog>();
        bob.Player.RunFor(.5);
        bob.Player.Press(Key.Enter);

        bob.Player.Until(() => Invitations() == 0, what: "the letter to go");

        int Invitations() =>
            letters.GetInboxMessageTitles(title => title.MessageType == InboxMessageType.GuildInvitation).Count;
    }

    [Fact]
    public void What_a_game_state_tells_of_the_guild_is_never_saved_back()
    {
        ann.FoundGuild();
        ann.Run(() => Anns.UpdateGuildAsync(new() { Language = "de", Description = "Early birds" }));
        ann.Run(ann.Get<IPlayerGameState>().RefreshAsync);
        // A game state brings the guild without its description, although "Early birds" is saved
        // on the server. The guild in memory is now partial.
        Assert.Equal("", Anns.CurrentGuild!.Description);

        // Settings copied from the partial guild carry the empty description, and saving them
        // would wipe out the real one.
        var copied = GuildSettings.Of(Anns.CurrentGuild) with { Language = "en", InternalNotice = "Hello" };
        Assert.Throws<NetworkException>(() => ann.Run(() => Anns.UpdateGuildAsync(copied)));
        // The refused update leaves the complete guild behind, with its description back, so a new
        // copy would be sound.
        Assert.Equal(("Early birds", false), (Anns.CurrentGuild.Description, Anns.IsCurrentGuildPartial));
    }

    [Fact]
    public void An_invitation_right_after_the_start_warns_of_a_level_that_is_too_low()
    {
        ann.FoundGuild();
        // Bob is invited as level 12, one below the minimum.
        ann.Run(() => Anns.UpdateGuildAsync(new() { Language = "en", MinJoinLevel = 13 }));
        // The refresh leaves the guild partial, as it is right after a start, and the warning has
        // to come all the same.
        ann.Run(ann.Get<IPlayerGameState>().RefreshAsync);

        // There is one question more here than for an ordinary invitation, namely the warning
        // about the level.
        Assert.True(Play(ann, () => Anns.InvitePlayerAsync(IdOf(bob), 12, "Bob"), Question, Question, Notice));
    }

    [Fact]
    public void Whoever_was_muted_reads_that_the_player_takes_no_invitations()
    {
        ann.FoundGuild();
        bob.Run(() => bob.Get<IChatService>().ChangePlayerMuteStatusAsync(IdOf(ann), shouldMute: true));

        Assert.False(Play(ann, () => Anns.InvitePlayerAsync(IdOf(bob), 12, "Bob"), Question));
        // The reason appears as floating text and not as a dialog, so Play is given just the one
        // question.
        Assert.Equal("This player takes no invitations.", ann.Player.Wait<FloatingText>().Text.Text);
    }

    static Type Question => typeof(ConfirmDialog);

    /// <summary>
    /// Play accepts derived types, so this stands for every dialog that answers with a bool.
    /// </summary>
    static Type Notice => typeof(View<bool>);

    static long IdOf(TestIsland island) => island.Get<IPlayerService>().PlayerId.Current;

    /// <summary>
    /// The island of the guild is owned exactly as long as the player is a member, which makes it a
    /// sign of membership apart from the guild service.
    /// </summary>
    static bool HasGuildIsland(TestIsland island) =>
        island.Get<IBuildingGroundService>()[TestIsland.Design.BuildingGrounds["beaconRock"].Id].Current.IsOwned;

    /// <summary>Runs a flow, and presses the last button of each dialog that it opens.</summary>
    static bool Play(TestIsland island, Func<Task<bool>> flow, params Type[] dialogs)
    {
        var running = island.Start(flow);
        // Views that are open at this point count as answered, so the loop does not click them.
        List<View> answered = [.. island.Get<IUiStackingService>().Views];
        foreach (var kind in dialogs)
        {
            // The same kind may be expected twice in a row, as with two questions. The list of
            // answered views keeps the first from being taken for the second while it closes, and
            // the view must be in front to receive the click.
            var dialog = island.Player.Wait<View>(view => kind.IsInstanceOfType(view) && !answered.Contains(view)
                && island.Get<IUiStackingService>().Front == view);
            island.Player.RunFor(.5);
            // Buttons without a label are passed over. The last one with a label is the one that
            // agrees or goes on.
            island.Player.Click(dialog.All<Button>().Last(button => button.Label is not null));
            answered.Add(dialog);
        }
        // Gives the flow's own result. A dialog that was not listed gets no click, so the flow
        // would wait on it here.
        return island.Finish(running);
    }

    void JoinAnnsGuildWithoutProbation()
    {
        var guild = ann.FoundGuild();
        Assert.True(Play(bob, () => Bobs.JoinGuildAsync(guild, 0, 1, 20), typeof(WelcomeToGuildDialog)));
        // Without RemainingSeconds the time is 0, which ends the probation. The refresh then tells
        // Bob's game, and he may help with orders.
        bob.Ask(new SetGuildProbationRemainingTimeCheatRequest());
        bob.Run(Bobs.GetGuildInfoAsync);
    }

    void HelpWithACrate()
    {
        var (order, crate) = VisitShipThatLacksACrate();
        Assert.True(bob.Get<IGuildHelpService>().DoesOtherPlayerHaveFulfillableHelpRequests(IdOf(ann), -1));
        // One crate needs help, so the visited island marks exactly one order board.
        Assert.Single(bob.Get<Engine.Entities.World>().With<RequiredResource>().With<OtherPlayerOwnedTag>());
        _ = bob.Get<IVisitOtherPlayerService>().OtherPlayerOrderBoardService.OpenVehicleOrderBoardDialogAsync(Ship);
        // The same item is looked at again after the help, so its state has to change in the open
        // dialog and not just in a newly opened one.
        var asking = bob.Player.Wait<OrderBoardItem>(item => item.VisualState == HelpRequested);
        Assert.True(bob.Finish(bob.Start(() => FillAsync(order, crate))));
        Assert.Equal(HelpProvided, asking.VisualState);
        Assert.Empty(bob.Get<IGuildHelpService>().OrderHelpParams!);
        bob.Run(bob.Get<IVisitOtherPlayerService>().ReturnToOwnArchipelagoAsync);
        // Ann did nothing herself: the help waits at her ship until she collects it.
        ann.Player.Until(() => ann.Get<IOrderBoardService>().HasUncollectedHelp(Ship));
    }

    /// <summary>Ann asks for help, and Bob comes with the goods.</summary>
    (int Order, OrderPositionParam Crate) VisitShipThatLacksACrate()
    {
        var (order, crate) = AskForHelpWithACrate();
        // The goods are given before the visit, so Bob arrives with enough to fill the crate.
        bob.Ask(new AddItemsCheatRequest { Item = { crate.Requirement }, IgnoreLimits = true });
        bob.Run(() => bob.Get<IVisitOtherPlayerService>().VisitOtherPlayerAsync(IdOf(ann)));
        return (order, crate);
    }

    (int Order, OrderPositionParam Crate) AskForHelpWithACrate()
    {
        var boards = ann.Get<IOrderBoardService>();
        Assert.True(boards.TryGetOrdersByOrderBoardId(Ship, out var orders));
        // Takes the first crate of the first order. The ids in the result let Bob's side name the
        // same crate later.
        var (order, crate) = (orders[0].OrderId, orders[0].Position[0]);
        Assert.True(ann.Finish(ann.Start(() => boards.RequestHelpAsync(Ship, order, crate.PositionId))));
        return (order, crate);
    }

    /// <summary>
    /// Works during a visit to Ann: the board belongs to the visited player, and her id says whose
    /// order is filled.
    /// </summary>
    Task<bool> FillAsync(int order, OrderPositionParam crate) =>
        bob.Get<IVisitOtherPlayerService>().OtherPlayerOrderBoardService.HelpFulfillOrderAsync(
            Ship, order, crate.PositionId, OrderPaymentType.DefaultCost, IdOf(ann), Vector2.Zero);
}
