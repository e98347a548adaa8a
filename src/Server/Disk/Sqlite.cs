using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Kestrel.Tidewood.Server.Disk;

static class Sqlite
{
    public const string InMemory = ":memory:";

    public static SqliteConnection Open(string path)
    {
        if (path != InMemory && !Path.Exists(path))
            PrivateFile.Create(path).Dispose();
        var options = new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 2 };
        var connection = new SqliteConnection(options.ToString());
        try
        {
            connection.Open();
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>
    /// Whether closing moves the latest changes into the database. Until then they lie beside it, in the file "-wal".
    /// </summary>
    public static void SetMergesChanges(this SqliteConnection connection, bool merges) => raw.sqlite3_db_config(
        connection.Handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, merges ? 0 : 1, out _);

    /// <summary>Returns the first value, if there is one.</summary>
    public static object? Execute(this SqliteConnection connection, string statements)
    {
        using var command = connection.CreateCommand();
        command.CommandText = statements;
        return command.ExecuteScalar();
    }

    /// <summary>Also true for a file without a byte.</summary>
    public static bool IsEmpty(this SqliteConnection connection) =>
        connection.Execute("SELECT count(*) FROM sqlite_schema") is 0L;

    /// <exception cref="SqliteException">The file is damaged.</exception>
    public static void RequireWhole(this SqliteConnection connection)
    {
        if (connection.Execute("PRAGMA quick_check(1)") is not "ok" and var damage)
            throw Damage($"{damage}");
    }

    public static SqliteException Damage(string message) => new(message, raw.SQLITE_CORRUPT);

    public static bool IsDamage(this SqliteException exception) =>
        exception.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB;
}
