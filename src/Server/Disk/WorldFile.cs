using System.Globalization;
using Kestrel.Tidewood.Protocol;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Kestrel.Tidewood.Server.Disk;

/// <summary>The file that keeps the world. A copy takes its place if it is missing, empty or damaged.</summary>
sealed class WorldFile(ServerOptions options)
{
    readonly WorldCopies? copies = options.DataFolder is { } folder
        ? new(Path.Combine(folder, "world.db"))
        : null;

    public SqliteConnection Open()
    {
        if (copies is null)
            return Connect(Sqlite.InMemory);
        SqliteConnection connection;
        copies.PutFoldersAside();
        var wasKilled = copies.HasChanges;
        copies.KeepChanges();
        try
        {
            // SQLite would begin a new world in its place.
            connection = copies.IsWorldMissing
                ? throw Sqlite.Damage("Its file is missing or empty.")
                : Connect(copies.World);
        }
        catch (SqliteException damage) when (damage.IsDamage())
        {
            var saved = copies.Restore();
            options.Restored(saved);
            options.Log(string.Create(CultureInfo.InvariantCulture,
                $"The world was damaged. It goes on from the copy of {saved:u}. {damage.Message}"));
            connection = Connect(copies.World);
        }
        // The next end may be a kill again, and so on.
        if (wasKilled)
            Copy(connection);
        return connection;
    }

    public void Close(SqliteConnection connection)
    {
        Copy(connection);
        connection.Dispose();
    }

    /// <summary>Throws if the disk has no room for a few changes.</summary>
    public void ProveRoom() => copies?.ProveRoom();

    /// <summary>A world that can't be copied goes on with its last copy.</summary>
    public void Copy(SqliteConnection connection)
    {
        try
        {
            copies?.Save(connection);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            options.Log($"The world has no new copy: {error.Message}");
        }
    }

    SqliteConnection Connect(string path)
    {
        var connection = Sqlite.Open(path);
        try
        {
            connection.CreateFunction("search_text", (string name) => SearchText.Of(name), isDeterministic: true);
            // Only a whole world takes in what a kill has left beside it.
            connection.SetMergesChanges(copies is not { HasChanges: true });
            Prepare(connection);
            connection.SetMergesChanges(true);
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    void Prepare(SqliteConnection connection)
    {
        // Exclusive: a second server on this file would undo the first one's changes.
        connection.Execute("PRAGMA locking_mode = EXCLUSIVE");
        try
        {
            connection.Execute("PRAGMA journal_mode = WAL");
        }
        catch (SqliteException cause) when (cause.SqliteErrorCode == raw.SQLITE_BUSY)
        {
            throw new WorldException(WorldProblem.InUse, cause);
        }
        connection.Execute("PRAGMA synchronous = FULL");
        connection.Execute("PRAGMA foreign_keys = ON");
        connection.RequireWhole();
        if (connection.IsEmpty() && copies is { HasAny: true })
            throw Sqlite.Damage("It holds nothing.");
        Migrations.Apply(connection, beforeUpgrade: version => copies?.SaveBeforeUpgrade(connection, version));
    }
}
