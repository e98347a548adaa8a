using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Kestrel.Tidewood.Server.Disk;

/// <summary>
/// Brings a world's file to today's form. A change of the form is one more file in the folder Migrations, named by the
/// version it leads to.
/// </summary>
static class Migrations
{
    public static void Apply(SqliteConnection connection)
    {
        using var command = connection.CreateCommand();
        command.CommandText = "PRAGMA user_version";
        var version = Convert.ToInt32(command.ExecuteScalar(), CultureInfo.InvariantCulture);
        var steps = Find();
        if (version > steps.Keys.Last())
            throw new InvalidDataException("This world was last played with a newer version of the game.");

        foreach (var (next, statements) in steps.Where(step => step.Key > version))
        {
            command.CommandText = $"BEGIN; {statements}; PRAGMA user_version = {next}; COMMIT";
            command.ExecuteNonQuery();
        }
    }

    static SortedDictionary<int, string> Find()
    {
        var assembly = typeof(Migrations).Assembly;
        var steps = new SortedDictionary<int, string>();
        var files = assembly.GetManifestResourceNames().Where(name => name.EndsWith(".sql", StringComparison.Ordinal));
        foreach (var name in files)
        {
            using var text = new StreamReader(assembly.GetManifestResourceStream(name)!);
            steps.Add(int.Parse(name.AsSpan(0, 3), CultureInfo.InvariantCulture), text.ReadToEnd());
        }
        return steps;
    }
}
