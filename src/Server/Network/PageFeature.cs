using System.Globalization;
using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>What players read in the game or in a browser: the pages in the folder Pages.</summary>
sealed class PageFeature : Feature
{
    public override void MapRoutes(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/news", context =>
            Show(context, context.Request.Query["lang"] == "de" ? "news-de.html" : "news.html"));
        routes.MapGet("/news/version", GetVersion);
        routes.MapGet("/help", context =>
            Show(context, context.Request.Query["lang"] == "de" ? "help-de.html" : "help.html"));
    }

    /// <summary>Rises by one with each article, so that a client can count those that its player hasn't read.</summary>
    static async Task GetVersion(HttpContext context)
    {
        var version = (await Read("news.html")).Split("<article>").Length - 1;
        await context.Response.WriteAsync(version.ToString(CultureInfo.InvariantCulture));
    }

    static async Task Show(HttpContext context, string page)
    {
        context.Response.ContentType = "text/html; charset=utf-8";
        await context.Response.WriteAsync(await Read(page));
    }

    static async Task<string> Read(string page)
    {
        using var text = new StreamReader(typeof(PageFeature).Assembly.GetManifestResourceStream(page)!);
        return await text.ReadToEndAsync();
    }
}
