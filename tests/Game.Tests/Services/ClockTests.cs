/*
 * Checks that the game's notion of server time keeps up when the server's clock moves on or is
 * corrected, and that a connection cut in the middle of the question leaves no error. Each test
 * builds its own TestIsland, changes the clock or the wire of its server, then lets the player run
 * so that the game can react before ITimeService is read.
 */
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Tests.Services;

public sealed class ClockTests
{
    [Fact]
    public void A_game_that_slept_asks_for_the_time()
    {
        using var island = new TestIsland();
        island.Server.Advance(8 * 3600);
        island.Player.RunFor(2);
        var serverTime = island.Server.Time.GetUtcNow().ToUnixTimeSeconds();
        Assert.Equal(serverTime, island.Get<ITimeService>().CurrentUtcTimestampInt);
    }

    [Fact]
    public void Nobody_waits_longer_because_the_computers_clock_is_put_right()
    {
        using var island = new TestIsland();
        island.Server.Time.Error = TimeSpan.FromDays(1);
        island.Player.RunFor(3);
        var field = island.Building("field-1");
        island.Finish(island.Get<IProductionService>().TryCollectProductAsync(field));
        island.Start(field, "wheat", portions: 2);
        var left = Left();
        // More than three seconds must be left, because the run below uses up three of them.
        Assert.True(left > 3);

        island.Server.Time.Error = TimeSpan.Zero;
        island.Player.RunFor(3);
        Assert.Equal(left - 3, Left(), tolerance: 1);

        // Reads both ends afresh at each call. If the correction moved only one of them, the
        // result would be off by a day, 86400 seconds, far beyond the tolerance of 1.
        double Left() => field.Get<TimerData>().EndTimestamp - island.Get<ITimeService>().CurrentUtcTimestampDouble;
    }

    [Fact]
    public void A_connection_that_breaks_while_the_time_is_asked_is_no_error()
    {
        using var island = new TestIsland();
        var syncs = 0;
        island.Events.AddListener<TimeSyncedEvent>(_ => syncs++);
        // Silence comes before the event, so that the question is still unanswered when the wire
        // is cut.
        island.Wire.IsSilent = true;
        island.Events.SendEvent(new ApplicationDidEnterForegroundEvent());
        island.Wire.Cut();
        island.Wire.IsSilent = false;
        island.Player.Until(() => syncs > 0, what: "the time of the next login");
        Assert.Empty(island.Errors);
    }
}
