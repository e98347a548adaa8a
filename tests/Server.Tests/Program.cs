/*
 * Runs the xUnit tests unless the arguments are exactly "serve" and a folder; then it hosts a game
 * server on that folder, prints its address and waits until the process is killed.
 */
using Xunit.MicrosoftTestingPlatform;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Runs the tests, or a server that a test may kill.</summary>
static class Program
{
    static async Task<int> Main(string[] arguments)
    {
        if (arguments is not ["serve", var folder])
            return await TestPlatformTestFramework.RunAsync(
                arguments, SelfRegisteredExtensions.AddSelfRegisteredExtensions);

        await using var server = await GameServer.Start(new()
        {
            Design = TestDesign.Game,
            DataFolder = folder,
            DeveloperMode = true,
        });
        Console.WriteLine(server.Address);
        // This wait never ends, so the server is not disposed here.
        await Task.Delay(Timeout.Infinite);
        return 0;
    }
}
