namespace Kestrel.Tidewood.Server.Tests;

public class DamagedWorldTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(5000)]
    public async Task A_damaged_world_goes_on_from_its_copy(int damagedFrom)
    {
        await using var server = await TestServer.Start();
        await using (var client = await server.Join())
            await client.Ask(TestDesign.Add(TestDesign.Coins, 5));

        var file = Path.Combine(server.Folder.FullName, "world.db");
        await server.Restart(() =>
        {
            using var world = File.OpenWrite(file);
            world.Position = damagedFrom;
            world.Write(new byte[4000]);
        });

        await using var later = await server.Join();
        var answer = await later.Ask(TestDesign.Add(TestDesign.Coins, 1));
        Assert.Equal(TestDesign.StartCoins + 6, answer.Item.Single().Amount);
        Assert.Contains("damaged", Assert.Single(server.Errors));
        Assert.True(File.Exists($"{file}.damaged"));
        server.Errors.Clear();
    }
}
