using Microsoft.Extensions.Hosting;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Leaves signals such as Ctrl+C to the game. The default host lifetime would swallow them.</summary>
sealed class EmbeddedLifetime : IHostLifetime
{
    public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;
    public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
}
