using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>A shop with room for every deal that can be drawn, and deals that change every ten minutes.</summary>
static class ShopDesign
{
    public const int Period = 600;

    public const int Twice = 1, OnceEver = 2, ForWheat = 3, ForVideo = 4, Unique = 5, Later = 6, AtTheFair = 7;

    public const int Gift = 1, Hot = 2;

    public const int Pack = 1, Limited = 2, ForGuilds = 3, OfAChain = 4, TooHigh = 5;

    public static DesignData Game { get; } = With(
        new()
        {
            FeatureUnlocks = [new() { Id = FeatureUnlockType.Shop }],
            Events = [new() { Id = new(1), Kind = EventKind.ThemedEvent }],
            Calendar = [new() { Id = new(1), Event = new(1), Days = 1 }],
            PlayerActionCounters = [new() { Id = new(90), Counter = 1 }],
            AdvertisementPlacements = [new() { Id = AdvertisementPlacement.DailyDeal, ActionCounterId = new(90) }],
            DealSlotAmounts =
            [
                new()
                {
                    Id = new(1), HotDealRefreshTimer = Period,
                    PlayerLevels =
                    [
                        new()
                        {
                            DailyDealSlots =
                            [
                                new() { DailyDealCategory = DailyDealCategory.SC, Amount = 9 },
                                new() { DailyDealCategory = DailyDealCategory.Advertisement, Amount = 1 },
                            ],
                            HotDealSlots =
                            [
                                new() { HotDealCategory = HotDealCategory.CommunityPage, Amount = 1 },
                                new() { HotDealCategory = HotDealCategory.SC, Amount = 1 },
                            ],
                        },
                    ],
                },
            ],
            DailyDeals =
            [
                Daily(Twice) with { TempMaxPurchaseAmount = 2 },
                Daily(OnceEver) with { MaxPurchaseAmount = 1 },
                Daily(ForWheat) with { Cost = new(Wheat, 12) },
                Daily(ForVideo) with { Category = DailyDealCategory.Advertisement, Cost = null },
                Daily(Unique) with { NeedsInventoryCheck = true, Reward = new(Crate, 1) },
                Daily(Later) with { Requirement = new() { MinPlayerLevel = 2 } },
                Daily(AtTheFair) with { EventId = new(1) },
            ],
            HotDeals =
            [
                new()
                {
                    Id = new(Gift), Category = HotDealCategory.CommunityPage, CommunityPageCooldown = 2 * Period,
                    TempMaxPurchaseAmount = 1, Reward = new(Coins, 5),
                },
                new() { Id = new(Hot), Category = HotDealCategory.SC, Cost = new(Coins, 10), Reward = new(Loaf, 1) },
                new() { Id = new(3), Category = HotDealCategory.SC, Weight = 0 },
            ],
            ResourceExchangeContainers =
            [
                Exchange(Pack),
                Exchange(Limited) with { MaxPurchaseAmount = 1 },
                Exchange(ForGuilds) with { Category = ResourceExchangeCategory.GuildResourceExchange },
                Exchange(OfAChain) with { Category = ResourceExchangeCategory.ChainOffer },
                Exchange(TooHigh) with { Requirements = new() { MinPlayerLevel = 2 } },
            ],
        },
        start: TestDesign.Game.Start with { Features = [FeatureUnlockType.Shop] });

    public static DailyDealContainerInfoRequest DailyInfo => new();

    public static HotDealContainerInfoRequest HotInfo => new();

    public static BuyDailyDealContainerRequest BuyDaily(int id) => new() { Id = id };

    public static BuyHotDealContainerRequest BuyHot(int id) => new() { Id = id };

    public static BuyResourceExchangeContainerRequest BuyExchange(int id) => new() { Id = id };

    static DailyDealType Daily(int id) => new()
    {
        Id = new(id), Category = DailyDealCategory.SC, RefreshTimer = Period,
        Cost = new(Coins, 10), Reward = new(Loaf, 1),
    };

    static ResourceExchangeContainerType Exchange(int id) =>
        new() { Id = new(id), Cost = [new(Gems, 4)], Reward = [new(Coins, 200)] };
}
