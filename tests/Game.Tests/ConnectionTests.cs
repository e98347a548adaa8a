/*
 * Connects a player to a server through TestIsland and checks that the game's clock agrees with
 * the server's, also after eight hours, and that a request survives a broken connection.
 */
using Kestrel.Tidewood.Engine.Time;

namespace Kestrel.Tidewood.Game.Tests;

public sealed class ConnectionTests
{
    [Fact]
    public void A_new_player_comes_in_and_has_the_servers_time()
    {
        using var island = new TestIsland();
        Assert.Equal(island.Server.Time.GetUtcNow().ToUnixTimeSeconds(), island.Get<ITimeService>().CurrentUtcTimestampInt);
        island.Player.Sleep(TimeSpan.FromHours(8));
        Assert.Equal(island.Server.Time.GetUtcNow().ToUnixTimeSeconds(), island.Get<ITimeService>().CurrentUtcTimestampInt);
        Assert.Empty(island.Ask(new KeyValueInfoRequest()).KeyValue);
    }

    [Fact]
    public void A_request_that_meets_a_cut_wire_is_answered_on_the_next_connection()
    {
        using var island = new TestIsland();
        island.Wire.Cut();
        island.Ask(new SetKeyValueRequest { KeyValue = { new KeyValueParam { Key = "music", Value = "1" } } });
        // Finding the entry shows that the request sent after the cut did reach the server.
        Assert.Single(island.Ask(new KeyValueInfoRequest()).KeyValue);
    }
}
