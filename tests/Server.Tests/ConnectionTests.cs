namespace Kestrel.Tidewood.Server.Tests;

public class ConnectionTests
{
    [Fact]
    public async Task A_new_device_finds_a_new_player_and_finds_it_again()
    {
        await using var server = await TestServer.Start();
        await using (var client = await server.Join())
        {
            Assert.Equal(server.Time.GetUtcNow().ToUnixTimeMilliseconds(), (await client.Ask(new ServerTimeRequest())).SecondsSinceEpochMillis);
            await client.Ask(new SetKeyValueRequest { KeyValue = { new KeyValueParam { Key = "music", Value = "1" } } });
        }
        await server.Restart();

        await using var again = await server.Join();
        var state = await again.Ask(new PlayerGameStateRequest());
        Assert.Equal([new KeyValueParam { Key = "music", Value = "1" }], state.KeyValue);
        Assert.Equal(2, state.Item.Count);
        await using var other = await server.Join("other device");
        Assert.Empty((await other.Ask(new KeyValueInfoRequest())).KeyValue);
    }
}
