/*
 * Provides the least work that a request and a saved change can cost: a socket that sends every
 * frame back, and a SQLite table that takes a row per Save. Start brings up the web server first,
 * then the constructor opens the database in the given folder and prepares the insert. The two
 * halves share nothing, so callers time them apart and add the medians.
 */
using System.Net;
using System.Net.WebSockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;

namespace Kestrel.Tidewood.Server.Bench;

/// <summary>What the game server is built upon and nothing more: an echoing socket, a table.</summary>
sealed class RawServer : IAsyncDisposable
{
    readonly WebApplication web;
    readonly SqliteConnection database;
    readonly SqliteCommand insert;

    RawServer(WebApplication web, string folder)
    {
        this.web = web;
        database = new($"Data Source={Path.Combine(folder, "raw.db")};Pooling=False");
        database.Open();
        using var command = database.CreateCommand();
        // FULL makes each commit wait until the log is synced to disk, which belongs to the price
        // of a save. The table must not exist yet, so a folder serves only one raw server.
        command.CommandText = """
            PRAGMA locking_mode = EXCLUSIVE;
            PRAGMA journal_mode = WAL;
            PRAGMA synchronous = FULL;
            CREATE TABLE kept (id INTEGER PRIMARY KEY, data BLOB)
            """;
        command.ExecuteNonQuery();
        insert = database.CreateCommand();
        insert.CommandText = "INSERT INTO kept (data) VALUES (randomblob(200))";
    }

    public Uri Address => new(web.Urls.Single().Replace("http", "ws", StringComparison.Ordinal));

    public static async Task<RawServer> Start(string folder)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        // Port 0 lets the system choose a free one, so the address is known only after the start.
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, 0));
        var web = builder.Build();
        web.UseWebSockets();
        web.Run(Echo);
        await web.StartAsync();
        return new(web, folder);
    }

    public Task Save()
    {
        // No transaction is open, so each insert commits by itself, and it has finished when the
        // task is returned.
        insert.ExecuteNonQuery();
        return Task.CompletedTask;
    }

    public async ValueTask DisposeAsync()
    {
        await web.DisposeAsync();
        await insert.DisposeAsync();
        await database.DisposeAsync();
    }

    static async Task Echo(HttpContext context)
    {
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        // A frame above 4096 bytes goes back in several parts. The end mark is passed on with
        // each, so the client can join them again.
        var buffer = new byte[4096];
        while (true)
        {
            var frame = await socket.ReceiveAsync(buffer.AsMemory(), default);
            if (frame.MessageType == WebSocketMessageType.Close)
                return;
            await socket.SendAsync(buffer.AsMemory(0, frame.Count), frame.MessageType, frame.EndOfMessage, default);
        }
    }
}
