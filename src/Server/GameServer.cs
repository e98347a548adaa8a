using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Kestrel.Tidewood.Server.Network;
using Microsoft.AspNetCore.Builder;

namespace Kestrel.Tidewood.Server;

/// <summary>The running game server. Any number may run in one process, each with its own world.</summary>
public sealed class GameServer : IAsyncDisposable
{
    readonly WebApplication web;
    readonly CancellationTokenSource stopping = new();
    readonly Task ticking;

    GameServer(WebApplication web, Parts parts, ServerOptions options)
    {
        this.web = web;
        Parts = parts;
        ticking = Tick(options);
    }

    /// <summary>Where clients find it, such as http://127.0.0.1:8080.</summary>
    public Uri Address => new(web.Urls.First());

    internal Parts Parts { get; }

    public static async Task<GameServer> Start(ServerOptions options)
    {
        if (options.DataFolder != null)
            Directory.CreateDirectory(options.DataFolder);
        var database = new Database(new(options.DataFolder, options.Log));
        try
        {
            var parts = new Parts(options, options.Design, database);
            return new(await WebHost.Start(options, parts), parts, options);
        }
        catch
        {
            database.Dispose();
            throw;
        }
    }

    public async ValueTask DisposeAsync()
    {
        await stopping.CancelAsync();
        await ticking;
        stopping.Dispose();
        await Parts.Get<Turns>().Take(() => Parts.Get<Sessions>().CloseAll("server stops"));
        await WebHost.Stop(web);
        Parts.Get<Database>().Dispose();
    }

    /// <summary>Once a second, or once when somebody has moved the clock by a month.</summary>
    async Task Tick(ServerOptions options)
    {
        var (turns, dispatcher) = (Parts.Get<Turns>(), Parts.Get<Dispatcher>());
        while (!stopping.IsCancellationRequested)
        {
            await Task.Delay(TimeSpan.FromSeconds(1), options.Time, stopping.Token)
                .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            try
            {
                await turns.Take(dispatcher.CatchUpAll);
            }
            catch (Exception e)
            {
                options.Log($"Players can't catch up: {e}");
            }
        }
    }
}
