using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Microsoft.Data.Sqlite;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>
/// The rankings of players and guilds. Whoever hasn't begun to play is in none. Each is read from the disk when
/// somebody first looks at it; after that, only the rows of those who have changed.
/// </summary>
sealed class Highscores
{
    readonly DesignData design;
    readonly Database database;
    readonly Ledger ledger;
    readonly Dictionary<string, (Ranking Ranking, HashSet<long> Changed)> loaded = [];

    public Highscores(DesignData design, Database database, Ledger ledger)
    {
        (this.design, this.database, this.ledger) = (design, database, ledger);
        database.OwnerChanged += (owner, id) =>
        {
            if (loaded.TryGetValue(owner, out var known))
                known.Changed.Add(id);
        };
    }

    /// <summary>As of now. Use it within the running turn only.</summary>
    public Ranking Of(OwnerTables kind)
    {
        // What is read now may not reach the disk.
        ledger.OnUndo(() => loaded.Remove(kind.Owner));
        if (!loaded.TryGetValue(kind.Owner, out var known))
            known = loaded[kind.Owner] = (new(design.Countries, Read(kind, 0, long.MaxValue)), []);
        foreach (var id in known.Changed)
            known.Ranking.Replace(id, Read(kind, id, id).SingleOrDefault());
        known.Changed.Clear();
        return known.Ranking;
    }

    List<HighscoreRow> Read(OwnerTables kind, long firstId, long lastId) =>
        kind == OwnerTables.Guild ? ReadGuilds(firstId, lastId) : ReadPlayers(firstId, lastId);

    List<HighscoreRow> ReadPlayers(long firstId, long lastId)
    {
        var experience = design.Constants.Experience;
        // A cross join looks the items up by profile. The other way round, it would read everything that anybody has.
        return database.Read($"""
            SELECT profile.player, name, level, amount, picture, frame, country
            FROM profile CROSS JOIN item ON item.player = profile.player
                AND inventory_group = {experience.Group.Value} AND id = {experience.Id}
            WHERE profile.player BETWEEN {firstId} AND {lastId} AND amount > 0
            """, ToRow);
    }

    List<HighscoreRow> ReadGuilds(long firstId, long lastId)
    {
        var experience = design.Guilds.FirstOrDefault()?.Experience ?? default;
        return database.Read($"""
            SELECT state.guild, document ->> 'Name', document ->> 'Level', coalesce(amount, 0),
                document ->> '$.Emblem.Icon', document ->> '$.Emblem.Border', document ->> 'Country',
                document ->> '$.Emblem.Pattern', document ->> '$.Emblem.Color'
            FROM guild_state AS state LEFT JOIN guild_item AS item ON item.guild = state.guild
                AND inventory_group = {experience.Group.Value} AND id = {experience.Id}
            WHERE domain = 'guild' AND state.guild BETWEEN {firstId} AND {lastId}
            """, row => ToRow(row) with { Pattern = row.GetInt32(7), Color = row.GetInt32(8) });
    }

    static HighscoreRow ToRow(SqliteDataReader row) => new(
        row.GetInt64(0), row.GetString(1), row.GetInt32(2), row.GetInt64(3), row.GetInt32(4), row.GetInt32(5),
        Pos: 0, row.GetString(6));
}
