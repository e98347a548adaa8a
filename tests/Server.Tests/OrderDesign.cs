/*
 * Sets up order boards whose orders are small and predictable, and builds the requests that fulfil
 * them. Create makes the design, with Board supplying what the boards share and each entry adding
 * its own rules. Fulfill and Help address a position by board, order and position number.
 * AskGuildMate brings a running server to the point where a crate waits for help.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Quests.OrderBoards;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>The small game with all boards. Every position asks for two bundles of wheat, worth three coins.</summary>
static class OrderDesign
{
    public const int MarketBoard = 13001, PlaneBoard = 13002, ShipBoard = 13003, CustomerBoard = 13004;
    /// <summary>
    /// Cooldown and Duration are seconds. Helps is the id of the action counter that the boards use
    /// for help.
    /// </summary>
    public const int Cooldown = 120, Duration = 1000, Helps = 2;

    public static readonly InventoryItemData Coupon = new(6, 30), MarketSlot = new(7, 31);

    /// <summary>
    /// Static initialisers run from top to bottom, and Create reads Coupon and MarketSlot, so this
    /// must stay below them.
    /// </summary>
    public static DesignData Boards { get; } = Create();

    /// <summary>
    /// The chance of a video order reaches the market board only. Buffs are both defined and given
    /// to new players, so they work from the start.
    /// </summary>
    public static DesignData Create(double adChance = 0, params BuffType[] buffs) => With(new()
    {
        Resources = [.. new[] { Coupon, MarketSlot }.Select(item =>
            new ResourceType { Id = new(item.Id), InventoryGroup = item.Group })],
        Buffs = [.. buffs],
        PlayerActionCounters = [new() { Id = new(1), Counter = 1 }, new() { Id = new(Helps), Counter = 1 }],
        AdvertisementPlacements =
        [
            new() { Id = AdvertisementPlacement.FulfillOrder, ActionCounterId = new(1) },
            new() { Id = AdvertisementPlacement.SkipOrderTime, ActionCounterId = new(1) },
        ],
        OrderboardSlots =
        [
            Board(MarketBoard, OrderBoardKind.Market, adChance) with
            {
                OnlyWholeOrdersAreFulfillable = true, SlotResource = MarketSlot, PlayerLevelsToGetSlotResource = [1],
                Slot = [new(), new() { Cost = [new(Coins, 30)] }, new() { Cost = [new(Coins, 1000)] }],
            },
            Board(PlaneBoard, OrderBoardKind.Plane),
            Board(ShipBoard, OrderBoardKind.Ship) with { Slot = [new(), new()] },
            Board(CustomerBoard, OrderBoardKind.TouristIsland) with
            {
                UseCustomerOrderCommands = true, RequiresManualOrderBoardStart = true,
            },
        ],
    }, start: Game.Start with
    {
        Items = [.. Game.Start.Items, new(Coupon, 1)], Buffs = [.. Game.Start.Buffs, .. buffs.Select(buff => buff.Id)],
    });

    /// <summary>
    /// Numbers count from 1, and 0 leaves a part open: order 1 with position 0 is the whole order,
    /// and 0 with 0 is the whole ship.
    /// </summary>
    public static FulfillOrderRequest Fulfill(
        int board, int order = 0, int position = 0, OrderPaymentType payment = default) =>
        new() { BalancingId = board, OrderId = order, PositionId = position, PaymentTypeId = (int)payment };

    /// <summary>The first player asks for help with the ship's first crate. Returns a guild mate.</summary>
    public static async Task<TestClient> AskGuildMate(TestServer server, TestClient owner)
    {
        // The owner has to be the first to join, because the guild is given to players 1 and 2 by
        // number.
        var mate = await server.Join("mate");
        await server.Inside(game =>
        {
            var guild = game.Get<GuildStore>().Create();
            game.Get<Players>()[1].Profile.GuildId = game.Get<Players>()[2].Profile.GuildId = guild.Id;
        });
        // Asking comes after the guild is set, as there would be nobody to ask before.
        await owner.Succeed(Fulfill(ShipBoard, 1, 1, OrderPaymentType.Help));
        return mate;
    }

    /// <summary>
    /// The player named is the one who asked for help, not the helper who sends this.
    /// </summary>
    public static HelpFulfillOrderRequest Help(long player, int order = 1) =>
        new() { PlayerId = player, BalancingId = ShipBoard, OrderId = order, PositionId = 1 };

    /// <summary>
    /// Worth is set so high that MaxAmount decides, which gives two bundles worth 3 coins. The pays
    /// multiply that: 3 for a position, 6 for an order, 30 for a returned plane and 300 for a
    /// ship's first step. One position per order means that filling it completes the order.
    /// </summary>
    static OrderboardSlotType Board(int id, OrderBoardKind kind, double adChance = 0) => new()
    {
        Id = new(id), OrderBoardType = kind, Slot = [new()], CouponType = Coupon,
        PaymentType = Enum.GetValues<OrderPaymentType>(), AllowPurchaseOfMissingResources = true,
        ProvideOrderHelpActionCounterId = new(Helps), ProvideHelpReward = [new(Coins, 50)],
        Orders = new()
        {
            Sizes = [new() { MinPositions = 1, MaxPositions = 1, Worth = 99, MaxAmount = 2, AdChance = adChance }],
            PositionPay = new() { Coins = 1 }, OrderPay = new() { Coins = 2 }, ReturnPay = new() { Coins = 10 },
            StepPay = kind == OrderBoardKind.Ship ? [new() { Coins = 100 }, new() { Coins = 1000 }] : [],
            Cooldown = Cooldown, DismissCooldown = Cooldown, Duration = Duration,
        },
    };
}
