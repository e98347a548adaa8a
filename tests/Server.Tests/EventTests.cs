/*
 * Tests the fair of EventDesign: handing in loaves while it runs, the letter that settles what is
 * left when it is over, and the fresh start of its next run. Cheat requests set up loaves and
 * points, and a restart with the clock moved on lets an event end or begin while the server is
 * down. Expected gems and coins follow from the thresholds and conversion rates of the design.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Server.Tests.EventDesign;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

public sealed class EventTests
{
    /// <summary>
    /// The ladder needs 10, 30, 60, 80, 110 … points, and pays 1, 10, 100, 10, 100 … gems. Everybody has the first 10.
    /// </summary>
    [Theory]
    [InlineData(19, 0, 29, 10, 1)]
    [InlineData(20, 0, 30, 30, 11)]
    [InlineData(69, 0, 79, 60, 111)]
    [InlineData(70, 0, 80, 80, 121)]
    [InlineData(80, 20, 30, 30, 11)]
    [InlineData(10, 20, 20, 10, 1)]
    [InlineData(500, 0, 110, 110, 221)]
    public async Task A_delivery_pays_every_threshold_that_it_passes(
        int held, int asked, int points, int threshold, int gems)
    {
        await using var server = await TestServer.Start(EventDesign.Game);
        var player = await server.Join();
        await player.Ask(new AddItemsCheatRequest { Item = { Item(Loaf, held) }, IgnoreLimits = true });

        // Zero asks for all, up to the cap of 100. Of 500 loaves 100 are taken, which makes 110
        // points and 1 + 10 + 100 + 10 + 100 = 221 gems. Asking for 20 with 10 held delivers just
        // the 10.
        var state = (await player.Ask(Deliver(asked))).Threshold;

        Assert.Equal((points, threshold), (state.Points, state.Threshold));
        var items = (await player.Ask(new InventoryInfoRequest())).Item;
        Assert.Contains(Item(Gems, 10 + gems), items);
        // The first 10 points cost no loaves, so points - 10 loaves are gone.
        Assert.Equal(10 + held - points, items.Where(item => item.BalancingId == Loaf.Id).Sum(item => item.Amount));
    }

    /// <summary>
    /// Loaves count as delivered as far as they reach a threshold, and the others become 2 coins
    /// each. From 0 points, 60 of 79 loaves bring 1 + 10 + 100 gems and 4 candles. The 19 left and
    /// the candles, at 5 coins each, make 38 + 20 = 58 coins.
    /// </summary>
    [Theory]
    [InlineData(0, 9, 0, 18)]
    [InlineData(0, 79, 111, 58)]
    [InlineData(35, 25, 100, 0)]
    [InlineData(null, 19, 0, 38)]
    [InlineData(null, 21, 11, 22)]
    public async Task Points_that_were_not_handed_in_bring_their_prizes_by_letter_when_the_event_is_over(
        int? delivered, int held, int gems, int coins)
    {
        await using var server = await TestServer.Start(EventDesign.Game);
        var player = await server.Join();
        // Null leaves the player with the free 10 points, so 20 of 21 loaves reach 30. Setting 0
        // takes that start away.
        if (delivered is { } points)
            await player.Ask(new SetEventThresholdPointsCheatRequest { EventId = FairRun, Points = points });
        await player.Ask(new AddItemsCheatRequest { Item = { Item(Loaf, held) }, IgnoreLimits = true });

        await server.Restart(() => server.Time.Advance(TimeSpan.FromDays(4)));
        player = await server.Join();
        // Asked twice, so that a letter written anew for each request would show up as a second
        // one.
        await player.Ask(new PlayerGameStateRequest());
        var state = await player.Ask(new PlayerGameStateRequest());

        var letter = Assert.Single(state.InboxMessage,
            title => title.MessageType == InboxMessageType.EventResourceConversionMessage);
        var prizes = (await player.Ask(new ReadInboxMessageRequest { MessageId = letter.MessageId }))
            .MessageBody.AttachmentItem;
        Assert.Equal((gems, coins), (AmountOf(Gems), AmountOf(Coins)));
        Assert.DoesNotContain((await player.Ask(new InventoryInfoRequest())).Item,
            item => item.BalancingId == Loaf.Id && item.Amount > 0);

        long AmountOf(InventoryItemData item) =>
            prizes.Where(prize => prize.BalancingId == item.Id).Sum(prize => prize.Amount);
    }

    [Fact]
    public async Task After_a_month_without_the_server_the_next_run_is_on_and_begins_anew()
    {
        await using var server = await TestServer.Start(EventDesign.Game);
        var player = await server.Join();
        await player.Ask(new SetEventAsSeenRequest { EventId = FairRun });
        await player.Ask(new SetEventThresholdPointsCheatRequest { EventId = FairRun, Points = 35 });
        var first = (await player.Ask(new EventStateRequest())).Event[0];

        await server.Restart(() => server.Time.Advance(TimeSpan.FromDays(29)));
        var state = await (await server.Join()).Ask(new EventStateRequest());

        var run = Assert.Single(state.Event, run => run.StartTime <= server.Now);
        // The cycle lasts 28 days, so the second fair is on after 29, under a run of its own that
        // has not been seen.
        Assert.Equal((Fair, first.StartTime + 28 * Day, false), (run.BalancingId, run.StartTime, run.HasBeenSeen));
        // Only the id is set, so the 35 points of the first run are not carried over.
        Assert.Equal(new() { EventId = run.EventId }, Assert.Single(state.Threshold));
        Assert.InRange(state.UpdateTime, server.Now + 1, run.EndTime + 1);
    }
}
