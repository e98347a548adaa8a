/*
 * Tests the order boards of market, ship, plane and customers, from the choice of a board's next
 * change to whole rounds of filling, sending and unpacking. Apart from the table for the next
 * change, the tests build their own TestIsland, whose sample number goes with the player's level,
 * and dispose it when the method ends. A typical round grants goods with Supply, works the dialogs
 * with Press and Fill, and passes waiting times with SleepUntil. BoardOf then gives the board as
 * the service holds it, and SceneOf what is shown of it on the island.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.Thresholds;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Customers;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Quests;

public sealed class OrderBoardTests
{
    /// <summary>
    /// The moment from which the table below looks ahead. Times up to and including 100 are no
    /// longer ahead.
    /// </summary>
    const int Now = 100;

    /// <summary>
    /// The service and the requests take a board's id as a plain number, so the slot types are
    /// unwrapped here once.
    /// </summary>
    static readonly int Market = OrderboardSlotType.Market.Value;
    static readonly int Ship = OrderboardSlotType.Ship.Value, Plane = OrderboardSlotType.Plane.Value;

    /// <summary>Board start and end (−1: a fixed board), two orders' start and end, and the expected change.</summary>
    [Theory]
    [InlineData(150, 900, 110, 0, 0, 0, "0 opens at 150")]
    [InlineData(0, 900, 300, 400, 0, 200, "2 ends at 200")]
    [InlineData(0, 900, 100, 0, 200, 250, "2 opens at 200")]
    [InlineData(0, 200, 200, 0, 0, 0, "0 ends at 200")]
    [InlineData(0, -1, 50, 100, 0, 0, "none")]
    [InlineData(0, 0, 0, 0, 0, -1, "none")]
    public void The_next_change_is_the_earliest_ahead(
        int start, int end, int firstStart, int firstEnd, int secondStart, int secondEnd, string expected)
    {
        // Order id 0 in the expected text means the board itself. Before the board opens at 150,
        // an order's start at 110 doesn't count. When board and order both change at 200, the
        // board wins. An order's start or end at exactly 100 is past. A negative end makes the
        // board or order fixed with an end at 500, and that end is never reported: both rows with
        // −1 expect "none".
        var board = new OrderBoardParam
        {
            StartTime = start, EndTime = end < 0 ? 500 : end, Fixed = end < 0,
            Order =
            {
                new OrderParam { OrderId = 1, StartTime = firstStart, EndTime = firstEnd },
                new OrderParam
                {
                    OrderId = 2, StartTime = secondStart, EndTime = secondEnd < 0 ? 500 : secondEnd,
                    Fixed = secondEnd < 0,
                },
            },
        };

        Assert.Equal(expected, board.NextChange(Now) is { } change
            ? $"{change.OrderId} {(change.WillBeAvailable ? "opens" : "ends")} at {change.EndTimestamp}"
            : "none");
    }

    [Fact]
    public void The_market_opens_in_an_old_world_pays_for_an_order_and_brings_the_next()
    {
        using var island = new TestIsland(oldWorld: true);
        var player = island.Player;
        // In an old world the market isn't there from the start, so the test waits until its third
        // order can be found.
        player.Until(() => island.Get<IOrderBoardService>().TryGetOrderById(Market, 3, out _));
        // The pay is noted before the delivery, because the order's place is then taken by the
        // next one.
        var pay = BoardOf(island, Market).Order[0].Reward[0].Amount;
        Supply(island, Market);
        var coins = island.Amount("coins");

        var stall = island.Get<OrderBoardEntities>().Find(Market, 0)!.Value.Get<WorldPosition>().Value;
        island.Get<IGameCamera>().Place(stall);
        player.RunFor(1);
        // The stall is clicked through its position in the world, turned into a window point. That
        // needs the camera to be in place first, hence the pause above.
        player.ClickAt(island.Get<WorldCamera>().ToWindow(stall).Point);
        player.Click(player.Wait<MarketOrderBoardDialog>().Find<OrderSelectionEntry>()!);
        Press(island, "orders.market.deliver");
        // The delivery is over when the successor of order 1 has been set for a later time.
        player.Until(() => island.Get<IOrderBoardService>().WillNextOrderBeAvailableInFuture(Market, 1));

        Assert.Equal(coins + pay, island.Amount("coins"));
        var available = new OrderBoardConditions(player.Ui.Stage, OrderboardSlotType.Market)
            .IsOrderActiveCondition(1);
        // The flag is set only by the watcher, so the wait below passes only if the condition
        // reports the new order by itself.
        var told = false;
        using var watch = available.Watch(isActive => told = isActive);
        player.Until(() => told);
    }

    [Fact]
    public void A_delivery_that_is_pressed_twice_is_one()
    {
        using var island = new TestIsland(sample: 5);
        Supply(island, Market);
        // Orders marked Ad are left out, here as in the other market tests that choose from the
        // list.
        var order = BoardOf(island, Market).Order.First(order => !order.Ad).OrderId;

        // Both deliveries are started before either is finished, as with two quick presses. The
        // first must succeed and the second return false, without any floating message to the
        // player.
        var (first, second) = (Deliver(), Deliver());
        Assert.Equal((true, false), (island.Finish(first), island.Finish(second)));
        Assert.Null(island.Player.Find<FloatingText>());

        Task<bool> Deliver() => island.Start(() => island.Get<IOrderBoardService>()
            .FulfillOrderAsync(Market, order, 0, OrderPaymentType.DefaultCost, Vector2.Zero));
    }

    [Fact]
    public void Late_answers_bring_back_no_order_that_was_delivered()
    {
        using var island = new TestIsland(sample: 12);
        Supply(island, Market);
        // With the wire silent the deliveries stay unanswered. The player must not wait for
        // outside work meanwhile, so that time can run on over the open requests.
        island.Wire.IsSilent = true;
        island.Player.WaitsForOutsideWork = false;
        List<Task<bool>> deliveries = [];
        // ToList is needed because a delivery changes the board's orders while the loop is
        // running.
        foreach (var order in BoardOf(island, Market).Order.Where(order => !order.Ad).Take(2).ToList())
        {
            deliveries.Add(island.Start(() => island.Get<IOrderBoardService>()
                .FulfillOrderAsync(Market, order.OrderId, 0, OrderPaymentType.DefaultCost, Vector2.Zero)));
            // The pause puts 6 seconds between the two deliveries, so their answers belong to
            // different states of the board but arrive together later.
            island.Player.RunFor(6);
        }
        island.Wire.IsSilent = false;
        island.Player.WaitsForOutsideWork = true;
        Assert.Equal([true, true], island.Finish(Task.WhenAll(deliveries)));
        island.Player.RunFor(1);

        // A replaced order has a new start time. If a late answer brought back a delivered order,
        // its old start time would differ from the list that is requested afresh below.
        var shown = BoardOf(island, Market).Order.Select(order => order.StartTime).ToList();
        var boards = island.Ask(new OrderboardInfoRequest()).OrderBoard;
        Assert.Equal(boards.First(board => board.BalancingId == Market).Order.Select(order => order.StartTime), shown);
    }

    [Fact]
    public void A_ship_is_loaded_sails_is_celebrated_and_comes_back_and_an_idle_one_leaves_by_itself()
    {
        using var island = new TestIsland(sample: 15);
        var player = island.Player;
        Supply(island, Ship);
        // The animation is shown only up to a player level, which is raised here to that of this
        // island, so that the sailing can be observed.
        island.Get<IDeliveryAnimationLevels>()
            .SetBuildingDeliveryAnimationMaximumPlayerLevel(OrderboardSlotType.Ship, level: 15);
        // The rewards of the board's steps are summed before sending, since the board is a
        // different one once the ship has left.
        var steps = BoardOf(island, Ship).Reward.Sum(step => step.Reward[0].Amount);

        player.Click(player.Ui.FindControl("orders.ship")!);
        foreach (var crate in player.Wait<ShipOrderBoardDialog>().All<OrderBoardItem>().ToList()) Fill(island, crate);
        // No step's light may still be off: with the last crate all rewards of the ship must be
        // earned before it is sent.
        player.Until(() => player.Find<ShipRewardsDisplay>(step => !step.IsLightOn) is null);
        var coins = island.Amount("coins");
        Press(island, "orders.ship.send");
        player.Click(player.Wait<ShipSendDialog>().Find<DialogFrame>()!.All<Button>().Last());
        player.Wait<RewardCelebrationStepDialog>();
        // The celebration may only begin when the ship has left the picture.
        Assert.False(VehicleRound.IsInSight(island.Get<OrderBoardEntities>().Find(Ship, 0)!.Value));

        Assert.Equal(coins + steps, island.Amount("coins"));
        // While the ship is away it counts as in production, and none of its crates stand on the
        // island.
        Assert.Equal((BuildingState.Production, 0), SceneOf(island, Ship, 0));
        SleepUntil(island, BoardOf(island, Ship).StartTime);
        // The two waits fix an order: the ship is back first, still without crates, and then its
        // nine crates appear.
        player.Until(() => SceneOf(island, Ship, 0) == (BuildingState.Idle, 0));
        player.Until(() => SceneOf(island, Ship, 0) == (BuildingState.Idle, 9));
        // Nothing is loaded this time. One second past the board's end the ship has to leave
        // without being sent.
        SleepUntil(island, BoardOf(island, Ship).EndTime + 1);
        player.Until(() => island.Get<IOrderBoardService>().WillNextOrderBeAvailableInFuture(Ship, 0));
        Assert.Equal((BuildingState.Production, 0), SceneOf(island, Ship, 0));
    }

    [Theory]
    [InlineData(.03)]
    [InlineData(.1)]
    public void The_next_crate_can_be_pressed_while_one_is_still_being_filled(double pause)
    {
        using var island = new TestIsland(sample: 15);
        var player = island.Player;
        Supply(island, Ship);
        player.Click(player.Ui.FindControl("orders.ship")!);
        var crates = player.Wait<ShipOrderBoardDialog>().All<OrderBoardItem>().ToList();
        // The first crate's fill is pressed, and .03 or .1 seconds later the second crate is held
        // down for .12 seconds. Both must take effect: the first crate ends up filled and the
        // second one's panel is open.
        player.Click(crates[0]);
        player.RunFor(.5);
        Press(island, "orders.crate.fill");
        player.RunFor(pause);
        player.Hold(crates[1].WindowBounds.Center, .12);

        player.RunFor(1);
        Assert.Equal(OrderBoardItemVisualStateType.FulfilledByPlayer, crates[0].VisualState);
        Assert.NotNull(player.Find<OrderBoardContextPanel>());
    }

    [Fact]
    public void New_players_see_a_plane_take_off_before_they_hear_of_a_new_level()
    {
        using var island = new TestIsland(sample: 14);
        Supply(island, Plane);
        island.Player.Click(island.Player.Ui.FindControl("orders.plane")!);
        foreach (var crate in island.Player.Wait<PlaneOrderBoardDialog>().All<OrderBoardItem>().Take(3).ToList())
            Fill(island, crate);
        // The experience arrives right after the last crate, so level-up and take-off compete.
        // When the dialog appears, the plane must already be out of sight.
        island.Give(("experience", 50_000));
        island.Player.Wait<LevelUpDialog>();
        Assert.False(VehicleRound.IsInSight(island.Get<OrderBoardEntities>().Find(Plane, 1)!.Value));
    }

    [Fact]
    public void A_full_plane_flies_returns_with_rewards_and_one_swipe_unpacks_them()
    {
        using var island = new TestIsland(sample: 15);
        var player = island.Player;
        Supply(island, Plane);
        player.Click(player.Ui.FindControl("orders.plane")!);
        var crates = player.Wait<PlaneOrderBoardDialog>().All<OrderBoardItem>().ToList();
        // With the goods in stock and no crate filled, the condition holds. It turns false with
        // the first crate filled, although the others are still open.
        var completable = new OrderBoardConditions(player.Ui.Stage, OrderboardSlotType.Plane)
            .OrderBoardCompletableCondition(orderId: 1);
        Assert.True(completable.IsConditionTrue());
        Fill(island, crates[0]);
        Assert.False(completable.IsConditionTrue());
        foreach (var crate in crates.Skip(1)) Fill(island, crate);
        Assert.Equal((BuildingState.Production, 0), SceneOf(island, Plane, 1));
        // The plane counts as in production at once, but the flight itself begins a little later
        // and is awaited separately.
        player.Until(() => VehicleRound.IsUnderWay(island.Get<OrderBoardEntities>().Find(Plane, 1)!.Value));

        // The order's start time is the moment of return. The plane must be seen back before its
        // three crates of rewards are shown.
        SleepUntil(island, BoardOf(island, Plane).Order[0].StartTime);
        player.Until(() => SceneOf(island, Plane, 1) == (BuildingState.ProductionFinished, 0));
        player.Until(() => SceneOf(island, Plane, 1) == (BuildingState.ProductionFinished, 3));
        // The expected coins are those held now and the ones in the crates. Comparing a reward
        // with a coins item of the same amount leaves out rewards of any other kind.
        var coins = island.Amount("coins") + BoardOf(island, Plane).Positions().Select(crate => crate.Reward[0])
            .Where(reward => reward.Equals(TestIsland.Item("coins", reward.Amount))).Sum(reward => reward.Amount);

        // A swipe over a panel doesn't reach the crates below it.
        var panel = new OrderBoardContextPanel(
            TestIsland.Design.OrderboardSlots[OrderboardSlotType.Plane], crates[0].CurrentData!,
            new(crates[0].WindowBounds, false), island.Get<IOrderBoardService>());
        // The panel is opened over the crates and left unanswered while the swipe passes. The same
        // swipe is repeated below without it and then has to unpack them, which shows that the
        // panel alone made the difference.
        _ = island.Get<IUiStackingService>().AskAsync(panel);
        player.RunFor(.5);
        player.Drag(crates[0].WindowBounds.Center, crates[^1].WindowBounds.Center);
        panel.CompleteWithDefault();
        player.RunFor(1);
        Assert.All(crates, crate =>
            Assert.Equal(OrderBoardItemVisualStateType.RewardReadyToCollect, crate.VisualState));

        var isUnpacked = false;
        // The listener is added before the swipe, since the event could otherwise have passed
        // already.
        island.Events.AddListener<AllOrderRewardPositionsFulfilledEvent>(_ => isUnpacked = true);
        player.Drag(crates[0].WindowBounds.Center, crates[^1].WindowBounds.Center);
        player.Until(() => isUnpacked);

        Assert.Equal(coins, island.Amount("coins"));
        player.RunFor(.1);
        // After unpacking, the plane stands idle and three crates are shown again.
        Assert.Equal((BuildingState.Idle, 3), SceneOf(island, Plane, 1));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_customer_pays_event_points_which_the_ladder_shows_and_the_milestone_delivers(bool showsLadder)
    {
        using var island = new TestIsland(sample: 20);
        var design = TestIsland.Design;
        var type = design.OrderboardSlots[OrderboardSlotType.Customers];
        var host = design.Events["mistIsleRises"];
        var run = island.Ask(new CreateEventCheatRequest { BalancingId = host.Id.Value, Duration = 9000 }).Event;
        // The event is marked as seen, its ground is unlocked and the dialogs this may have
        // brought up are closed, so that nothing lies over the customers' dialog opened next.
        island.Finish(island.Get<IEventService>().MarkEventAsSeenAsync(run.EventId));
        island.Ask(new UnlockBuildingGroundRequest { BuildingGroundId = design.BuildingGrounds["mistIsle"].Id.Value });
        island.Player.RunFor(3);
        island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("moonstone", 500) } });

        // The copy of the slot type differs only in whether it has the ladder, which lets one test
        // cover both cases.
        var dialog = island.Get<IUiStackingService>()
            .Open(new CustomerOrderBoardDialog(type with { HasEventThresholdProgressBar = showsLadder })).Instance;
        // An entry starts out in an unknown state, and its button means nothing until that has
        // changed.
        var customer = island.Player.Wait<CustomerOrderBoardEntry>(entry => entry.State != OrderState.Unknown);
        Supply(island, type.Id.Value);
        var points = BoardOf(island, type.Id.Value).Order[^1].Reward[^1].Amount;
        island.Player.RunFor(1);
        var before = island.Amount("moonstone");
        island.Finish(customer.All<Button>().Last().PressAsync());

        Assert.Equal(OrderState.Cooldown, customer.State);
        Assert.Equal(showsLadder, dialog.Find<ThresholdEventProgressBar>() is not null);
        // The 500 moonstones granted above are counted only where the ladder is shown. Without it
        // the amount is still 0, so the points can be checked only in the first case.
        Assert.Equal(showsLadder ? 500 : 0, before);
        if (showsLadder) Assert.Equal(before + points, island.Amount("moonstone"));

        // The second time the ladder is known already, and nothing is waited for.
        var again = island.Get<IUiStackingService>().Open(new CustomerOrderBoardDialog(type)).Instance;
        // This dialog uses the unchanged design type, so the ladder is expected in both cases,
        // also where the first dialog had none.
        island.Player.Until(() => again.Find<ThresholdEventProgressBar>() is not null);
    }

    [Fact]
    public void Orders_ask_only_for_what_the_island_makes_and_pay_more_than_selling()
    {
        var design = TestIsland.Design;
        // The level is used twice: it picks the sample island and it is the highest level at which
        // a requested good may first be made. A good that can never be made has no such level and
        // fails too.
        foreach (var level in (int[])[2, 9, 25])
        {
            using var island = new TestIsland(sample: level);
            foreach (var order in BoardOf(island, Market).Order.Where(order => !order.Ad))
            {
                var goods = order.Requirements();
                Assert.All(goods, good =>
                    Assert.InRange(design.Levels.FirstPlayerLevelToMake(good.Item)!.Value, 1, level));
                // The pay has to be strictly higher; an order worth just as much as selling would
                // fail.
                Assert.True(order.Reward[0].Amount > Prices.Selling(design, goods));
            }
        }
    }

    [Fact]
    public void A_newcomers_market_leaves_the_flour_for_the_first_loaf()
    {
        using var island = new TestIsland(sample: 2);
        string[] needed = ["flour", "bread"];

        // The mill is there already, so flour could be asked for. This keeps the test from passing
        // merely because the goods are out of reach.
        Assert.True(island.Building("windmill-1").Has<Building>());
        Assert.DoesNotContain(BoardOf(island, Market).Order.SelectMany(order => order.Requirements()),
            good => needed.Contains(TestIsland.Design.Items.Find(good.Item)!.Name));
    }

    [Fact]
    public void No_board_asks_for_more_than_a_new_storage_holds_or_pays_less_than_selling()
    {
        using var island = new TestIsland(sample: 18);
        var goods = TestIsland.Design.InventoryGroups[InventoryGroupType.Goods];
        // The limit includes the buffs active on this island. An order size may reach it but not
        // exceed it.
        var limit = Storage.Limit(goods, island.Get<IBuffService>().Active.Current);

        Assert.All(TestIsland.Design.OrderboardSlots.SelectMany(board => board.Orders.Sizes),
            size => Assert.True(size.MaxAmount <= limit));
        var boards = island.Ask(new OrderboardInfoRequest()).OrderBoard;
        // Orders marked Ad and those already in their rewarding phase are left out of the
        // comparison.
        Assert.All(boards.SelectMany(board => board.Order).Where(order => !order.Ad && !order.RewardingPhase), order =>
        {
            var goods = order.Position.Select(position => position.Requirement.ToItemTransaction());
            // Boards pay in different places: the market on the order, the plane on its crates.
            // Both are gathered, and only the soft currency is counted, so other rewards can't
            // make up for too few coins.
            var coins = order.Position.SelectMany(position => position.Reward).Concat(order.Reward)
                .Where(item => item.ToItemTransaction().Item == TestIsland.Design.Constants.SoftCurrency);
            Assert.True(coins.Sum(item => item.Amount) > Prices.Selling(TestIsland.Design, goods));
        });
    }

    [Fact]
    public void A_double_click_on_the_bin_starts_no_video_and_a_slot_can_be_bought()
    {
        using var island = new TestIsland(sample: 5);
        var player = island.Player;
        player.Click(player.Ui.FindControl("orders.market")!);
        var notes = player.Wait<MarketOrderBoardDialog>().All<OrderSelectionEntry>().ToList();
        player.Click(notes[1]);
        player.RunFor(.5);
        // The bin's place is noted before the first click, because the buttons change once the
        // order is thrown away.
        var bin = player.Find<MarketOrderButtons>()!.All<Button>().First().WindowBounds.Center;

        player.ClickAt(bin);
        player.Until(() => island.Get<IOrderBoardService>().WillNextOrderBeAvailableInFuture(Market, 2));
        player.RunFor(.1);
        // The mouse button is pressed again without moving, so it hits whatever now lies where the
        // bin was. The market must still be in front a second later.
        player.Press(Key.MouseLeft);
        player.RunFor(1);
        Assert.IsType<MarketOrderBoardDialog>(island.Get<IUiStackingService>().Front);

        // The fifth note stands for the slot that can be bought. Afterwards the board has to hold
        // five orders.
        player.Click(notes[4]);
        player.Click(player.Wait<UnlockExtraMarketOrderDialog>().Find<CostButton>()!);
        player.Until(() => island.Get<IUiStackingService>().Front is MarketOrderBoardDialog);
        Assert.Equal(5, BoardOf(island, Market).Order.Count);
    }

    [Fact]
    public void A_video_is_offered_only_while_it_shortens_the_wait()
    {
        using var island = new TestIsland(sample: 5);
        var player = island.Player;
        player.Click(player.Ui.FindControl("orders.market")!);
        player.Click(player.Wait<MarketOrderBoardDialog>().All<OrderSelectionEntry>().ElementAt(1));
        player.RunFor(.5);
        player.Click(player.Find<MarketOrderButtons>()!.All<Button>().First());
        // The button belongs to the waiting time that begins when the order is thrown away, so it
        // appears only after the click on the bin.
        var video = player.Wait<VideoAdvertisementButton>(button => button.IsEnabled);
        Assert.True(video.IsAvailable);

        // With 5 seconds left until the next order, a video would no longer save any time, and the
        // offer has to end by itself while the dialog stays open.
        SleepUntil(island, BoardOf(island, Market).Order[1].StartTime - 5);
        player.RunFor(.1);
        Assert.False(video.IsAvailable);
    }

    [Fact]
    public void The_bin_wiggles_while_nothing_can_be_delivered_and_stands_straight_afterwards()
    {
        using var island = new TestIsland(sample: 5);
        var player = island.Player;
        var goods = BoardOf(island, Market).Positions().Select(crate => crate.Requirement.ToItemTransaction().Item);
        // A negative amount takes goods away, here exactly what the player holds. Distinct
        // matters: with 7 held of a good that two crates want, 7 would otherwise be taken twice.
        var held = goods.Distinct()
            .Select(good => new ItemTransaction(good, -island.Get<IPlayerInventoryService>().GetAmount(good)));
        island.Ask(new AddItemsCheatRequest { Item = { held.ToRepeatedItemParams() } });
        player.Click(player.Ui.FindControl("orders.market")!);
        var notes = player.Wait<MarketOrderBoardDialog>().All<OrderSelectionEntry>().ToList();
        player.Click(notes[1]);
        player.RunFor(.5);
        var buttons = player.Find<MarketOrderButtons>()!;
        var bin = buttons.All<Button>().First();
        Assert.True(buttons.DismissHighlighter.IsHighlighted);

        player.Click(bin);
        player.Until(() => !bin.IsEnabled);
        Supply(island, Market);
        // The goods arrive and another note is chosen before the bin is enabled again. It must
        // then stand upright, and not stop at the angle the wiggle had reached.
        player.Click(notes[0]);
        player.Until(() => bin.IsEnabled);
        Assert.Equal(Quaternion.Identity, bin.Rotation);
    }

    [Fact]
    public void A_press_for_the_next_order_counts_once_the_cart_is_back_and_the_market_in_sight()
    {
        using var island = new TestIsland(sample: 5);
        var player = island.Player;
        var orders = island.Get<IOrderBoardService>();
        Supply(island, Market);
        player.Click(player.Ui.FindControl("orders.market")!);
        var notes = player.Wait<MarketOrderBoardDialog>().All<OrderSelectionEntry>().ToList();
        player.Click(notes[0]);
        Press(island, "orders.market.deliver");
        // The first delivery has been accepted, but its cart is still on the way when the second
        // note is pressed.
        player.Until(() => orders.WillNextOrderBeAvailableInFuture(Market, 1));

        player.Click(notes[1]);
        Press(island, "orders.market.delivering");
        // The dialog covers the market. During 8 seconds the press is remembered but not carried
        // out, even if the cart returns in that time.
        var question = island.Get<IUiStackingService>().Open(new ExitDialog());
        player.RunFor(8);
        Assert.False(orders.WillNextOrderBeAvailableInFuture(Market, 2));
        question.CloseInBackground();
        // The button isn't pressed again: the earlier press has to take effect within 5 seconds of
        // the market coming back into sight.
        player.Until(() => orders.WillNextOrderBeAvailableInFuture(Market, 2), limit: 5);
    }

    /// <summary>
    /// The board is looked up at each call. Tests that wait for a new round call it again to get
    /// the new times, and a board that isn't there fails with its id.
    /// </summary>
    static OrderBoardParam BoardOf(TestIsland island, int id) =>
        island.Get<IOrderBoardService>().TryGetOrderBoardParam(id, out var board) ? board : throw new($"No board {id}");

    /// <summary>
    /// The goods for the whole board are added to what the player holds. The storage limits are
    /// lifted for this, since several orders together may need more than fits.
    /// </summary>
    static void Supply(TestIsland island, int board) => island.Ask(new AddItemsCheatRequest
    {
        IgnoreLimits = true, Item = { BoardOf(island, board).Positions().Select(crate => crate.Requirement) },
    });

    static void Press(TestIsland island, string text)
    {
        // A control may appear only after an animation, so it is awaited by its text. The text is
        // also given to the wait, to tell which control was missing.
        island.Player.Until(() => island.Player.Ui.FindControl(text) is not null, what: text);
        island.Player.Click(island.Player.Ui.FindControl(text)!);
    }

    static void Fill(TestIsland island, OrderBoardItem crate)
    {
        // The pauses around the click let a panel of the crate before disappear and this crate's
        // own one open. The last wait keeps callers from starting on the next crate while this one
        // is still being filled.
        island.Player.RunFor(.4);
        island.Player.Click(crate);
        island.Player.RunFor(.4);
        Press(island, "orders.crate.fill");
        island.Player.Until(() => crate.VisualState == OrderBoardItemVisualStateType.FulfilledByPlayer);
    }

    /// <summary>
    /// The target is a time in seconds on the service's clock and has to lie ahead of it. With the
    /// clock at 1000 and a target of 1060, the player sleeps for 60 seconds.
    /// </summary>
    static void SleepUntil(TestIsland island, int time) =>
        island.Player.Sleep(TimeSpan.FromSeconds(time - island.Get<ITimeService>().CurrentUtcTimestampInt));

    /// <summary>What the vehicle on the island does, and how many crates of its board are shown.</summary>
    static (BuildingState Vehicle, int Crates) SceneOf(TestIsland island, int board, int order) => (
        island.Get<OrderBoardEntities>().Find(board, order)!.Value.Get<BuildingState>(),
        island.Get<Engine.Entities.World>().With<OrderBoardPositionVisualizerTag>()
            .Count(crate => crate.Get<OrderBoardIdentifiers>().OrderBoardId == board
                && !crate.Get<DisabledByType>().Value.HasFlag(HideReasons.VehicleUnderWay)));
}
