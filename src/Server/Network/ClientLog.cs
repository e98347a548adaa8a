using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Keeps the latest errors that clients report. What they report for statistics is dropped.</summary>
sealed class ClientLog(ServerOptions options) : Feature
{
    const int MaxLength = 1 << 20;

    readonly SemaphoreSlim writing = new(1);

    public override void MapRoutes(IEndpointRouteBuilder routes)
    {
        routes.MapPost("/gelf", Append);
        routes.MapPost("/tracking", _ => Task.CompletedTask);
    }

    async Task Append(HttpContext context)
    {
        if (options.DataFolder is null)
            return;
        using var reader = new StreamReader(context.Request.Body);
        var record = (await reader.ReadToEndAsync()).ReplaceLineEndings(" ");

        await writing.WaitAsync();
        try
        {
            var file = new FileInfo(Path.Combine(options.DataFolder, "client.log"));
            if (file.Exists && file.Length > MaxLength)
                file.MoveTo(Path.Combine(options.DataFolder, "client.old.log"), overwrite: true);
            await File.AppendAllTextAsync(Path.Combine(options.DataFolder, "client.log"), record + '\n');
        }
        finally
        {
            writing.Release();
        }
    }
}
