using Microsoft.Extensions.Hosting;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Leaves the process to the game. A web server would take its signals: Ctrl+C wouldn't end it.</summary>
sealed class GuestLifetime : IHostLifetime
{
    public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;
    public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
}
