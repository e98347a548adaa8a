using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Time.Testing;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>The real server on loopback, with a clock that tests move.</summary>
sealed class TestServer : IAsyncDisposable
{
    GameServer running = null!;

    public FakeTimeProvider Time { get; } = new(new(2030, 6, 1, 12, 0, 0, TimeSpan.Zero));
    public DirectoryInfo Folder { get; } = Directory.CreateTempSubdirectory("tidewood");

    /// <summary>What the server complained about. Nothing, unless a test provokes it.</summary>
    public ConcurrentQueue<string> Complaints { get; } = [];

    public Uri Address => running.Address;
    public Uri GameAddress => new($"ws://{Address.Authority}/game/client");
    public Uri NotificationAddress => new($"ws://{Address.Authority}/notification/client");

    public static async Task<TestServer> Start()
    {
        var server = new TestServer();
        await server.Run();
        return server;
    }

    public async Task Restart(Action? meanwhile = null)
    {
        await running.DisposeAsync();
        meanwhile?.Invoke();
        await Run();
    }

    public Task<TestClient> Join(string device = "device") => TestClient.Join(Address, device);

    public Task<string> SignIn(string device = "device") => TestClient.SignIn(Address, device);

    /// <summary>Does something inside the server, as a feature would.</summary>
    public Task<T> Inside<T>(Func<Parts, T> work) => running.Parts.Get<Turns>().Take(() => work(running.Parts));

    /// <summary>Everything the database holds, as text.</summary>
    public Task<string> ReadWorld() => Inside(server =>
    {
        var database = server.Get<Database>();
        var tables = database.Read($"SELECT name FROM sqlite_schema WHERE type = 'table'", row => row.GetString(0));
        return string.Join('\n',
            from table in tables
            where table != "sqlite_sequence"
            from row in database.Read(FormattableStringFactory.Create($"SELECT * FROM {table}"), ReadRow)
            select $"{table}: {row}");
    });

    public async ValueTask DisposeAsync()
    {
        await running.DisposeAsync();
        Folder.Delete(recursive: true);
        Assert.Empty(Complaints);
    }

    async Task Run() => running = await GameServer.Start(new()
    {
        Design = TestDesign.Game,
        DataFolder = Folder.FullName,
        DeveloperMode = true,
        Time = Time,
        Seed = 1,
        Log = Complaints.Enqueue,
    });

    static string ReadRow(SqliteDataReader row)
    {
        var values = new object[row.FieldCount];
        row.GetValues(values);
        return string.Join(" | ", values.Select(value => value is byte[] bytes ? Convert.ToHexString(bytes) : value));
    }
}
