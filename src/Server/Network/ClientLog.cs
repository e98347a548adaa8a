using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>
/// Keeps the latest errors of games on this computer: others report none here. What is sent for statistics is dropped.
/// </summary>
sealed class ClientLog(ServerOptions options) : Feature
{
    const int MaxLength = 1 << 20;

    readonly SemaphoreSlim writing = new(1);

    string Latest => Path.Combine(options.DataFolder!, "client.log");

    string Older => Path.Combine(options.DataFolder!, "client.old.log");

    public override void MapRoutes(IEndpointRouteBuilder routes)
    {
        routes.MapPost("/gelf", Append);
        routes.MapPost("/tracking", _ => Task.CompletedTask);
    }

    /// <summary>Reports name their player, and each is of use for a short time only.</summary>
    public override void OnFact(Player player, Fact fact)
    {
        if (fact is not PlayerDeleted || options.DataFolder is null)
            return;
        File.Delete(Latest);
        File.Delete(Older);
    }

    async Task Append(HttpContext context)
    {
        if (options.DataFolder is null || Caller.Of(context).Home is not null)
            return;
        using var reader = new StreamReader(context.Request.Body);
        var record = (await reader.ReadToEndAsync()).ReplaceLineEndings(" ");

        await writing.WaitAsync();
        try
        {
            var file = new FileInfo(Latest);
            if (file.Exists && file.Length > MaxLength)
                file.MoveTo(Older, overwrite: true);
            await File.AppendAllTextAsync(Latest, record + '\n');
        }
        finally
        {
            writing.Release();
        }
    }
}
