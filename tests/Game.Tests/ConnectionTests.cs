using Kestrel.Tidewood.Engine.Time;

namespace Kestrel.Tidewood.Game.Tests;

public sealed class ConnectionTests
{
    [Fact]
    public void A_new_player_comes_in()
    {
        using var island = new TestIsland();
        Assert.Equal(island.Server.Time.GetUtcNow().ToUnixTimeSeconds(), island.Get<ITimeService>().CurrentUtcTimestampInt);
    }
}
