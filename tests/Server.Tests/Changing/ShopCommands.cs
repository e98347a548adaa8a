using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.ShopDesign;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class ShopCommands : ChangingCommands
{
    protected override DesignData Design => ShopDesign.Game;

    protected override ChangingCommand[] Cases =>
    [
        Arranged(scenario => WhenDue(scenario, DailyInfo)),
        Arranged(scenario => WhenDue(scenario, HotInfo)),
        new(BuyDaily(Twice))
        {
            Before = [DailyInfo, BuyDaily(Twice), BuyDaily(OnceEver), BuyDaily(ForVideo), BuyDaily(Unique)],
            Refused =
            {
                { BuyDaily(OnceEver), DailyDealContainerStackSizeReached },
                { BuyDaily(ForVideo), PlayerActionCounterLimitReached },
                { BuyDaily(Unique), DailyDealContainerRewardAlreadyOwned },
                { BuyDaily(ForWheat), NotEnoughResources },
                { BuyDaily(Later), InvalidDailyDealContainerId },
                { BuyDaily(99), InvalidDailyDealContainerId },
                { new DailyDealContainerInfoRequest { DailyDealsGroupId = 5 }, InvalidDailyDealsGroupName },
            },
        },
        new(new BuyDailyDealContainerRequest { Id = ForWheat, MissingItem = { Item(Wheat, 2) } })
        {
            Case = "with a shortfall", Before = [DailyInfo],
        },
        new(new RefreshDailyDealContainerRequest())
        {
            Before = [DailyInfo],
            Refused =
            {
                { new RefreshDailyDealContainerRequest { DailyDealsGroupId = 2 }, InvalidDailyDealContainerId },
            },
        },
        new(BuyHot(Hot))
        {
            Before = [HotInfo, BuyHot(Gift)],
            Refused = { { BuyHot(Gift), HotDealContainerStackSizeReached }, { BuyHot(3), InvalidHotDealContainerId } },
        },
        new(BuyExchange(Pack))
        {
            Before = [BuyExchange(Limited)],
            Refused =
            {
                { BuyExchange(Limited), InvalidPaymentMaxPurchaseAmount },
                { BuyExchange(ForGuilds), InvalidContainerCategory },
                { BuyExchange(TooHigh), PlayerLevelTooLow },
                { BuyExchange(99), InvalidContainerId },
            },
        },
        new(new SetDailyDealContainerRemainingTimeCheatRequest { RemainingSeconds = 5 }),
        new(new SetHotDealContainerRemainingTimeCheatRequest { RemainingSeconds = 5 }),
        new(new SetCommunityPageFreeGiftRemainingTimeCheatRequest { HotDealId = Gift, RemainingSeconds = 5 }),
    ];

    static Task<TRequest> WhenDue<TRequest>(Scenario scenario, TRequest request)
    {
        scenario.Wait(Period);
        return Task.FromResult(request);
    }
}
