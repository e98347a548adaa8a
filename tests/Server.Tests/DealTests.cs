/*
 * Plays through daily deals, hot deals and exchanges against a server whose clock the tests move
 * by hand. Each test starts a server, joins as a player, buys by request and reads from the
 * answers which deals are left, how often they were bought and what the player holds. Ask is used
 * where a request should succeed, Refuse where its status code is wanted. The deals and the length
 * of a Period come from ShopDesign.
 */
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Server.Tests.ShopDesign;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

public sealed class DealTests
{
    [Fact]
    public async Task A_new_draw_resets_its_own_limits_and_leaves_out_what_is_used_up_owned_or_over()
    {
        await using var server = await TestServer.Start(ShopDesign.Game);
        var player = await server.Join();
        var groups = (await player.Ask(new PlayerGameStateRequest())).DealContainerGroup;
        Assert.Equal([0, 1, 2, 3, 4], groups.Select(group => group.DailyDealsGroupId));
        Assert.Equal([Twice, OnceEver, ForWheat, ForVideo, Unique, AtTheFair], Ids(groups[0]));

        // This uses up Twice for the present draw and OnceEver for good, and makes the player own
        // Unique, so that the next draw has a reason to treat each of them differently.
        foreach (var deal in (int[])[Twice, Twice, OnceEver, Unique]) await player.Ask(BuyDaily(deal));
        Assert.Equal(StatusCode.DailyDealContainerStackSizeReached, await player.Refuse(BuyDaily(Twice)));

        server.Time.Advance(TimeSpan.FromSeconds(Period));
        // The draw has run out, so even a deal that was never bought is refused.
        Assert.Equal(StatusCode.InvalidDailyDealContainerId, await player.Refuse(BuyDaily(ForVideo)));

        await server.Restart(() => server.Time.Advance(TimeSpan.FromDays(1)));
        player = await server.Join();
        var next = (await player.Ask(DailyInfo)).DealContainerGroup;
        Assert.Equal([Twice, ForWheat, ForVideo], Ids(next));
        Assert.Equal(server.Now + Period, next.ReRollTimestamp);
        var twice = next.AvailableContainers.Single(deal => deal.DailyDealContainerId == Twice);
        // The total still counts both purchases, but the count of the new draw is back at 0 of 2.
        Assert.Equal((2, 0, 2), (twice.PurchaseAmount, twice.TempPurchaseAmount, twice.TempMaxPurchaseAmount));
    }

    [Fact]
    public async Task A_level_adds_to_the_present_deals_and_an_early_draw_costs_the_time_left()
    {
        await using var server = await TestServer.Start(ShopDesign.Game);
        var player = await server.Join();
        await player.Ask(DailyInfo);
        await player.Ask(BuyDaily(Twice));
        await player.Ask(new PlayerLevelUpRequest());

        var grown = (await player.Ask(DailyInfo)).DealContainerGroup;
        Assert.Contains(Later, Ids(grown));
        // The purchase from before the level still counts, so the new deal has joined the present
        // draw and not started another.
        Assert.Equal(1, grown.AvailableContainers.Sum(deal => deal.TempPurchaseAmount));

        server.Time.Advance(TimeSpan.FromSeconds(Period - 61));
        var drawn = await player.Ask(new RefreshDailyDealContainerRequest());
        // 61 seconds of the Period are left, which cost 2 of the 11 gems.
        Assert.Contains(Item(Gems, 11 - 2), drawn.Item);
        Assert.Equal(server.Now + Period, drawn.DealContainerGroup.ReRollTimestamp);
        Assert.Equal(0, drawn.DealContainerGroup.AvailableContainers.Sum(deal => deal.TempPurchaseAmount));
    }

    /// <summary>
    /// One Period after the purchase the gift is still away, and after two it is listed again.
    /// </summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public async Task A_free_gift_returns_after_its_cooldown(int periods, bool isBack)
    {
        await using var server = await TestServer.Start(ShopDesign.Game);
        var player = await server.Join();
        await player.Ask(HotInfo);
        await player.Ask(BuyHot(Gift));

        server.Time.Advance(TimeSpan.FromSeconds(periods * Period));

        var deals = (await player.Ask(HotInfo)).AvailableContainers.Select(deal => deal.HotDealContainerId);
        Assert.Equal(isBack ? [Gift, Hot] : [Hot], deals);
    }

    [Fact]
    public async Task Exchanges_are_listed_by_level_until_they_are_used_up_and_only_limited_ones_are_counted()
    {
        await using var server = await TestServer.Start(ShopDesign.Game);
        var player = await server.Join();
        await player.Ask(BuyExchange(Pack));

        var bought = await player.Ask(BuyExchange(Limited));

        // Limited is gone after a single purchase. Pack was bought as well, but it stays on the
        // list and is missing from the counted ones below.
        Assert.Equal([Pack, ForGuilds, OfAChain], bought.AvailableContainers);
        Assert.Equal(new() { ContainerId = Limited, Amount = 1 }, Assert.Single(bought.BoughtContainers));
        Assert.Contains(Item(Coins, StartCoins + 400), bought.Item);
        Assert.Contains(Item(Gems, 2), bought.Item);
        await player.Ask(Add(Gems, 2));
        Assert.NotEqual(StatusCode.Ok, await player.Refuse(BuyExchange(OfAChain)));
    }

    /// <summary>
    /// Sorted, so that the tests compare which deals were drawn and not their order. A deal drawn
    /// twice would still show.
    /// </summary>
    static IEnumerable<int> Ids(DailyDealContainerGroupParam group) =>
        group.AvailableContainers.Select(deal => deal.DailyDealContainerId).Order();
}
