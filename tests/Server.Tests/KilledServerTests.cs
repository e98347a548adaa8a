using System.Diagnostics;
using System.Net.WebSockets;

namespace Kestrel.Tidewood.Server.Tests;

public class KilledServerTests
{
    const int Kills = 4, AnswersBeforeKill = 3;

    [Fact]
    public async Task Nothing_answered_is_lost_and_nothing_asked_again_is_paid_twice()
    {
        var folder = Directory.CreateTempSubdirectory("tidewood");
        var random = new Random(7);
        var coins = TestDesign.StartCoins;
        for (var kills = 0; kills < Kills; kills++)
        {
            var serve = new ProcessStartInfo(Environment.ProcessPath!, ["serve", folder.FullName])
            {
                RedirectStandardOutput = true,
            };
            using var process = Process.Start(serve)!;
            try
            {
                var address = await process.StandardOutput.ReadLineAsync(TestContext.Current.CancellationToken);
                await using var client = await TestClient.Join(new(address!));
                // However slow the start was, each process repeats the last request and answers new ones.
                for (var answers = 0; answers < AnswersBeforeKill; answers++)
                    await AddCoin(client);

                await using var killer = new Timer(_ => process.Kill(), null, random.Next(100), Timeout.Infinite);
                await Assert.ThrowsAsync<WebSocketException>(async () =>
                {
                    while (true)
                        await AddCoin(client);
                });
            }
            finally
            {
                process.Kill();
                await process.WaitForExitAsync(TestContext.Current.CancellationToken);
            }
        }
        folder.Delete(recursive: true);

        // Each coin has its own key: after a kill the last one is asked for again.
        async Task AddCoin(TestClient client)
        {
            var answer = await client.Ask(TestDesign.Add(TestDesign.Coins, 1), key: coins);
            Assert.Equal(++coins, answer.Item.Single().Amount);
        }
    }
}
