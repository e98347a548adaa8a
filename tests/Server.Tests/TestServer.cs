/*
 * Runs a real GameServer on a temporary folder of its own, with a clock that stands under the
 * test's control. Start makes the object, lets the test prepare it and then calls Run, which turns
 * the properties into options and opens the server. Restart disposes the server and calls Run
 * again on the same folder and clock, so what survives is what was on disk. DisposeAsync ends it
 * all and fails the test if the server logged an error.
 */
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.DependencyInjection;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>The real server on loopback, with a clock that tests move.</summary>
sealed class TestServer(DesignData design) : IAsyncDisposable
{
    readonly ConcurrentBag<TestClient> clients = [];

    /// <summary>
    /// Null until Run has made it, and another object after each restart, so don't hold on to it
    /// across one.
    /// </summary>
    public GameServer Game { get; private set; } = null!;
    public Probe Probe { get; } = new();
    public ComputerClock Time { get; } = new();
    public DirectoryInfo Folder { get; } = Directory.CreateTempSubdirectory("tidewood");

    /// <summary>What the server logged. Nothing, unless a test provokes it.</summary>
    public ConcurrentQueue<string> Errors { get; } = [];

    /// <summary>Set it before the start to have the simulated people.</summary>
    public bool HasNeighbours { get; set; }

    /// <summary>
    /// Run reads these switches when it makes the options. A change while the server runs takes
    /// effect with the next Restart.
    /// </summary>
    public bool TakesTestReceipts { get; set; } = true;
    public bool IsForDevelopers { get; set; } = true;
    public bool IsBehindProxy { get; set; }
    public ServerAddress? Proxy { get; set; }
    public ServerCertificate? Certificate { get; set; }

    public int Now => (int)Time.GetUtcNow().ToUnixTimeSeconds();
    public Uri Address => Game.Address;
    public Uri GameAddress => new($"ws://{Address.Authority}/game/client");
    public Uri NotificationAddress => new($"ws://{Address.Authority}/notification/client");

    /// <summary>
    /// The preparation comes before Run, so it can set switches and use Folder, but Game and the
    /// addresses aren't there yet.
    /// </summary>
    public static async Task<TestServer> Start(DesignData? design = null, Action<TestServer>? prepare = null)
    {
        var server = new TestServer(design ?? TestDesign.Game);
        prepare?.Invoke(server);
        await server.Run();
        return server;
    }

    /// <summary>
    /// The action runs while the server is down: the time to move the clock, or to change files
    /// that an open database would hold.
    /// </summary>
    public async Task Restart(Action? meanwhile = null)
    {
        await Game.DisposeAsync();
        meanwhile?.Invoke();
        await Run();
    }

    /// <summary>The client is closed with the server at the latest.</summary>
    public async Task<TestClient> Join(string device = "device")
    {
        var client = await TestClient.Join(Address, device);
        clients.Add(client);
        return client;
    }

    public Task<string> SignIn(string device = "device") => TestClient.SignIn(Address, device);

    /// <summary>Does something inside the server, as a feature would.</summary>
    public Task<T> Inside<T>(Func<GameServer, T> work) => Game.Get<Turns>().Take(() => work(Game));

    public Task Inside(Action<GameServer> work) => Game.Get<Turns>().Take(() => work(Game));

    /// <summary>Everything the database holds except the time, as text.</summary>
    public Task<string> ReadWorld() => Inside(server =>
    {
        // A table's name can't be an SQL parameter, so it is written into the query text itself.
        // The clock is left out because it would differ between two readings of an otherwise equal
        // world.
        var database = server.Get<Database>();
        var tables = database.Read($"SELECT name FROM sqlite_schema WHERE type = 'table'", row => row.GetString(0));
        return string.Join('\n',
            from table in tables
            where table is not ("sqlite_sequence" or "clock")
            from row in database.Read(FormattableStringFactory.Create($"SELECT * FROM {table}"), ReadRow)
            select $"{table}: {row}");
    });

    public async ValueTask DisposeAsync()
    {
        // Clients go first, while there is a server to part from, and the folder goes after the
        // server, which has its database in it. The check for errors is last so that a failure
        // still leaves nothing behind.
        foreach (var client in clients)
            await client.DisposeAsync();
        await Game.DisposeAsync();
        Folder.Delete(recursive: true);
        Assert.True(Errors.IsEmpty, string.Join('\n', Errors));
    }

    Task Run()
    {
        // The seed is fixed, so that chance falls alike from one run of a test to the next.
        var options = new ServerOptions
        {
            Design = design,
            DataFolder = Folder.FullName,
            DeveloperMode = IsForDevelopers,
            IsBehindProxy = IsBehindProxy,
            Proxy = Proxy,
            TakesTestReceipts = TakesTestReceipts,
            HasNeighbours = HasNeighbours,
            Certificate = Certificate,
            Time = Time,
            Seed = 1,
            Log = Errors.Enqueue,
        };
        // Known before it opens: overdue jobs run while it does.
        Game = GameServer.Create(options, services => services.AddSingleton(Probe).AddFeature(typeof(ProbeFeature)));
        return Game.Open();
    }

    /// <summary>
    /// Bytes are shown as hex, such as 0AFF, because their own text would be just the type's name
    /// and hide a difference.
    /// </summary>
    static string ReadRow(SqliteDataReader row)
    {
        var values = new object[row.FieldCount];
        row.GetValues(values);
        return string.Join(" | ", values.Select(value => value is byte[] bytes ? Convert.ToHexString(bytes) : value));
    }
}
