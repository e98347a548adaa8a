using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Network;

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
    public void A_connection_that_breaks_while_the_time_is_asked_is_no_error()
    {
        using var island = new TestIsland();
        var syncs = 0;
        island.Events.AddListener<TimeSyncedEvent>(_ => syncs++);
        island.Wire.IsSilent = true;
        island.Events.SendEvent(new ApplicationDidEnterForegroundEvent());
        island.Wire.Cut();
        island.Wire.IsSilent = false;
        island.Player.Until(() => syncs > 0, what: "the time of the next login");
        Assert.Empty(island.Errors);
    }
}
