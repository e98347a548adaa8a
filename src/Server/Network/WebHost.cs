using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Text.Json;
using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.HttpOverrides;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>A minimal web server, on the loopback address unless other computers shall come in.</summary>
static class WebHost
{
    const int MaxRequestSize = 64 << 10;

    /// <summary>How a client came is its own affair: it only decides by which addresses it is sent on.</summary>
    const ForwardedHeaders HowItCame = ForwardedHeaders.XForwardedHost | ForwardedHeaders.XForwardedProto;

    static readonly TimeSpan KeepAlive = TimeSpan.FromSeconds(15), StopTimeout = TimeSpan.FromSeconds(2);

    public static WebApplication Build(ServerOptions options, Action<IServiceCollection> addServices)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(options.Port, options);
            if (options.Port == UsualPorts.Game)
                foreach (var port in FreePorts(UsualPorts.Accounts, UsualPorts.Notifications, UsualPorts.Highscores))
                    kestrel.Listen(port, options);
            kestrel.Limits.MaxRequestBodySize = MaxRequestSize;
        });
        builder.Services.AddSingleton<SocketTransportFactory>().AddSingleton<IConnectionListenerFactory, Entrance>();
        builder.Services.AddSingleton<IHostLifetime, EmbeddedLifetime>();
        builder.Services.AddRoutingCore();
        builder.Services.AddLogging(logging => logging.AddProvider(new ErrorLog(options.Log))
            .AddFilter("Microsoft.Extensions.Hosting", LogLevel.None)); // A failed start is thrown to the caller.

        addServices(builder.Services);
        return builder.Build();
    }

    /// <exception cref="IOException">The port can't be opened.</exception>
    public static async Task Start(WebApplication web)
    {
        web.Use((context, next) =>
        {
            context.Features.Get<Visit>()?.Speak();
            return next(context);
        });
        // From here on scheme, host and remote address of a request are the client's, for everybody. Only what runs on
        // this machine is believed.
        var isBehindProxy = web.Services.GetRequiredService<ServerOptions>().IsBehindProxy;
        web.UseForwardedHeaders(new()
        {
            ForwardedHeaders = isBehindProxy ? HowItCame | ForwardedHeaders.XForwardedFor : HowItCame,
        });
        web.UseWebSockets(new() { KeepAliveInterval = KeepAlive, KeepAliveTimeout = KeepAlive });
        web.Use(RefuseWebPages);
        web.Use(MapErrorsToStatus);
        foreach (var feature in web.Services.GetRequiredService<Features>().All)
            feature.MapRoutes(web);
        web.Services.GetRequiredService<Sockets>().Map(web);
        try
        {
            await web.StartAsync();
        }
        catch (SocketException refusal)
        {
            var port = web.Services.GetRequiredService<ServerOptions>().Port;
            var hint = refusal.SocketErrorCode == SocketError.AccessDenied ? " Those below 1024 need a right for it." : "";
            throw new IOException($"Port {port} can't be opened: {refusal.Message}.{hint}", refusal);
        }
    }

    public static async Task Stop(WebApplication web)
    {
        using var timeout = new CancellationTokenSource(StopTimeout);
        await web.StopAsync(timeout.Token);
        await web.DisposeAsync();
    }

    static IEnumerable<int> FreePorts(params int[] ports) =>
        ports.Except(IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Select(taken => taken.Port));

    /// <summary>
    /// Only a browser names an origin, when some page sends a request. Otherwise any page could fill the world of a
    /// player who reads it.
    /// </summary>
    static Task RefuseWebPages(HttpContext context, RequestDelegate next)
    {
        if (context.Request.Headers.Origin.Count == 0)
            return next(context);
        context.Response.StatusCode = StatusCodes.Status403Forbidden;
        return Task.CompletedTask;
    }

    static async Task MapErrorsToStatus(HttpContext context, RequestDelegate next)
    {
        try
        {
            await next(context);
        }
        // A part of the body may claim a size beyond all numbers.
        catch (Exception e) when (e is JsonException or IOException { InnerException: OverflowException })
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
        }
        catch (Refused)
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
        }
        catch (BadHttpRequestException e)
        {
            context.Response.StatusCode = e.StatusCode;
        }
    }
}
