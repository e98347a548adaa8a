/*
 * Checks that a request sent again under the same key is answered without being carried out twice,
 * and for how long the server remembers that.
 */
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

public class RepeatedRequestTests
{
    [Fact]
    public async Task A_repeated_request_gets_its_answer_with_the_totals_of_today()
    {
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        await client.Ask(Add(Coins, 10), key: 1);
        await client.Ask(Add(Coins, 1), key: 2);
        // The repeat adds nothing, but its answer shows the present total: 11 more coins, not the
        // 10 of the first answer and not 21.
        Assert.Equal(StartCoins + 11, (await client.Ask(Add(Coins, 10), key: 1)).Item.Single().Amount);
    }

    [Fact]
    public async Task A_key_is_good_for_one_request_of_one_player()
    {
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        await client.Ask(Add(Coins, 10), key: 1);
        // The key is taken by a request with other content, so this one is refused. Another player
        // can still use key 1.
        Assert.Equal(StatusCode.InvalidData, (StatusCode)(await client.Try(Add(Coins, 20), key: 1)).StatusCode);

        await using var other = await server.Join("other");
        Assert.Equal(StartCoins + 20, (await other.Ask(Add(Coins, 20), key: 1)).Item.Single().Amount);
    }

    [Fact]
    public async Task Old_answers_are_forgotten_but_never_the_latest()
    {
        await using var server = await TestServer.Start();
        await using (var client = await server.Join())
            for (var key = 1; key <= 300; key++)
                await client.Ask(Add(Coins, 1), key);
        server.Time.Advance(TimeSpan.FromHours(2));

        await using var again = await server.Join();
        // After two hours key 100 is still remembered and adds nothing, while key 1 is forgotten
        // and adds a coin again. Key 100 must be asked first, or its total would include that
        // coin.
        Assert.Equal(StartCoins + 300, (await again.Ask(Add(Coins, 1), key: 100)).Item.Single().Amount);
        Assert.Equal(StartCoins + 301, (await again.Ask(Add(Coins, 1), key: 1)).Item.Single().Amount);
    }
}
