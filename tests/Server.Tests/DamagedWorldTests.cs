/*
 * Checks what becomes of the world database after damage, kills and upgrades, using real files in
 * a temporary folder that each test case has to itself. Play is one run of the server: it opens
 * the world through a new WorldFile, works on the connection and closes it, so only the files and
 * the log carry over to the next run. Between runs the tests damage, delete or restore files, and
 * the next Play shows what was recovered. Kill also goes through Play, but then puts the files
 * back as they stood before the close.
 */
using Kestrel.Tidewood.Server.Disk;
using Microsoft.Data.Sqlite;

namespace Kestrel.Tidewood.Server.Tests;

public sealed class DamagedWorldTests : IDisposable
{
    static readonly Dictionary<string, Action<string>> Damages = new()
    {
        ["missing"] = File.Delete,
        ["a folder"] = file =>
        {
            File.Delete(file);
            // Something lies inside, so a delete that isn't recursive can't clear the folder away.
            Directory.CreateDirectory(Path.Combine(file, "inside"));
        },
        ["empty"] = file => File.WriteAllText(file, ""),
        ["cut off"] = file => File.WriteAllBytes(file, File.ReadAllBytes(file)[..9000]),
        ["overwritten"] = file => Overwrite(file, from: 0),
        ["overwritten within"] = file => Overwrite(file, from: 5000),
        ["without tables"] = file =>
        {
            File.Delete(file);
            using var world = Sqlite.Open(file);
            // The journal mode is stored in the header of the database, so setting it gives a
            // valid file without tables, unlike the zero bytes of the "empty" kind.
            world.Execute("PRAGMA journal_mode = WAL");
        },
    };

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("tidewood");
    readonly List<string> log = [];

    public static TheoryData<string> Kinds => [.. Damages.Keys];

    string World => Path.Combine(folder.FullName, "world.db");
    string Copy => $"{World}.copy";

    public void Dispose() => folder.Delete(recursive: true);

    [Theory]
    [MemberData(nameof(Kinds))]
    public void A_damaged_world_goes_on_from_its_copy_and_is_put_aside(string kind)
    {
        Play(SignUp);
        Damages[kind](World);
        // A world that is missing or has become a folder gets no entry, since Files lists only
        // files, and the comparison at the end is then left out.
        var damaged = Files();

        for (var start = 0; start < 3; start++)
            Assert.Equal(7L, Play(Player));
        Assert.Single(log);
        Damages[kind](World);
        Assert.Equal(7L, Play(Player));

        // The bytes are those of the first damage, and they have to outlast the second one.
        if (damaged.TryGetValue(World, out var bytes))
            Assert.Equal(bytes, File.ReadAllBytes($"{World}.damaged"));
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void With_its_copy_damaged_too_nothing_is_touched(string kind)
    {
        Play(Player);
        var copy = File.ReadAllBytes(Copy);
        Damages[kind](World);
        Damages["cut off"](Copy);
        var before = Files();

        for (var start = 0; start < 3; start++)
            Assert.Equal(WorldProblem.Unreadable, Assert.Throws<WorldException>(() => Play(Player)).Problem);
        Assert.Equal(before, Files());

        File.WriteAllBytes(Copy, copy);
        Play(Player);
    }

    [Fact]
    public void Kills_take_neither_the_changes_nor_the_copy()
    {
        Kill("INSERT INTO player (id) VALUES (7)");
        File.Delete(World);
        Kill("INSERT INTO player (id) VALUES (8)");

        foreach (var file in (string[])[World, $"{World}-wal"])
            File.Delete(file);
        // Player 7 has outlived both the kill and the loss of the world file, while 8 was only in
        // the two files just deleted.
        Assert.Equal(7L, Play(Player));
    }

    [Fact]
    public void A_killed_world_stays_as_it_is_until_there_is_a_whole_one()
    {
        Play(Player);
        var backup = File.ReadAllBytes(World);
        Play(world => world.Execute("""
            WITH number AS (SELECT 1 AS id UNION ALL SELECT id + 1 FROM number LIMIT 9000)
            INSERT INTO player (id) SELECT id FROM number
            """));
        Kill("INSERT INTO player (id) VALUES (9001)");
        Damages["overwritten within"](World);
        File.Delete(Copy);
        var before = Files();
        Assert.Throws<WorldException>(() => Play(Player));
        Assert.Equal(before, Files());

        // The backup has no players, so max(id) is null. Any number here would mean that changes
        // left behind by the killed world had got into it.
        File.WriteAllBytes(World, backup);
        Assert.Equal(DBNull.Value, Play(Player));
    }

    [Fact]
    public void A_copy_that_a_kill_has_cut_short_harms_no_other()
    {
        Play(Player);
        var journal = $"{World}.new-journal";
        byte[] left;
        using (var unfinished = Sqlite.Open($"{World}.new"))
        {
            // With so small a cache SQLite has to write pages to the file before the commit, so
            // the journal already holds what a rollback needs.
            unfinished.Execute("""
                PRAGMA cache_size = 1;
                BEGIN;
                CREATE TABLE player (name);
                WITH number AS (SELECT 1 AS id UNION ALL SELECT id + 1 FROM number LIMIT 9000)
                INSERT INTO player SELECT id FROM number
                """);
            left = File.ReadAllBytes(journal);
        }
        // Closing the connection has rolled back and removed the journal, so it goes back by hand,
        // as a kill would have left it.
        File.WriteAllBytes(journal, left);

        File.Delete(World);
        Play(Player);
    }

    [Fact]
    public void A_world_whose_players_have_gone_leaves_the_copy_alone()
    {
        Play(SignUp);
        Play(world => world.Execute("DELETE FROM login; DELETE FROM player"));

        File.Delete(World);
        // The run that ended without players has not replaced the copy, which still holds player
        // 7.
        Assert.Equal(7L, Play(Player));
    }

    [Fact]
    public void Each_upgrade_leaves_the_world_as_it_was_and_a_few_of_those_stay()
    {
        // Each round leaves another version name, which the next start has to upgrade from. Seven
        // rounds and the start after them make seven upgrades, of which five files stay.
        for (var player = 1; player <= 7; player++)
            Play(world => world.Execute(
                $"INSERT INTO player (id) VALUES ({player}); UPDATE version SET name = '{player}'"));
        Play(Player);

        Assert.Equal(5, Directory.GetFiles(folder.FullName, "world.db.of-version-*").Length);
        File.Delete(World);
        File.Delete(Copy);
        // World and copy are both gone, so player 7 can only come from the newest of the files
        // kept by the upgrades.
        Assert.Equal(7L, Play(Player));
    }

    static object? SignUp(SqliteConnection world) => world.Execute("""
        INSERT INTO player (id) VALUES (7);
        INSERT INTO login VALUES (x'01', 7, 'here')
        """);

    static object? Player(SqliteConnection world) => world.Execute("SELECT max(id) FROM player");

    static void Overwrite(string file, int from)
    {
        using var world = File.OpenWrite(file);
        world.Position = from;
        world.Write(new byte[4000]);
    }

    /// <summary>Leaves the files as they are when the game is killed after a change.</summary>
    void Kill(string change)
    {
        var killed = new Dictionary<string, byte[]>();
        Play(world =>
        {
            world.Execute(change);
            // The connection is still open here. Play closes it afterwards, which may change, add
            // or remove files, so all of that is undone below.
            killed = Files();
            return null;
        });
        foreach (var file in Files().Keys.Except(killed.Keys))
            File.Delete(file);
        foreach (var (file, bytes) in killed)
            File.WriteAllBytes(file, bytes);
    }

    object? Play(Func<SqliteConnection, object?> work)
    {
        var file = new WorldFile(new() { Design = TestDesign.Game, DataFolder = folder.FullName, Log = log.Add });
        var connection = file.Open();
        var result = work(connection);
        file.Close(connection);
        return result;
    }

    Dictionary<string, byte[]> Files() =>
        Directory.GetFiles(folder.FullName).ToDictionary(file => file, File.ReadAllBytes);
}
