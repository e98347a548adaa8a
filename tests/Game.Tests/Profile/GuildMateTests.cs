/*
 * Plays a guild leader and a guild mate against each other, each on an island of their own, to
 * check what one may do to the other and for the other. The constructor founds the guild and lets
 * the mate join; each test then acts on one island and looks at the other. An island moves on only
 * while its own player is run, so tests that need both must give each its turn. Visits, help
 * requests and chat go through the services, while the clicks go through the real dialogs.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Guilds.Ui.Members;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Profile.Leaderboards;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;
using Kestrel.Tidewood.Game.Tests.Guilds;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Profile;

/// <summary>Two real players of one guild.</summary>
public sealed class GuildMateTests : IDisposable
{
    readonly TestIsland leader = new(sample: 9);
    readonly TestIsland mate;
    readonly long guildId;

    /// <summary>
    /// xUnit makes a new instance for each test case, so each one starts with a fresh guild of two.
    /// The order matters: the guild must exist before the mate can join by its id, and the mate's
    /// state is refreshed after joining so that its own game knows of the membership.
    /// </summary>
    public GuildMateTests()
    {
        guildId = leader.FoundGuild();
        mate = new(guestOf: leader);
        mate.WaitForGuilds();
        mate.Ask(new JoinGuildRequest { GuildId = guildId });
        mate.Finish(mate.Get<IPlayerGameState>().RefreshAsync());
    }

    /// <summary>
    /// The mate was made as a guest of the leader, so it goes first.
    /// </summary>
    public void Dispose()
    {
        mate.Dispose();
        leader.Dispose();
    }

    [Fact]
    public void Only_the_leader_may_remove_the_other_and_the_guild_is_ranked()
    {
        // Read as (may kick, may change rank), first for the leader looking at the mate, then the
        // other way round.
        Assert.Equal((true, true), Actions(leader, mate));
        Assert.Equal((false, false), Actions(mate, leader));

        var dialog = new LeaderboardDialog(LeaderboardDialogTabType.GuildLeaderboard);
        mate.Loop.Post(() => mate.Get<IUiStackingService>().Open(dialog));
        var row = mate.Player.Wait<LeaderboardEntryCellView>().Data!;
        // It is the mate who looks here: the guild counts as the own entry for a plain member too.
        Assert.Equal((guildId, "Salty Gulls", true), (row.Id, row.Name, row.IsOwnEntry));

        static (bool Kick, bool ChangeRank) Actions(TestIsland viewer, TestIsland viewed)
        {
            var opener = new ProfileDialogOpener(viewer.Player.Ui.Stage);
            viewer.Loop.Post(() => _ = opener.ShowProfileAsync(IdOf(viewed)));
            var block = viewer.Player.Wait<OtherPlayerProfileInformation>();
            // Both are in a guild already, so neither is offered an invitation.
            Assert.Null(block.Find<InvitePlayerToGuildButton>());
            return (block.Find<KickPlayerButton>() is not null, block.FindControl("profile.changeRank") is not null);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_visitor_fills_the_crate_that_wants_help_and_their_own_ship_stays_as_it_was(bool losesConnection)
    {
        // Both players have a board with this id. That is why the leader's own one is read before
        // the visit and after the help: filling the mate's crate must not be booked on the
        // leader's ship.
        var ship = OrderboardSlotType.Ship.Value;
        Assert.True(mate.Get<IOrderBoardService>().TryGetOrdersByOrderBoardId(ship, out var orders));
        var (order, crate) = (orders[0], orders[0].Position[0]);
        mate.Finish(mate.Get<IOrderBoardService>().RequestHelpAsync(ship, order.OrderId, crate.PositionId));

        leader.Player.RunFor(.1); // Its turn on the thread.
        // Hands the leader just what the crate wants, so that a lack of goods can't stop the fill.
        leader.Ask(new AddItemsCheatRequest { Item = { crate.Requirement }, IgnoreLimits = true });
        leader.Finish(leader.Get<IGuildService>().GetGuildInfoAsync());
        leader.Get<IOrderBoardService>().TryGetOrderBoardParam(ship, out var ownBefore);
        leader.Finish(leader.Get<IVisitOtherPlayerService>().VisitOtherPlayerAsync(IdOf(mate)));
        leader.Player.Click(leader.Player.Wait<VisitHud>().FindControl("orders.ship")!);
        var item = leader.Player.Wait<OrderBoardItem>(
            each => each.VisualState == OrderBoardItemVisualStateType.HelpRequested);
        leader.Player.RunFor(1);
        // Help was asked for one crate, so that one alone may be picked; the others on the ship
        // stay closed to the visitor.
        Assert.All(item.FindAbove<ShipOrderBoardDialog>()!.All<OrderBoardItem>(),
            each => Assert.Equal(each == item, each.IsAvailable));
        leader.Player.Click(item);
        var panel = leader.Player.Wait<OrderBoardContextPanel>();
        leader.Player.RunFor(.5);
        var fill = panel.FindControl("orders.crate.fill")!;
        // In the second case the click is sent but its answer is lost. The help must still reach
        // the mate, and the crate must still end as HelpProvided on the leader's screen.
        if (losesConnection) leader.LoseAnswer(() => leader.Player.Click(fill));
        else leader.Player.Click(fill);

        // The condition itself runs the leader a little on each check. Otherwise only the mate's
        // time would pass, and the leader's click could not be carried through.
        mate.Player.Until(() =>
        {
            leader.Player.RunFor(.1);
            return mate.Get<IOrderBoardService>().HasUncollectedHelp(ship);
        }, limit: 2, what: "the help");
        leader.Player.RunFor(1);
        Assert.Equal(OrderBoardItemVisualStateType.HelpProvided, item.VisualState);
        leader.Get<IOrderBoardService>().TryGetOrderBoardParam(ship, out var ownAfter);
        Assert.Equal(ownBefore, ownAfter);
    }

    [Fact]
    public void Signs_and_ticks_call_a_visitor_only_where_they_can_help()
    {
        using var stranger = new TestIsland(guestOf: leader);
        stranger.FoundGuild("Old Terns");
        AskForHelp(mate);
        AskForHelp(stranger);
        // Built once, while the leader is at home, and read after each visit, so it has to find
        // the crates of whichever island is being shown.
        var crates = leader.Get<Engine.Entities.World>()
            .With<OrderBoardPositionVisualizerTag>().With<OtherPlayerOwnedTag>().With<SpawnedView>();

        // The stranger asks for help as well but belongs to another guild, so nothing calls there.
        // The second visit, after the mate's, shows that no sign or tick is left over from the
        // island before.
        Assert.Equal([], CallsAt(stranger));
        Assert.Equal(["hand", "tick"], CallsAt(mate));
        Assert.Equal([], CallsAt(stranger));
        // The leader is at the stranger's again, so this tap is on a crate that can't be helped
        // with.
        leader.LookAndTap(crates.First());
        Assert.StartsWith("Guild mates can help", leader.Player.Wait<FloatingText>().Text.Text);

        void AskForHelp(TestIsland host)
        {
            var (boards, ship) = (host.Get<IOrderBoardService>(), OrderboardSlotType.Ship.Value);
            Assert.True(boards.TryGetOrdersByOrderBoardId(ship, out var orders));
            var (order, wanted) = (orders[0].OrderId, orders[0].Position);
            host.Run(() => boards.RequestHelpAsync(ship, order, wanted[0].PositionId));
            // The leader gets the goods for the whole order though help is asked for its first
            // crate only. The single tick at the mate's therefore follows the request and not the
            // stock.
            leader.Ask(new AddItemsCheatRequest
            {
                Item = { wanted.Select(crate => crate.Requirement) }, IgnoreLimits = true,
            });
        }

        // Takes the leader to the host's island and names what calls there, signs first and then
        // one "tick" for each crate that shows the tick model.
        string[] CallsAt(TestIsland host)
        {
            leader.Run(() => leader.Get<IVisitOtherPlayerService>().VisitOtherPlayerAsync(IdOf(host)));
            leader.Player.RunFor(1);
            var signs = leader.Get<Engine.Entities.World>().With<ViewAssetByHelpStatus>().With<WorldSign>();
            return
            [
                .. signs.Select(site => site.Get<WorldSign>().Node.Name),
                .. crates.Where(HasTick).Select(_ => "tick"),
            ];
        }

        static bool HasTick(Entity crate) => crate.Get<SpawnedView>().Link.Object.All<ModelObject>()
            .Any(model => model.Key == VehicleModels.Tick);
    }

    [Fact]
    public void Who_loses_the_connection_on_a_visit_still_hears_the_guild()
    {
        List<string> heard = [];
        leader.Events.AddListener<ChatMessageReceivedEvent>(sent => heard.Add(sent.NewMessage.Message));
        leader.Player.RunFor(.1); // Its turn on the thread.
        leader.Finish(leader.Get<IVisitOtherPlayerService>().VisitOtherPlayerAsync(IdOf(mate)));
        leader.Wire.Cut();
        // The leader's game has to notice the loss before it connects anew; otherwise the test
        // would not go through a real reconnection.
        leader.Player.Until(() => !leader.Get<INetworkService>().IsConnected.Current, what: "the lost connection");
        leader.Connect();
        leader.Player.RunFor(1);

        mate.Run(() => mate.Get<IChatService>().SendChatMessageAsync(ChatRoomType.Guild, "Ahoy!", 0));
        leader.Player.Until(() => heard.Contains("Ahoy!"), limit: 5, what: "the message");
        // The reconnection must not send the leader home either: the message is heard during the
        // visit.
        Assert.True(leader.Get<IVisitOtherPlayerService>().IsVisitingAnotherPlayer);
    }

    static long IdOf(TestIsland island) => island.Get<IPlayerService>().PlayerId.Current;
}
