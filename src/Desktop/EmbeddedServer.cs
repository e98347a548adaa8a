/*
 * Starts a game server on a background task and holds it until disposal. The constructor returns
 * at once; the address, the problem and the restore time are all read from the state of that one
 * task. A game's own server keeps retrying while its world can't be opened, whereas a serving
 * process gives up at the first failure and returns an exit code. Disposal ends the retries, waits
 * for the start to settle and then shuts down the server if there is one.
 */
using System.Globalization;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Desktop;

/// <summary>The server that comes with the game: within it for a lone player, or by itself for several.</summary>
sealed class EmbeddedServer : IOwnWorld, IDisposable
{
    static readonly TimeSpan RetryDelay = TimeSpan.FromSeconds(2);

    static readonly RepeatFilter repeats = new(TimeProvider.System);

    readonly Folders folders;
    readonly CancellationTokenSource stopping = new();
    /// <summary>
    /// Completes with the running server, or carries whatever stopped the start, including a
    /// failure to load the design or read a certificate.
    /// </summary>
    readonly Task<GameServer> starting;
    WorldException? obstacle;
    DateTimeOffset? restoredFrom;

    /// <param name="port">0 for any that is free.</param>
    public EmbeddedServer(
        CommandLine options, Folders folders, Task<DesignData> design, int port = 0, TimeProvider? clock = null)
    {
        this.folders = folders;
        Folder = folders.Within("world");
        // Folder must be set before this, as the task reads it from another thread. The options
        // are built once, so each retry uses the same certificates. A given certificate file fills
        // one role: self-made, it is offered as the world's own; otherwise it is passed as the
        // named one.
        starting = Task.Run(async () => await StartAsync(isPatient: !options.IsServer, new()
        {
            Design = await design,
            DataFolder = Folder,
            Port = port,
            Certificate = options.IsServer ? OwnCertificate(options) : null,
            NamedCertificate = Given(options) is { IsSelfMade: false } named ? named : null,
            Version = Device.Of(CultureInfo.InvariantCulture, typeof(EmbeddedServer).Assembly).NumericVersion,
            IsBehindProxy = options.HasProxy,
            Proxy = options.Proxy,
            DeveloperMode = options.IsForDevelopers,
            TakesTestReceipts = options.HasTestStore,
            Restored = saved => restoredFrom = saved,
            Time = clock ?? new ComputerTime(),
            Log = options.IsServer ? TellHostOnce : Log.Error<GameServer>,
            Journal = options.IsServer ? TellHost : _ => { },
        }));
    }

    public string Folder { get; }

    /// <summary>
    /// While the start is being retried this tells the latest obstacle; once the server runs, only
    /// the server's own answer counts, though the old obstacle is still stored.
    /// </summary>
    public WorldProblem? Problem =>
        starting.IsCompletedSuccessfully ? starting.Result.Problem : obstacle?.Problem;

    /// <summary>
    /// The callback sets the value during the start, so it is shown only after that has succeeded.
    /// </summary>
    public DateTimeOffset? RestoredFrom => starting.IsCompletedSuccessfully ? restoredFrom : null;

    /// <summary>For the game that it belongs to. Known once it has started.</summary>
    public Task<ServerAddress> Address => field ??= AddressAsync();

    /// <summary>Serves until somebody stops the program.</summary>
    public static async Task<int> ServeAsync(
        CommandLine options, Folders folders, Task<DesignData> design, WorldLock worldLock)
    {
        var stopped = new TaskCompletionSource();
        using var signals = new ShutdownSignals(() => stopped.TrySetResult());
        using var server = new EmbeddedServer(options, folders, design, port: options.Port ?? UsualPorts.Game);
        try
        {
            var started = await server.starting;
            worldLock.Server = started.OwnersAddress;
            Console.WriteLine($"{Invitation.To(started)}\n");
            Console.WriteLine($"The world lies in {server.Folder}\n");
        }
        catch (Exception obstacle) when (obstacle is WorldException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine(
                $"{obstacle.Message}\nThe world lies in {server.Folder}, or with --data DIR in another folder.");
            return 1;
        }
        catch (Exception exception) when (exception is IOException or ContentException)
        {
            Console.Error.WriteLine(exception.Message);
            return 1;
        }
        // A signal that came during the start has already completed this task, so the program then
        // ends without waiting.
        await stopped.Task;
        return 0;
    }

    /// <summary>Lets go of the world, with everything in it saved.</summary>
    public void Dispose()
    {
        new WorldLock(folders).TellEnd();
        stopping.Cancel();
        // Unlike Wait, WaitAny doesn't throw if the start failed or was cancelled. Cancelling only
        // cuts short the pause between tries, so a try under way may still yield a server, which
        // the next line closes.
        Task.WaitAny(starting);
        if (starting.IsCompletedSuccessfully) starting.Result.DisposeAsync().AsTask().Wait();
        stopping.Dispose();
    }

    static void TellHost(string line) => Log.ToConsole($"{TimeProvider.System.GetUtcNow():u} {line}");

    /// <summary>What goes wrong, such as a full disk, can go wrong with each request.</summary>
    static void TellHostOnce(string error)
    {
        // The lock covers only the filter, which all servers of the process share; writing happens
        // outside it.
        lock (repeats)
            if (!repeats.ShouldPass(new(LogLevel.Error, nameof(GameServer), error))) return;
        TellHost(error);
    }

    static ServerCertificate? Given(CommandLine options) =>
        options is { IsServer: true, Certificate: { } file } ? ServerCertificate.Read(file) : null;

    /// <summary>Players know the world by it, so no other takes its place.</summary>
    ServerCertificate OwnCertificate(CommandLine options)
    {
        var given = Given(options) is { IsSelfMade: true } selfMade ? selfMade : null;
        var own = ServerCertificate.OfWorld(Folder, first: given);
        // Different fingerprints mean that the world kept another certificate than the one
        // offered.
        if (given is not null && given.Fingerprint != own.Fingerprint)
            TellHost($"No authority vouches for {options.Certificate}, so it isn't shown: players know this world by "
                + "certificate.pem in its folder. If they know the other one, put it in the place of that.");
        return own;
    }

    /// <param name="isPatient">Whether to wait until the world can be opened.</param>
    async Task<GameServer> StartAsync(bool isPatient, ServerOptions options)
    {
        while (true)
        {
            try
            {
                return await GameServer.Start(options);
            }
            catch (WorldException cause) when (isPatient)
            {
                // Stored before the pause, so that Problem can tell it meanwhile. Other exceptions
                // end the start even for a patient caller.
                obstacle = cause;
                await Task.Delay(RetryDelay, stopping.Token);
            }
        }
    }

    async Task<ServerAddress> AddressAsync() => (await starting).OwnersAddress;
}
