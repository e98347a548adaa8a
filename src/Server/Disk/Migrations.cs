using System.Globalization;
using Kestrel.Tidewood.Protocol;
using Microsoft.Data.Sqlite;

namespace Kestrel.Tidewood.Server.Disk;

/// <summary>
/// Brings a world's tables to today's form. Each change is one file in the folder Migrations, named by date and topic.
/// A world records the names that it has had, so files from different branches apply in whatever order they arrive.
/// A file that has been released is never renamed or changed.
/// </summary>
static class Migrations
{
    /// <summary>The first worlds counted these in user_version instead of recording their names.</summary>
    static readonly string[] Numbered = ["001-players.sql", "002-accounts.sql"];

    const string VersionTable = "2026-12-28-version.sql";

    /// <summary>Such as "0.1.1-f711c330", which differs for every build that players may have.</summary>
    static readonly string ThisVersion = ReadVersion();

    /// <param name="beforeUpgrade">
    /// Hears which other version played this world last, if one did. Even with the same tables it may keep its
    /// documents in another form.
    /// </param>
    public static void Apply(SqliteConnection connection, Action<string> beforeUpgrade)
    {
        var assembly = typeof(Migrations).Assembly;
        var files = assembly.GetManifestResourceNames()
            .Where(name => name.EndsWith(".sql", StringComparison.Ordinal)).Order(StringComparer.Ordinal).ToList();
        var applied = ReadApplied(connection);
        if (applied.Except(files).Any())
            throw new WorldException(WorldProblem.Newer);
        var last = applied.Contains(VersionTable) ? connection.Execute("SELECT name FROM version") as string : null;
        if (last == ThisVersion && !files.Except(applied).Any())
            return;

        if (applied.Count > 0)
            beforeUpgrade(last ?? "0.1");
        using var transaction = connection.BeginTransaction();
        foreach (var name in files.Except(applied))
        {
            using var text = new StreamReader(assembly.GetManifestResourceStream(name)!);
            Run(connection, text.ReadToEnd());
        }
        // The higher version makes the releases that count refuse this world.
        Run(connection, $"""
            CREATE TABLE IF NOT EXISTS migration (name TEXT PRIMARY KEY) STRICT, WITHOUT ROWID;
            INSERT OR IGNORE INTO migration VALUES {string.Join(", ", files.Select(name => $"('{name}')"))};
            PRAGMA user_version = {Numbered.Length + 1};
            DELETE FROM version;
            INSERT INTO version VALUES ('{ThisVersion}');
            """);
        transaction.Commit();
    }

    /// <summary>The commit lies beside the program: compiled into it, each would be a new program.</summary>
    static string ReadVersion()
    {
        var number = typeof(Migrations).Assembly.GetName().Version!.ToString(3);
        var commit = Path.Combine(AppContext.BaseDirectory, "commit");
        return string.Join('-', File.Exists(commit) ? File.ReadLines(commit).Prepend(number) : [number]);
    }

    static List<string> ReadApplied(SqliteConnection connection)
    {
        using var command = connection.CreateCommand();
        command.CommandText = "PRAGMA user_version";
        var version = Convert.ToInt32(command.ExecuteScalar(), CultureInfo.InvariantCulture);
        if (version <= Numbered.Length)
            return [.. Numbered.Take(version)];

        command.CommandText = "SELECT name FROM migration";
        using var rows = command.ExecuteReader();
        var names = new List<string>();
        while (rows.Read())
            names.Add(rows.GetString(0));
        return names;
    }

    /// <summary>Asks for every result, for only then is an error thrown that comes after the first one.</summary>
    static void Run(SqliteConnection connection, string statements)
    {
        using var command = connection.CreateCommand();
        command.CommandText = statements;
        using var results = command.ExecuteReader();
        while (results.NextResult()) { }
    }
}
