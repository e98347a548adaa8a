/*
 * Checks what fulfilling an order costs, pays and leaves behind on each kind of board, including
 * help, buffs and orders whose time runs out. The expected numbers follow from the multipliers in
 * OrderDesign. Tests compare Holdings before and after a request, and put guilds together directly
 * inside the server rather than by requests. Player 1 is the one whose orders are filled, so that
 * client joins first.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using static Kestrel.Tidewood.Protocol.OrderPositionStateType;
using static Kestrel.Tidewood.Server.Tests.OrderDesign;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>
/// The same request can mean different things, depending on the board's kind and what happened
/// before. A full payment is 3 + 6 = 9 coins.
/// </summary>
public class OrderTests
{
    /// <summary>Two bundles of wheat are worth 3 coins. A position pays that once, its order twice.</summary>
    public static TheoryData<string, long, long, long, OrderPositionStateType, int> Meanings => new()
    {
        // coins, wheat and coupons gained · the first position afterwards · seconds until the order starts
        { "crate", 9, -2, 0, PositionFulfilled, 0 },
        { "coupon", 9, 0, -1, PositionFulfilled, 0 },
        { "whole order", 9, -2, 0, PositionOpen, Cooldown },
        { "video", 198, 0, 0, PositionOpen, Cooldown },
        { "ask for help", 0, 0, 0, PositionHelpRequested, 0 },
        { "collect help", 9, 0, 0, PositionHelpFulfilled, 0 },
        { "unpack plane", 30, 0, 0, PositionOpen, 0 },
        { "send ship", 300, 0, 0, PositionOpen, Cooldown },
    };

    /// <summary>
    /// A video costs no wheat and pays 198 coins, twice the Worth of 99. The plane pays 3 * 10 = 30
    /// and the ship 3 * 100 = 300, as one of its two crates is filled.
    /// </summary>
    [Theory, MemberData(nameof(Meanings))]
    public async Task Fulfilling_means(
        string meaning, long coins, long wheat, long coupons, OrderPositionStateType state, int wait)
    {
        // A chance of 1 makes the market's order one for a video, and 0 rules that out for the
        // other cases.
        await using var server = await TestServer.Start(Create(adChance: meaning == "video" ? 1 : 0));
        var client = await server.Join();
        if (meaning == "ask for help") await FoundGuild(server);
        if (meaning == "collect help") await (await AskGuildMate(server, client)).Succeed(Help(player: 1));
        // Fills the second crate, so the first is still open when the ship leaves with one of two.
        if (meaning == "send ship") await client.Succeed(Fulfill(ShipBoard, 2, 1));
        if (meaning == "unpack plane")
        {
            // The plane has to be loaded and away for its cooldown first; only then does the same
            // request unpack it.
            await client.Succeed(Fulfill(PlaneBoard, 1, 1));
            server.Time.Advance(TimeSpan.FromSeconds(Cooldown));
        }

        // Taken after the preparations, so what they cost or paid doesn't count.
        var before = await Holdings(client);
        // The last arm serves both help cases: the request asks for help on an open crate and
        // collects one that a mate has filled.
        var answer = await client.Ask(meaning switch
        {
            "crate" => Fulfill(ShipBoard, 1, 1),
            "coupon" => Fulfill(ShipBoard, 1, 1, OrderPaymentType.Coupon),
            "whole order" => Fulfill(MarketBoard, 1),
            "video" => Fulfill(MarketBoard, 1, payment: OrderPaymentType.Advertisement),
            "unpack plane" => Fulfill(PlaneBoard, 1, 1),
            "send ship" => Fulfill(ShipBoard),
            _ => Fulfill(ShipBoard, 1, 1, OrderPaymentType.Help),
        });

        var after = await Holdings(client);
        Assert.Equal([coins, wheat, coupons], after.Zip(before, (now, then) => now - then));
        var order = answer.OrderBoard.Order[0];
        Assert.Equal(
            (state, server.Now + wait, false), (order.Position[0].State, order.StartTime, order.RewardingPhase));
    }

    [Fact]
    public async Task A_market_that_can_ask_for_one_good_only_still_shows_no_two_equal_orders()
    {
        await using var server = await TestServer.Start(Boards);
        var client = await server.Join();

        var answer = await client.Ask(new UnlockOrderboardSlotRequest { BalancingId = MarketBoard });

        // Wheat is the one good to ask for and two bundles the most, so the second order can
        // differ only by asking for one.
        Assert.Equal([2, 1], answer.OrderBoard.Order.Select(order => order.Position.Single().Requirement.Amount));
    }

    [Fact]
    public async Task Buffs_raise_what_is_paid_shorten_waits_and_add_slots_but_rewards_are_told_plain()
    {
        // The three buffs share this scope, so they touch the orders of the market board alone.
        BuffType market = new()
        {
            Hierarchy = BuffHierarchy.OrderBoard, HierarchyId = new("orderboardSlots", MarketBoard),
            Context = BuffContext.Order,
        };
        await using var server = await TestServer.Start(Create(adChance: 0,
            market with { Id = new(11), Target = BuffTarget.Reward, FactorAddition = .5 },
            market with { Id = new(12), Target = BuffTarget.Time, FactorAddition = -.25 },
            market with { Id = new(13), Target = BuffTarget.InventoryGroup, Addition = 1 }));
        var client = await server.Join();

        var board = (await client.Ask(Fulfill(MarketBoard, 1))).OrderBoard;

        // Half as much again makes 3 coins 4.5, paid as 5, and 6 coins 9. Position and order are
        // rounded apart.
        Assert.Equal(StartCoins + 5 + 9, (await Holdings(client))[0]);
        // The wait shrinks from 120 to 90 seconds. The second order exists only because of the
        // added slot, and it can start at once.
        Assert.Equal([server.Now + 90, server.Now], board.Order.Select(order => order.StartTime));
        // The reward shown leaves out the half that is added on payment.
        Assert.Equal(3, board.Order[0].Reward[0].Amount);
    }

    [Fact]
    public async Task A_helper_pays_and_is_paid_once_and_the_request_is_gone()
    {
        await using var server = await TestServer.Start(Boards);
        var mate = await AskGuildMate(server, await server.Join());
        Assert.Equal(1, Assert.Single((await mate.Ask(new OrderHelpInfoRequest())).OrderHelp).PlayerId);

        Assert.Empty((await mate.Ask(Help(player: 1))).OrderHelp);

        Assert.Equal(StatusCode.InvalidData, await mate.Refuse(Help(player: 1)));
        var held = await Holdings(mate);
        // The helper earns 3 coins for the position and 50 for helping, and pays two of ten
        // bundles of wheat. The coupon stays.
        Assert.Equal([StartCoins + 53, 8, 1], held);
    }

    [Fact]
    public async Task A_filled_crate_can_only_be_collected_which_thanks_the_helper()
    {
        await using var server = await TestServer.Start(Boards);
        var owner = await server.Join();
        var mate = await AskGuildMate(server, owner);
        await mate.Succeed(Help(player: 1));

        // The mate has already paid for this crate, so the owner can't pay for it again.
        Assert.Equal(StatusCode.InvalidPositionId, await owner.Refuse(Fulfill(ShipBoard, 1, 1)));
        // The thanks wait until the owner collects, not until the crate is filled.
        Assert.Empty(await mate.Letters());
        await owner.Succeed(Fulfill(ShipBoard, 1, 1, OrderPaymentType.Help));
        Assert.Equal(["letters.thanks from Islander 1"], await mate.Letters());
    }

    [Theory]
    [InlineData(ShipBoard, InboxMessageType.ShipCompletedMessage, 300)]
    [InlineData(PlaneBoard, InboxMessageType.PlaneCompletedMessage, 30)]
    public async Task What_a_vehicle_owes_when_its_time_is_over_comes_by_letter(
        int board, InboxMessageType type, long coins)
    {
        await using var server = await TestServer.Start(Boards);
        var client = await server.Join();
        await client.Succeed(Fulfill(board, 1, 1));
        // Read after the crate was filled, so its 9 coins are not mistaken for what the letter
        // brings.
        var before = await Holdings(client);

        // 120 + 1000 = 1120 seconds cover the wait and the order's whole time, with the reward
        // left uncollected.
        server.Time.Advance(TimeSpan.FromSeconds(Cooldown + Duration));
        var state = await client.Ask(new PlayerGameStateRequest());
        var letter = Assert.Single(state.InboxMessage, message => message.MessageType == type);
        await client.Succeed(new ClaimMessageAttachmentRequest { MessageId = letter.MessageId });

        Assert.Equal(before[0] + coins, (await Holdings(client))[0]);
        // The board has moved on to a fresh order, so the reward can be had from the letter only.
        var next = state.OrderBoard.Single(known => known.BalancingId == board).Order[0];
        Assert.Equal((false, PositionOpen), (next.RewardingPhase, next.Position[0].State));
    }

    /// <summary>
    /// Needs player 1 to have joined. Without a guild the request for help has nobody to go to.
    /// </summary>
    static Task FoundGuild(TestServer server) => server.Inside(game =>
        game.Get<Players>()[1].Profile.GuildId = game.Get<GuildStore>().Create().Id);

    /// <summary>
    /// The order is coins, wheat, coupons, which the expected arrays rely on. An item that isn't
    /// held counts as 0.
    /// </summary>
    static async Task<long[]> Holdings(TestClient client)
    {
        var held = (await client.Ask(new InventoryInfoRequest())).Item;
        return [.. new[] { Coins, Wheat, Coupon }.Select(item =>
            held.Where(known => known.ToInventoryItemData() == item).Sum(known => known.Amount))];
    }
}
