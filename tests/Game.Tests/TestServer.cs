using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Server;
using Microsoft.Extensions.Time.Testing;

namespace Kestrel.Tidewood.Game.Tests;

/// <summary>The real server on loopback. Its world is in memory, its clock goes with the game's.</summary>
sealed class TestServer : IDisposable
{
    readonly GameServer running;

    public TestServer(DesignData design, Action<string> log) => running = Wait(GameServer.Start(new()
    {
        Design = design,
        DeveloperMode = true,
        Time = Time,
        Seed = 1,
        Log = log,
    }));

    public FakeTimeProvider Time { get; } = new(new(2030, 6, 1, 12, 0, 0, TimeSpan.Zero));

    public Uri Address => running.Address;

    public void Advance(double seconds) => Time.Advance(TimeSpan.FromSeconds(seconds));

    public void Dispose() => Wait(DisposeAsync());

    async Task<bool> DisposeAsync()
    {
        await running.DisposeAsync();
        return true;
    }

    static T Wait<T>(Task<T> task) => task.GetAwaiter().GetResult();
}
