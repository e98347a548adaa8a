using Kestrel.Tidewood.Engine.Time;

namespace Kestrel.Tidewood.Game.Tests.Services;

public sealed class ClockTests
{
    [Fact]
    public void A_game_that_slept_asks_for_the_time()
    {
        using var island = new TestIsland();
        island.Server.Advance(8 * 3600);
        island.Player.RunFor(2);
        Assert.Equal(island.Server.Time.GetUtcNow().ToUnixTimeSeconds(), island.Get<ITimeService>().CurrentUtcTimestampInt);
    }
}
