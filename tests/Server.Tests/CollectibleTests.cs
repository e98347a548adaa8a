/*
 * Plays the spawn zones and the treats of CollectibleDesign through a connected client. Each test
 * starts its own server and moves its clock by hand, partly while the server is off, so that what
 * has spawned must follow from the stored state and the time gone by.
 */
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Server.Tests.CollectibleDesign;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

public sealed class CollectibleTests
{
    /// <summary>
    /// One point lies there from the start and each full period adds one: 298 seconds leave 1, 300
    /// make 2, 600 make 3. Fifty periods still give 3, the most that Beach holds.
    /// </summary>
    [Theory]
    [InlineData(Period - 2, 1)]
    [InlineData(Period, 2)]
    [InlineData(2 * Period, 3)]
    [InlineData(50 * Period, 3)]
    [InlineData(28 * 24 * 3600, 1)] // The next run begins anew.
    public async Task Each_period_adds_to_a_zone_until_it_is_full(int seconds, int lying)
    {
        await using var server = await TestServer.Start(CollectibleDesign.Game);
        await (await server.Join()).Ask(Info);

        await server.Restart(() => server.Time.Advance(TimeSpan.FromSeconds(seconds)));
        // Only Beach is listed, since the other two zones need a manual start that nobody has
        // asked for.
        var system = Assert.Single((await (await server.Join()).Ask(Info)).SpawnSystem);

        Assert.Equal(lying, Assert.Single(system.Zone).Slot.DistinctBy(slot => slot.SpawnPointId).Count());
        Assert.True(system.NextSpawnTime > server.Now);
    }

    [Fact]
    public async Task A_point_pays_once_a_skip_costs_the_time_left_and_the_end_of_the_event_takes_the_rest()
    {
        await using var server = await TestServer.Start(CollectibleDesign.Game);
        var player = await server.Join();
        // Cove stays empty until it is started, so this has to come before the first collecting.
        await player.Ask(Start(Cove));

        Assert.Contains(Item(Coins, StartCoins + 7), (await player.Ask(Collect(Cove, 5))).Item);
        // Starting the zone again is accepted but doesn't refill it, so the point can't be
        // collected twice.
        await player.Ask(Start(Cove));
        Assert.Equal(StatusCode.InvalidSpawnPointId, await player.Refuse(Collect(Cove, 5)));

        // No time has passed since the collecting, so the skip costs the price of a whole period,
        // taken from 10 gems.
        var skipped = await player.Ask(new SkipSpawnSystemCooldownRequest { SpawnSystemId = Shells });
        Assert.Contains(Item(Gems, 10 - Prices.Skip(CollectibleDesign.Game, Period)), skipped.Item);
        Assert.Single(skipped.SpawnSystem.Zone.Single(zone => zone.ZoneId == Cove).Slot);

        await server.Restart(() => server.Time.Advance(TimeSpan.FromDays(3)));
        Assert.Equal(StatusCode.EventIsNotRunning, await (await server.Join()).Refuse(Collect(Cove, 5)));
    }

    [Fact]
    public async Task A_day_has_one_letter_and_so_many_claims_and_a_doubled_reward_is_paid_as_shown()
    {
        await using var server = await TestServer.Start(CollectibleDesign.Game);
        var player = await server.Join();
        await player.Ask(new PlayerGameStateRequest());
        // The state is asked for a second time to show that another visit on the same day doesn't
        // bring another letter.
        var letters = (await player.Ask(new PlayerGameStateRequest())).InboxMessage;
        Assert.Single(letters, letter => letter.MessageType == InboxMessageType.FreeLuckyTreatMessage);

        await player.Ask(new ClaimLuckyTreatRequest());
        Assert.Equal(StatusCode.PlayerActionCounterLimitReached, await player.Refuse(new ClaimLuckyTreatRequest()));

        // The container pays 5 coins and the chance of doubling is 1, so the answer must show 10
        // and the inventory must grow by the same 10.
        var used = await player.Ask(Use(Treat, 1));
        Assert.Equal(new() { Item = Item(Coins, 10), IsDoubledReward = true }, Assert.Single(used.Rewards));
        Assert.Contains(Item(Coins, StartCoins + 10), used.Item);
    }
}
