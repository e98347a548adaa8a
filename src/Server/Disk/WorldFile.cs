using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Kestrel.Tidewood.Server.Disk;

/// <summary>
/// The file that keeps the world. Whenever it is closed it leaves a copy, which replaces it if it is found
/// damaged.
/// </summary>
/// <param name="folder">Where it lies; null keeps the world in memory only.</param>
/// <param name="log">Is told of damage.</param>
sealed class WorldFile(string? folder, Action<string> log)
{
    readonly string path = folder is null ? ":memory:" : Path.Combine(folder, "world.db");

    string Copy => path + ".copy";
    string Damaged => path + ".damaged";

    public SqliteConnection Open()
    {
        try
        {
            return Connect();
        }
        catch (SqliteException damage) when (damage.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB)
        {
            Restore();
            return Connect();
        }
    }

    public void Close(SqliteConnection connection)
    {
        try
        {
            if (folder != null)
                SaveCopy(connection);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            log($"The world has no new copy: {error.Message}");
        }
        connection.Dispose();
    }

    SqliteConnection Connect()
    {
        var options = new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 2 };
        var connection = new SqliteConnection(options.ToString());
        try
        {
            connection.Open();
            Prepare(connection);
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    static void Prepare(SqliteConnection connection)
    {
        // Exclusive: a second server on this file would undo the first one's changes.
        Execute(connection, "PRAGMA locking_mode = EXCLUSIVE");
        try
        {
            Execute(connection, "PRAGMA journal_mode = WAL");
        }
        catch (SqliteException cause) when (cause.SqliteErrorCode == raw.SQLITE_BUSY)
        {
            throw new IOException("This world is open already, in another window or server.", cause);
        }
        Execute(connection, "PRAGMA synchronous = FULL");
        Execute(connection, "PRAGMA foreign_keys = ON");
        if (Execute(connection, "PRAGMA quick_check(1)") is not "ok" and var damage)
            throw new SqliteException($"{damage}", raw.SQLITE_CORRUPT);
        Migrations.Apply(connection);
    }

    void Restore()
    {
        File.Move(path, Damaged, overwrite: true);
        if (File.Exists($"{path}-wal"))
            File.Move($"{path}-wal", $"{Damaged}-wal", overwrite: true);
        if (File.Exists(Copy))
            File.Copy(Copy, path);
        var saved = File.GetLastWriteTimeUtc(path);
        log($"The world was damaged and is now in {Damaged}. It goes on from the copy of {saved:u}.");
    }

    void SaveCopy(SqliteConnection connection)
    {
        var fresh = path + ".new";
        File.Delete(fresh);
        Execute(connection, $"VACUUM INTO '{fresh.Replace("'", "''", StringComparison.Ordinal)}'");
        File.Move(fresh, Copy, overwrite: true);
    }

    static object? Execute(SqliteConnection connection, string statement)
    {
        using var command = connection.CreateCommand();
        command.CommandText = statement;
        return command.ExecuteScalar();
    }
}
