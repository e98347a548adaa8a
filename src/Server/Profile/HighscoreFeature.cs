using System.Globalization;
using System.Text.Json.Serialization;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>Shows the rankings to anybody. That of guilds is empty: none has earned anything yet.</summary>
sealed class HighscoreFeature(Highscores highscores, Turns turns) : Feature
{
    const int MaxPageSize = 100;

    public override void MapRoutes(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/highscore/player/xp", ListPage);
        routes.MapGet("/highscore/player/xp/sectionByName", ListAround);
        routes.MapGet("/highscore/player/xp/positionByName", Find);
        routes.MapGet("/highscore/player/xp/search", Suggest);
        routes.MapGet("/highscore/guild/xp", context => Answer(context, [], 0));
        routes.MapGet("/highscore/guild/xp/sectionByName", context => Answer(context, [], 0));
        routes.MapGet("/highscore/guild/xp/search", context => Answer(context, [], 0));
    }

    async Task ListPage(HttpContext context)
    {
        var region = Region(context, "region");
        var count = PageSize(context);
        var first = Number(context, "position");
        var (rows, size) = await turns.Take(() => (highscores.List(region, count, first), highscores.Count(region)));
        await Answer(context, rows, size);
    }

    async Task ListAround(HttpContext context)
    {
        var region = Region(context, "region");
        var count = PageSize(context);
        var name = Text(context, "name");
        var (rows, size) = await turns.Take(() =>
            (highscores.List(region, count, name: name, above: count / 2), highscores.Count(region)));
        await Answer(context, rows, size);
    }

    async Task Find(HttpContext context)
    {
        var region = Region(context, "region");
        var name = Text(context, "name");
        if (await turns.Take(() => highscores.List(region, count: 1, name: name)) is [var row])
            await context.Response.WriteAsJsonAsync(row, HighscoreJson.Default.HighscoreRow);
        else
            context.Response.StatusCode = StatusCodes.Status404NotFound;
    }

    async Task Suggest(HttpContext context)
    {
        var region = Region(context, "language");
        var text = Text(context, "name");
        var names = await turns.Take(() => highscores.Suggest(region, text));
        await context.Response.WriteAsJsonAsync([.. names], HighscoreJson.Default.StringArray);
    }

    static Task Answer(HttpContext context, List<HighscoreRow> rows, int size)
    {
        context.Response.Headers["highscoreSize"] = size.ToString(CultureInfo.InvariantCulture);
        return context.Response.WriteAsJsonAsync([.. rows], HighscoreJson.Default.HighscoreRowArray);
    }

    static int PageSize(HttpContext context) => Math.Min(Number(context, "pageSize"), MaxPageSize);

    static int Number(HttpContext context, string name) =>
        int.TryParse(context.Request.Query[name], NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            && number > 0 ? number : throw new BadHttpRequestException($"{name} has to be a number from 1 on.");

    static string Text(HttpContext context, string name) =>
        context.Request.Query[name].ToString() is { Length: > 0 } text
            ? text
            : throw new BadHttpRequestException($"{name} is missing.");

    /// <summary>Without one, the whole world.</summary>
    static CountryRegion Region(HttpContext context, string name) => context.Request.Query[name].ToString() switch
    {
        "" => CountryRegion.INT,
        var id when Enum.TryParse<CountryRegion>(id, out var region) && Enum.IsDefined(region) => region,
        _ => throw new BadHttpRequestException($"{name} isn't known."),
    };
}

/// <param name="Pos">The rank, from 1 on.</param>
/// <param name="Cc">The country's code.</param>
sealed record HighscoreRow(
    long Id, string Name, int Level, long Xp, int Pic, int Frame, int Pos, string Cc, int Pattern = 0, int Color = 0);

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase)]
[JsonSerializable(typeof(HighscoreRow[]))]
[JsonSerializable(typeof(string[]))]
sealed partial class HighscoreJson : JsonSerializerContext;
