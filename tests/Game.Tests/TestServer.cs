using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Server;
using Kestrel.Tidewood.Server.Tests;

namespace Kestrel.Tidewood.Game.Tests;

/// <summary>The real server. Its clock goes with the game's.</summary>
/// <param name="folder">Where its world outlives a restart; nothing keeps it in memory, which is faster.</param>
sealed class TestServer(DesignData design, string? folder, bool calendar, bool neighbours, Action<string> log,
    ServerCertificate? certificate = null) : IDisposable
{
    GameServer? running;

    public ComputerClock Time { get; } = new();

    /// <summary>Counts from the next start on.</summary>
    public bool TakesTestReceipts { get; set; } = true;

    public Uri Address => Running.Address;

    public string OwnersId => Running.OwnersAddress.OwnersId;

    GameServer Running => running ?? throw new InvalidOperationException("The server is down.");

    public void Start() => running = Run(() => GameServer.Start(new()
    {
        Design = design,
        DataFolder = folder,
        DeveloperMode = true,
        TakesTestReceipts = TakesTestReceipts,
        FollowsCalendar = calendar,
        HasNeighbours = neighbours,
        Certificate = certificate,
        Time = Time,
        Seed = 1,
        Log = log,
    }));

    public void Stop()
    {
        if (running is { } server) Run(async () =>
        {
            await server.DisposeAsync();
            return running = null;
        });
    }

    /// <summary>One of the files that it keeps.</summary>
    public string File(string name) =>
        Path.Combine(folder ?? throw new InvalidOperationException("It keeps none."), name);

    public void Restart()
    {
        Stop();
        Start();
    }

    /// <summary>The server's timers run in this call, outside the game's synchronization context.</summary>
    public void Advance(double seconds)
    {
        var game = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        Time.Advance(TimeSpan.FromSeconds(seconds));
        SynchronizationContext.SetSynchronizationContext(game);
    }

    public void Dispose() => Stop();

    /// <summary>Away from the game's thread, where its awaits would wait for a frame.</summary>
    static T Run<T>(Func<Task<T>> work) => Task.Run(work).GetAwaiter().GetResult();
}
