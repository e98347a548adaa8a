using Microsoft.Extensions.Hosting;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Leaves the process to the game: a web server would answer its signals, and keep Ctrl+C from ending it.</summary>
sealed class GuestLifetime : IHostLifetime
{
    public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;
    public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
}
