using System.Globalization;
using System.Text.Json.Serialization;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>Shows the rankings of players and of guilds to anybody.</summary>
sealed class HighscoreFeature(Highscores highscores, Turns turns) : Feature
{
    const int MaxPageSize = 100;

    public override void MapRoutes(IEndpointRouteBuilder routes)
    {
        foreach (var kind in new[] { OwnerTables.Player, OwnerTables.Guild })
        {
            var board = $"/highscore/{kind.Owner}/xp";
            routes.MapGet(board, context => ListPage(context, kind));
            routes.MapGet($"{board}/sectionByName", context => ListAround(context, kind));
            routes.MapGet($"{board}/positionByName", context => Find(context, kind));
            routes.MapGet($"{board}/search", context => Suggest(context, kind));
        }
    }

    async Task ListPage(HttpContext context, OwnerTables kind)
    {
        var region = Region(context, "region");
        var count = PageSize(context);
        var first = Number(context, "position");
        var (rows, size) = await Read(kind, ranking => (ranking.List(region, first, count), ranking.Count(region)));
        await Answer(context, rows, size);
    }

    async Task ListAround(HttpContext context, OwnerTables kind)
    {
        var region = Region(context, "region");
        var count = PageSize(context);
        var name = Text(context, "name");
        var (rows, size) = await Read(kind, ranking => (Around(ranking, region, name, count), ranking.Count(region)));
        await Answer(context, rows, size);
    }

    async Task Find(HttpContext context, OwnerTables kind)
    {
        var region = Region(context, "region");
        var name = Text(context, "name");
        if (await Read(kind, ranking => Around(ranking, region, name, count: 1)) is [var row])
            await context.Response.WriteAsJsonAsync(row, HighscoreJson.Default.HighscoreRow);
        else
            context.Response.StatusCode = StatusCodes.Status404NotFound;
    }

    async Task Suggest(HttpContext context, OwnerTables kind)
    {
        var region = Region(context, "language");
        var text = Text(context, "name");
        var names = await Read(kind, ranking => ranking.Suggest(region, text));
        await context.Response.WriteAsJsonAsync([.. names], HighscoreJson.Default.StringArray);
    }

    Task<T> Read<T>(OwnerTables kind, Func<Ranking, T> read) => turns.Take(() => read(highscores.Of(kind)));

    /// <summary>The name stands in the middle. Nobody is listed if it isn't on the board.</summary>
    static List<HighscoreRow> Around(Ranking ranking, CountryRegion region, string name, int count) =>
        ranking.RankOf(region, name) is { } rank ? ranking.List(region, Math.Max(1, rank - count / 2), count) : [];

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
    long Id, string Name, int Level, long Xp, int Pic, int Frame, int Pos, string Cc, int Pattern = 0, int Color = 0)
{
    [JsonIgnore]
    public string SearchText { get; } = Disk.SearchText.Of(Name);
}

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase)]
[JsonSerializable(typeof(HighscoreRow[]))]
[JsonSerializable(typeof(string[]))]
sealed partial class HighscoreJson : JsonSerializerContext;
