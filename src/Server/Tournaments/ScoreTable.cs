/*
 * Keeps the scores and groups of tournaments in two SQLite tables whose rows carry the id of their
 * run. A score names its group by id or holds null, so a group has to be added before a score can
 * be stored with the id that AddGroup returns. ReadScore and ReadGroup take columns by position,
 * so the column order of a SELECT and of its reader must change together.
 */
using System.Text.Json;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Server.Disk;
using Microsoft.Data.Sqlite;

namespace Kestrel.Tidewood.Server.Tournaments;

/// <summary>The scores and groups of the running tournaments.</summary>
sealed class ScoreTable(Database database)
{
    public Score? Find(Tournament tournament, long contestant) => database.Read($"""
        SELECT contestant, league, points, event_group FROM event_score
        WHERE run = {tournament.Run.Id} AND contestant = {contestant}
        """, ReadScore).FirstOrDefault();

    public List<Score> In(Tournament tournament) => database.Read(
        $"SELECT contestant, league, points, event_group FROM event_score WHERE run = {tournament.Run.Id}", ReadScore);

    public List<Score> In(Group group) => database.Read(
        $"SELECT contestant, league, points, event_group FROM event_score WHERE event_group = {group.Id}", ReadScore);

    /// <summary>
    /// Replaces the whole row, so the score passed in must carry its group and league along with
    /// the new points.
    /// </summary>
    public void Store(Tournament tournament, Score score)
    {
        // A player's tournament fills the player column and leaves guild null; other kinds do the
        // reverse. The id also goes into contestant, by which Find looks it up whatever the kind.
        long? player = tournament.Type.Kind == TournamentKind.Player ? score.Contestant : null;
        long? guild = player is null ? score.Contestant : null;
        database.Change($"""
            INSERT OR REPLACE INTO event_score VALUES (
                {tournament.Run.Id}, {player}, {guild}, {score.Contestant}, {score.League}, {score.Points},
                {score.Group})
            """);
    }

    /// <summary>
    /// Throws if there is no such group, where Find and NewestGroup return null.
    /// </summary>
    public Group GroupById(long id) =>
        database.Read($"SELECT id, league, opened, rivals FROM event_group WHERE id = {id}", ReadGroup)[0];

    public Group? NewestGroup(Tournament tournament, int league) => database.Read($"""
        SELECT id, league, opened, rivals FROM event_group
        WHERE run = {tournament.Run.Id} AND league = {league} ORDER BY id DESC LIMIT 1
        """, ReadGroup).FirstOrDefault();

    public Group AddGroup(Tournament tournament, int league, int opened, IReadOnlyList<Rival> rivals)
    {
        database.Change($"""
            INSERT INTO event_group (run, league, opened, rivals)
            VALUES ({tournament.Run.Id}, {league}, {opened}, {JsonSerializer.Serialize(rivals)})
            """);
        // SQLite remembers the last row id per connection, so no other insert may come between
        // these two statements.
        return new(database.Read($"SELECT last_insert_rowid()", row => row.GetInt64(0))[0], league, opened, rivals);
    }

    public void Delete(long run)
    {
        database.Change($"DELETE FROM event_score WHERE run = {run}");
        database.Change($"DELETE FROM event_group WHERE run = {run}");
    }

    static Score ReadScore(SqliteDataReader row) =>
        new(row.GetInt64(0), row.GetInt32(1), row.GetInt32(2), row.IsDBNull(3) ? null : row.GetInt64(3));

    static Group ReadGroup(SqliteDataReader row) => new(
        row.GetInt64(0), row.GetInt32(1), row.GetInt32(2), JsonSerializer.Deserialize<List<Rival>>(row.GetString(3))!);
}
