using System.Net;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Kestrel.Tidewood.Server.Network;
using Kestrel.Tidewood.Server.Network.Accounts;
using Microsoft.AspNetCore.Builder;
using Microsoft.Extensions.DependencyInjection;

namespace Kestrel.Tidewood.Server;

/// <summary>The running game server. Any number may run in one process, each with its own world.</summary>
public sealed class GameServer : IAsyncDisposable
{
    readonly WebApplication web;
    readonly CancellationTokenSource stopping = new();
    Task ticking = Task.CompletedTask;

    GameServer(WebApplication web) => this.web = web;

    /// <summary>Where clients on this machine find it, such as http://127.0.0.1:8080.</summary>
    public Uri Address => new($"http://{IPAddress.Loopback}:{new Uri(web.Urls.First()).Port}");

    /// <summary>Where the game of whoever owns the world finds it, and comes in as who has always been the owner.</summary>
    public ServerAddress OwnersAddress =>
        (Get<ServerOptions>().Certificate?.AddressAt($"{IPAddress.Loopback}", Address.Port) ?? new(Address)) with
        {
            OwnersId = Get<Devices>().OwnersId,
        };

    /// <summary>Where those on other computers find it. Empty if nobody shall come in from there.</summary>
    public IEnumerable<ServerAddress> AddressesForOthers => Get<ServerOptions>().Proxy is { } proxy
        ? [proxy]
        : (Get<ServerOptions>().NamedCertificate ?? Get<ServerOptions>().Certificate)?.AddressesAt(Address.Port) ?? [];

    /// <summary>Why changes can't be saved at the moment.</summary>
    public WorldProblem? Problem => Get<Database>().Problem?.Problem;

    /// <exception cref="WorldException">The world can't be opened.</exception>
    public static async Task<GameServer> Start(ServerOptions options)
    {
        try
        {
            var server = Create(options, _ => { });
            await server.Open();
            return server;
        }
        catch (Exception cause) when (WorldException.Of(cause) is { } reason)
        {
            throw reason;
        }
    }

    /// <summary>Also closes the database, which belongs to the container.</summary>
    public async ValueTask DisposeAsync()
    {
        await stopping.CancelAsync();
        await ticking;
        stopping.Dispose();
        await Get<Turns>().Take(() => Get<Sessions>().CloseAll("server stops"));
        var journal = Get<ServerOptions>().Journal;
        await WebHost.Stop(web);
        journal("The world is closed.");
    }

    /// <param name="addServices">Lets tests add features of their own.</param>
    internal static GameServer Create(ServerOptions options, Action<IServiceCollection> addServices)
    {
        if (options.DataFolder != null)
            PrivateFile.CloseToOthers(Directory.CreateDirectory(options.DataFolder).FullName);
        return new(WebHost.Build(options, services =>
        {
            services.AddGameServer(options);
            addServices(services);
        }));
    }

    /// <summary>Opens the world, runs what is overdue, and starts listening.</summary>
    internal async Task Open()
    {
        try
        {
            await Get<Turns>().Take(Get<WhoIsWho>().LearnOwner);
            await Get<Turns>().Take(() => Get<SetUp>().Run(Get<World>()));
            await WebHost.Start(web);
        }
        catch
        {
            await web.DisposeAsync();
            throw;
        }
        ticking = Get<Ticker>().Run(stopping.Token);
        Get<ServerOptions>().Journal($"The world is open at port {Address.Port}.");
    }

    internal T Get<T>() where T : notnull => web.Services.GetRequiredService<T>();
}
