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
        foreach (var page in (string[])["news", "help", "privacy", "terms"])
            routes.MapGet($"/{page}", context => Show(context, page, context.Request.Query["lang"]));
        routes.MapGet("/news/version", GetVersion);
        routes.MapGet("/web/{lang}/rp/index.html", context =>
            Show(context, "password", (string?)context.GetRouteValue("lang")));
    }

    /// <summary>Rises by one with each article, so that a client can count those that its player hasn't read.</summary>
    static async Task GetVersion(HttpContext context)
    {
        var version = (await Read("news.html")).Split("<article>").Length - 1;
        await context.Response.WriteAsync(version.ToString(CultureInfo.InvariantCulture));
    }

    static async Task Show(HttpContext context, string page, string? language)
    {
        context.Response.ContentType = "text/html; charset=utf-8";
        await context.Response.WriteAsync(await Read(language == "de" ? $"{page}-de.html" : $"{page}.html"));
    }

    static async Task<string> Read(string page)
    {
        using var text = new StreamReader(typeof(PageFeature).Assembly.GetManifestResourceStream(page)!);
        return await text.ReadToEndAsync();
    }
}
