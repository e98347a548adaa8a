using System.Runtime.InteropServices;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Server;

namespace Kestrel.Tidewood.Desktop;

/// <summary>The server that comes with the game: within it for a lone player, or by itself for several.</summary>
static class OwnServer
{
    const int UsualPort = 8080;

    /// <param name="port">0 for any that is free.</param>
    public static Task<GameServer> StartAsync(CommandLine options, Folders folders, Task<DesignData> design, int port = 0) =>
        Task.Run(async () => await GameServer.Start(new()
        {
            Design = await design,
            DataFolder = Path.Combine(folders.Data, "world"),
            Port = port,
            DeveloperMode = options.IsForDevelopers,
            Log = Log.Error<GameServer>,
        }));

    /// <summary>Serves until somebody stops the program.</summary>
    public static async Task<int> ServeAsync(CommandLine options, Folders folders, Task<DesignData> design)
    {
        var stopped = new TaskCompletionSource();
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
        await using var server = await StartAsync(options, folders, design, options.Port ?? UsualPort);
        Console.WriteLine($"Come in with ./play --server {server.Address}");
        await stopped.Task;
        return 0;

        void Stop(PosixSignalContext signal)
        {
            signal.Cancel = true;
            stopped.TrySetResult();
        }
    }
}
