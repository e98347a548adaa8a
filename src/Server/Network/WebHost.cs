using System.Net;
using System.Net.NetworkInformation;
using System.Text.Json;
using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>The web server around the game's: for this machine only, and no larger than it needs to be.</summary>
static class WebHost
{
    const int MaxRequestSize = 64 << 10;
    static readonly TimeSpan Silence = TimeSpan.FromSeconds(15), Patience = TimeSpan.FromSeconds(2);

    public static async Task<WebApplication> Start(ServerOptions options, Parts parts)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(IPAddress.Loopback, options.Port);
            if (options.Port == UsualPorts.Game)
                foreach (var port in FreePorts(UsualPorts.Accounts, UsualPorts.Notifications, UsualPorts.Highscores))
                    kestrel.Listen(IPAddress.Loopback, port);
            kestrel.Limits.MaxRequestBodySize = MaxRequestSize;
        });
        builder.Services.AddSingleton<IHostLifetime, GuestLifetime>();
        builder.Services.AddRoutingCore();
        builder.Services.AddLogging(logging => logging.AddProvider(new WarningLog(options.Log))
            .AddFilter("Microsoft.Extensions.Hosting", LogLevel.None)); // Whoever starts it hears of a failure anyway.

        var web = builder.Build();
        web.UseWebSockets(new() { KeepAliveInterval = Silence, KeepAliveTimeout = Silence });
        web.Use(RefuseNonsense);
        foreach (var feature in parts.Get<Features>().All)
            feature.Map(web);
        parts.Get<Sockets>().Map(web);
        await web.StartAsync();
        return web;
    }

    public static async Task Stop(WebApplication web)
    {
        using var patience = new CancellationTokenSource(Patience);
        await web.StopAsync(patience.Token);
        await web.DisposeAsync();
    }

    static IEnumerable<int> FreePorts(params int[] ports) =>
        ports.Except(IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Select(taken => taken.Port));

    static async Task RefuseNonsense(HttpContext context, RequestDelegate next)
    {
        try
        {
            await next(context);
        }
        catch (JsonException)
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
