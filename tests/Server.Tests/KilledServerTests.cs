using System.Diagnostics;
using System.Net.WebSockets;

namespace Kestrel.Tidewood.Server.Tests;

public class KilledServerTests
{
    const int MinKills = 3;
    static readonly TimeSpan MinTime = TimeSpan.FromSeconds(4);

    [Fact]
    public async Task Nothing_answered_is_lost_and_nothing_asked_again_is_paid_twice()
    {
        var folder = Directory.CreateTempSubdirectory("tidewood");
        var random = new Random(7);
        var coins = TestDesign.StartCoins;
        var time = Stopwatch.StartNew();
        for (var kills = 0; kills < MinKills || time.Elapsed < MinTime; kills++)
        {
            using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["serve", folder.FullName])
            {
                RedirectStandardOutput = true,
            })!;
            var address = new Uri((await process.StandardOutput.ReadLineAsync(TestContext.Current.CancellationToken))!);
            try
            {
                await using var client = await TestClient.Join(address);
                await using var killer = new Timer(_ => process.Kill(), null, random.Next(300), Timeout.Infinite);
                while (true)
                {
                    // Each coin has its own key: after a kill the last one is asked for again.
                    var answer = await client.Ask(TestDesign.Add(TestDesign.Coins, 1), key: coins);
                    Assert.Equal(++coins, answer.Item.Single().Amount);
                }
            }
            catch (WebSocketException)
            {
                await process.WaitForExitAsync(TestContext.Current.CancellationToken);
            }
        }
        Assert.True(coins > TestDesign.StartCoins + MinKills, "The server was killed before it could do anything.");
        folder.Delete(recursive: true);
    }
}
