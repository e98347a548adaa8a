using System.Text.Json;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>Ranks players by experience, in the whole world or in one region of it.</summary>
sealed class Highscores(DesignData design, Database database)
{
    const int MaxSuggestions = 20;

    /// <param name="first">The rank to begin with, unless there is a name.</param>
    /// <param name="name">Who has to be among them; nobody is listed if that player isn't ranked.</param>
    /// <param name="above">How many to show above that player.</param>
    public List<HighscoreRow> List(CountryRegion region, int count, int first = 1, string? name = null, int above = 0)
    {
        var experience = design.Constants.Experience;
        var countries = CountriesOf(region);
        return database.Read($"""
            WITH board AS (
                SELECT profile.*, coalesce(amount, 0) AS xp,
                    row_number() OVER (ORDER BY coalesce(amount, 0) DESC, profile.player) AS position
                FROM profile LEFT JOIN item ON item.player = profile.player
                    AND inventory_group = {experience.Group.Value} AND id = {experience.Id}
                WHERE {countries} IS NULL OR country IN (SELECT value FROM json_each({countries}))
            )
            SELECT player, name, level, xp, picture, frame, position, country FROM board
            WHERE position >= iif({name} IS NULL, {first}, (SELECT position FROM board WHERE name = {name}) - {above})
            ORDER BY position LIMIT {count}
            """, row => new HighscoreRow(
                row.GetInt64(0), row.GetString(1), row.GetInt32(2), row.GetInt64(3), row.GetInt32(4), row.GetInt32(5),
                row.GetInt32(6), row.GetString(7)));
    }

    public int Count(CountryRegion region)
    {
        var countries = CountriesOf(region);
        return database.Read($"""
            SELECT count(*) FROM profile
            WHERE {countries} IS NULL OR country IN (SELECT value FROM json_each({countries}))
            """, row => row.GetInt32(0))[0];
    }

    /// <summary>Names that contain the text.</summary>
    public List<string> Suggest(CountryRegion region, string text)
    {
        var countries = CountriesOf(region);
        return database.Read($"""
            SELECT name FROM profile
            WHERE instr(lower(name), lower({text})) > 0
                AND ({countries} IS NULL OR country IN (SELECT value FROM json_each({countries})))
            ORDER BY name LIMIT {MaxSuggestions}
            """, row => row.GetString(0));
    }

    /// <summary>As a JSON array; null = all.</summary>
    string? CountriesOf(CountryRegion region) => region == CountryRegion.INT ? null : JsonSerializer.Serialize(
        [.. design.Countries.Where(country => country.Region == region).Select(country => country.Name)],
        HighscoreJson.Default.StringArray);
}
