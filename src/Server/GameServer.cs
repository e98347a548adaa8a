using System.Net;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Network;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Logging;

namespace Kestrel.Tidewood.Server;

/// <summary>The running game server. Any number may run in one process, each with its own world.</summary>
public sealed class GameServer : IAsyncDisposable
{
    readonly WebApplication web;
    readonly Parts parts;
    readonly Database database;
    readonly PeriodicTimer seconds;
    readonly Task ticking;

    GameServer(WebApplication web, Parts parts, Database database, TimeProvider time)
    {
        this.web = web;
        this.parts = parts;
        this.database = database;
        seconds = new(TimeSpan.FromSeconds(1), time);
        ticking = Tick();
    }

    /// <summary>Where clients find it, such as http://127.0.0.1:8080.</summary>
    public Uri Address => new(web.Urls.Single());

    public static async Task<GameServer> Start(ServerOptions options)
    {
        if (options.DataFolder != null)
            Directory.CreateDirectory(options.DataFolder);
        var database = new Database(options.DataFolder);
        var parts = new Parts(options, options.Design, database);

        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(IPAddress.Loopback, options.Port);
            kestrel.Limits.MaxRequestBodySize = 64 << 10;
        });
        builder.Services.AddRoutingCore();
        builder.Services.AddLogging(logging => logging.AddProvider(new WarningLog(options.Log)));

        var web = builder.Build();
        web.UseWebSockets();
        foreach (var feature in parts.Get<Features>().All)
            feature.Map(web);
        parts.Get<Sockets>().Map(web);
        await web.StartAsync();
        return new(web, parts, database, options.Time);
    }

    public async ValueTask DisposeAsync()
    {
        seconds.Dispose();
        await ticking;
        await parts.Get<Turns>().Take(() => parts.Get<Sessions>().CloseAll("server stops"));
        using (var patience = new CancellationTokenSource(TimeSpan.FromSeconds(2)))
            await web.StopAsync(patience.Token);
        await web.DisposeAsync();
        database.Dispose();
    }

    async Task Tick()
    {
        var (turns, dispatcher, players, sessions) = (parts.Get<Turns>(), parts.Get<Dispatcher>(), parts.Get<Players>(), parts.Get<Sessions>());
        while (await seconds.WaitForNextTickAsync())
            await turns.Take(() =>
            {
                foreach (var player in sessions.Players)
                    dispatcher.CatchUp(player);
            });
    }
}
