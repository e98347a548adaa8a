using Kestrel.Tidewood.Protocol;
using Microsoft.Data.Sqlite;

namespace Kestrel.Tidewood.Server.Disk;

/// <summary>
/// The files beside the world: the copy that it leaves whenever it is closed, or opened after a kill; a few from before
/// an upgrade; and what was damaged, which is never deleted.
/// </summary>
/// <param name="world">The path of the world itself.</param>
sealed class WorldCopies(string world)
{
    const int MaxFromUpgrades = 5, RoomForChanges = 1 << 20, HeaderLength = 100;

    readonly string last = $"{world}.copy", unfinished = $"{world}.new", ofVersion = $"{world}.of-version-",
        changes = $"{world}-wal";

    public string World => world;

    public bool HasAny => All.Any();

    /// <summary>There has been a world, but its file is gone or empty.</summary>
    public bool IsWorldMissing => HasAny && !HoldsAnything(world);

    /// <summary>It wasn't closed, and its latest changes lie beside it.</summary>
    public bool HasChanges => HoldsAnything(changes);

    /// <summary>Newest first.</summary>
    IEnumerable<string> All => File.Exists(last) ? FromUpgrades.Prepend(last) : FromUpgrades;

    IEnumerable<string> FromUpgrades =>
        Directory.EnumerateFiles(Path.GetDirectoryName(world)!, $"{Path.GetFileName(ofVersion)}*")
            .OrderByDescending(File.GetLastWriteTimeUtc);

    /// <summary>
    /// A folder that has got the name of one of the files is in the way. That of the world stays if nothing could take
    /// its place.
    /// </summary>
    public void PutFoldersAside()
    {
        foreach (var file in (string[])[last, unfinished, changes, world])
            if (Directory.Exists(file) && (file != world || HasAny))
                Directory.Move(file, Unused($"{file}.damaged"));
    }

    /// <summary>
    /// SQLite deletes the changes beside a file that is gone or empty, although they are all that there is of a new
    /// world. An empty header keeps them.
    /// </summary>
    public void KeepChanges()
    {
        if (!HasChanges || HoldsAnything(world))
            return;
        using var file = PrivateFile.Create(world);
        file.Write(new byte[HeaderLength]);
    }

    /// <summary>Only a whole world replaces the last copy, and none whose players have all gone.</summary>
    public void Save(SqliteConnection connection)
    {
        connection.RequireWhole();
        var hasPlayers = connection.Execute("SELECT player FROM login UNION SELECT player FROM email_login") != null;
        if (hasPlayers || !File.Exists(last))
            Save(connection, last);
    }

    /// <summary>So that there is a way back to the version that the world was last played with.</summary>
    /// <param name="version">Replaces an earlier copy from the same version, as when an upgrade is tried again.</param>
    public void SaveBeforeUpgrade(SqliteConnection connection, string version)
    {
        Save(connection, $"{ofVersion}{version}");
        foreach (var old in FromUpgrades.Skip(MaxFromUpgrades).ToList())
            File.Delete(old);
    }

    /// <summary>
    /// Puts the newest whole copy in the world's place, and returns when it was made. That may be the world itself
    /// without the changes beside it, which belong to another one if the player has put a backup there.
    /// </summary>
    /// <exception cref="WorldException">There is none. All files are as they were.</exception>
    public DateTimeOffset Restore()
    {
        foreach (var copy in HasChanges ? All.Prepend(world) : All)
        {
            var isWhole = Write(world, () =>
            {
                File.Copy(copy, unfinished, overwrite: true);
                if (!IsWhole(unfinished))
                    return false;
                PutAside();
                return true;
            });
            if (isWhole)
                return File.GetLastWriteTimeUtc(copy);
        }
        throw new WorldException(WorldProblem.Unreadable);
    }

    /// <summary>Throws if the disk has no room for a few changes.</summary>
    public void ProveRoom() => Write(world, () =>
    {
        File.WriteAllBytes(unfinished, new byte[RoomForChanges]);
        return false;
    });

    static bool HoldsAnything(string file) => new FileInfo(file) is { Exists: true, Length: > 0 };

    static bool IsWhole(string file)
    {
        try
        {
            using var connection = Sqlite.Open(file);
            connection.RequireWhole();
            return !connection.IsEmpty();
        }
        catch (SqliteException damage) when (damage.IsDamage())
        {
            return false;
        }
    }

    static string Unused(string file)
    {
        var name = file;
        for (var number = 2; Path.Exists(name) || Path.Exists($"{name}-wal"); number++)
            name = $"{file}-{number}";
        return name;
    }

    /// <summary>The world first: without its latest changes it would seem to be whole.</summary>
    void PutAside()
    {
        var damaged = Unused($"{world}.damaged");
        foreach (var part in (string[])["", "-wal"])
            if (File.Exists(world + part))
                File.Move(world + part, damaged + part);
    }

    void Save(SqliteConnection connection, string copy) => Write(copy, () =>
    {
        PrivateFile.Create(unfinished).Dispose();
        connection.Execute($"VACUUM INTO '{unfinished.Replace("'", "''", StringComparison.Ordinal)}'");
        return true;
    });

    /// <summary>
    /// A file gets its name when all of it is on the disk, whenever power fails. What isn't finished leaves no rest.
    /// </summary>
    /// <param name="write">Writes the unfinished file, and returns whether it is good.</param>
    bool Write(string name, Func<bool> write)
    {
        DeleteUnfinished();
        try
        {
            if (!write())
                return false;
            using (var file = File.OpenHandle(unfinished, access: FileAccess.ReadWrite))
                RandomAccess.FlushToDisk(file);
            File.Move(unfinished, name, overwrite: true);
            return true;
        }
        finally
        {
            DeleteUnfinished();
        }
    }

    /// <summary>With what a kill has left beside it, which SQLite would apply to the next file of that name.</summary>
    void DeleteUnfinished()
    {
        foreach (var part in (string[])["-journal", "-wal", ""])
            File.Delete(unfinished + part);
    }
}
