using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Server;

namespace Kestrel.Tidewood.Desktop;

/// <summary>The server that comes with the game: within it for a lone player, or by itself for several.</summary>
/// <param name="port">0 for any that is free.</param>
sealed class EmbeddedServer(
    CommandLine options, Folders folders, Task<DesignData> design, int port = 0, TimeProvider? clock = null)
    : IDisposable
{
    readonly Task<GameServer> starting = Task.Run(async () => await GameServer.Start(new()
    {
        Design = await design,
        DataFolder = Path.Combine(folders.Data, "world"),
        Port = port,
        DeveloperMode = options.IsForDevelopers,
        TakesTestReceipts = options.HasTestStore,
        Time = clock ?? TimeProvider.System,
        Log = Log.Error<GameServer>,
    }));

    /// <summary>Known once it has started.</summary>
    public Task<Uri> Address => field ??= AddressAsync();

    /// <summary>Serves until somebody stops the program.</summary>
    public static async Task<int> ServeAsync(CommandLine options, Folders folders, Task<DesignData> design)
    {
        var stopped = new TaskCompletionSource();
        using var signals = new ShutdownSignals(() => stopped.TrySetResult());
        using var server = new EmbeddedServer(options, folders, design, options.Port ?? UsualPorts.Game);
        try
        {
            Console.WriteLine($"Come in with ./play --server {await server.Address}");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ContentException)
        {
            Console.Error.WriteLine(exception.Message);
            return 1;
        }
        await stopped.Task;
        return 0;
    }

    /// <summary>Lets go of the world, with everything in it saved.</summary>
    public void Dispose()
    {
        Task.WaitAny(starting);
        if (starting.IsCompletedSuccessfully) starting.Result.DisposeAsync().AsTask().Wait();
    }

    async Task<Uri> AddressAsync() => (await starting).Address;
}
