/*
 * Opens worlds that were saved earlier and checks what an upgrade keeps, repairs or refuses. Open
 * copies the saved database into a new server's folder and sets the clock to the time of saving,
 * so the kept files stay untouched and running work goes on from there. Two tests make their older
 * or newer world themselves instead. Restarts show that what was changed also reached the disk.
 */
using System.Runtime.Versioning;
using System.Text.Json;
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Microsoft.Data.Sqlite;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>
/// The folder OldWorld holds a world that was played on version 0.1.1, and the state that its player was last sent.
/// Those files never change: if this fails, real players' worlds fail too.
/// </summary>
public class OldWorldTests
{
    /// <summary>
    /// Ids of single buildings in the saved world, not of building types.
    /// </summary>
    const int Windmill = 35, House = 37, Bakery = 38;

    static readonly DateTimeOffset SavedAt = new(2030, 6, 1, 12, 13, 34, TimeSpan.Zero);
    /// <summary>
    /// The real content, since the saved world refers to its ids. It is loaded once for the tests
    /// that use it.
    /// </summary>
    static readonly DesignData Shipped = DesignData.Load(Path.Combine(Sources.Root, "content"));

    [Fact]
    public async Task It_opens_as_it_was_left_and_plays_on()
    {
        await using var server = await Open();
        var secrets = JsonDocument.Parse(File.ReadAllText(Saved("secrets.json"))).RootElement;
        // Joining with the saved device id signs in as the saved player; another id would make a
        // new one.
        var device = secrets.GetProperty("FakeDeviceId").GetString()!;
        await using var client = await server.Join(device);

        var left = JsonParser.Default.Parse<PlayerGameStateResponse>(File.ReadAllText(Saved("state.json")));
        var found = await client.Ask(new PlayerGameStateRequest());
        Assert.Equal((left.PlayerName, left.PlayerLevel), (found.PlayerName, found.PlayerLevel));
        // Messages are compared by value below, so a field that the saved state lacks would make a
        // building differ.
        foreach (var building in found.Building)
        {
            // That version didn't tell it.
            building.Construction?.RemainingTime = 0;
            building.Production?.RemainingTime = 0;
        }
        // Later versions may give more, but take and change nothing.
        Assert.All(left.Item, item => Assert.Contains(found.Item, now =>
            (now.InventoryGroupId, now.BalancingId) == (item.InventoryGroupId, item.BalancingId)
            && now.Amount >= item.Amount));
        // These checks go one way: what was saved must be found unchanged, while additions pass.
        Assert.Empty(left.Island.Except(found.Island));
        Assert.Empty(left.BuildingGround.Except(found.BuildingGround));
        Assert.Empty(left.Building.Except(found.Building));
        Assert.Empty(left.KeyValue.Except(found.KeyValue));
        var home = left.BuildingGround[0].BalancingId;
        // Except works on sets and would not notice an exact second copy of a building, so this
        // one is counted.
        Assert.Single(found.Building, building => building.BalancingId == left.Building[0].BalancingId);
        Assert.Equal(
            [TestDesign.At(35, 52), TestDesign.At(35, 53)], // These used to be missing in the road to the pier.
            found.Building.Except(left.Building).Select(building => building.Grid));

        // The bakery was at work when the world was saved, and cancelling must give its flour
        // back.
        var refund = await client.Ask(new CancelProductionRequest { BuildingId = Bakery });
        Assert.Contains(refund.Item, item => item.BalancingId == Shipped.Resources["flour"].Item.Id && item.Amount > 0);
        // Time has to pass before the windmill can be emptied and the house finished. Both were
        // begun before the save, so this also tests their saved times.
        server.Time.Advance(TimeSpan.FromMinutes(2));
        await client.Ask(new CollectProductsRequest { BuildingId = Windmill });
        await client.Ask(new FinishBuildingRequest { BuildingId = House });
        await client.Ask(new PlaceBuildingRequest
        {
            BalancingId = Shipped.Buildings["bench-1"].Id.Value,
            BuildingGroundId = home,
            Grid = TestDesign.At(34, 46),
            TakeFromLimitedStorage = true,
        });

        // Taken after the last change and with the clock left alone, so the state after the
        // restart must match it exactly.
        var played = await client.Ask(new PlayerGameStateRequest());
        await server.Restart();
        await using var again = await server.Join(device);
        var reopened = await again.Ask(new PlayerGameStateRequest());
        Assert.Equal(played.Building, reopened.Building);
        Assert.Equal(played.Item, reopened.Item);
    }

    /// <summary>
    /// Unix file modes don't exist on Windows, which the attribute tells the platform analyzer.
    /// </summary>
    [Fact, UnsupportedOSPlatform("windows")]
    public async Task What_others_could_read_is_closed_to_them()
    {
        await using var server = await Open();
        // A function rather than a list, so that the modes are read anew after the restart. The
        // folder itself is included.
        IEnumerable<FileSystemInfo> World() => server.Folder.GetFileSystemInfos().Append(server.Folder);
        await server.Restart(() =>
        {
            foreach (var file in World())
                file.UnixFileMode |= UnixFileMode.GroupRead | UnixFileMode.OtherRead;
        });

        // Octal 077 covers the group's and others' bits. Mode 600 leaves 0 and passes, while 644
        // leaves 044 and fails.
        Assert.All(World(), file => Assert.Equal(0, (int)file.UnixFileMode & Convert.ToInt32("077", 8)));
    }

    [Fact]
    public async Task What_a_player_has_left_who_was_deleted_by_hand_holds_no_upgrade_up()
    {
        // With foreign keys off, SQLite accepts rows that name players 77 and 78, who don't exist.
        // The setting holds for this connection only, so the server isn't affected by it.
        await using var server = await Open(world => world.Execute("""
            PRAGMA foreign_keys = OFF;
            INSERT INTO login VALUES ('device', x'01', 77);
            INSERT INTO left_player VALUES (x'01', 78);
            """));
        await using var client = await server.Join();
        // The newcomer gets the id after the saved player's, so the stray rows don't count as
        // players.
        Assert.Equal(2, (await client.Ask(new LoginRequest())).PlayerId);
    }

    [Fact]
    public async Task A_world_from_a_newer_version_is_refused()
    {
        var folder = Directory.CreateTempSubdirectory("tidewood");
        var options = new ServerOptions { Design = TestDesign.Game, DataFolder = folder.FullName };
        // Adds a migration that this version doesn't know. The block disposes of the first server
        // before the second opens the same folder.
        await using (var newer = await GameServer.Start(options))
            await newer.Get<Turns>().Take(() => newer.Get<Database>().Change($"INSERT INTO migration VALUES ('x')"));

        var refusal = await Assert.ThrowsAsync<WorldException>(() => GameServer.Start(options));
        Assert.Equal(WorldProblem.Newer, refusal.Problem);
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// Level 2 is reached with 12 experience while it takes 10. The world is then opened with a
    /// design that asks for 50, so the player keeps level 2 and is raised from 12 to 50.
    /// </summary>
    [Fact]
    public async Task Whoever_reached_a_level_with_less_experience_goes_on_from_its_start()
    {
        var saved = Directory.CreateTempSubdirectory("tidewood");
        await using (var before = await TestServer.Start(SecondLevelAt(10)))
        {
            await using (var early = await before.Join())
            {
                await early.Ask(TestDesign.Add(TestDesign.Experience, 12));
                await early.Ask(new PlayerLevelUpRequest());
            }
            // Copied during the restart, after the player has left, into a folder that doesn't
            // belong to either server.
            await before.Restart(() => Copy(before.Folder, saved));
        }
        await using var server = await TestServer.Start(SecondLevelAt(50), after => Copy(saved, after.Folder));
        await using var client = await server.Join();

        var found = await client.Ask(new PlayerGameStateRequest());
        Assert.Equal(2, found.PlayerLevel);
        Assert.Equal(50, found.Item.Single(item => item.BalancingId == TestDesign.Experience.Id).Amount);
        saved.Delete(recursive: true);

        // The designs before and after differ in this one number, so nothing else can explain the
        // change.
        static DesignData SecondLevelAt(int experience) => TestDesign.With(new()
        {
            PlayerLevels =
            [
                new()
                {
                    Id = new(2), Level = 2,
                    Requirements = new() { CurrentResourceState = [new(TestDesign.Experience, experience)] },
                },
            ],
        });

        static void Copy(DirectoryInfo from, DirectoryInfo to)
        {
            foreach (var file in from.GetFiles()) file.CopyTo(Path.Combine(to.FullName, file.Name));
        }
    }

    /// <summary>
    /// The copy must be in place before the server starts, and the connection closes when this
    /// callback ends. A change is therefore part of the world that the server finds.
    /// </summary>
    static Task<TestServer> Open(Action<SqliteConnection>? change = null) => TestServer.Start(Shipped, server =>
    {
        server.Time.SetUtcNow(SavedAt);
        var copy = Path.Combine(server.Folder.FullName, "world.db");
        File.Copy(Saved("world.db"), copy);
        using var world = Sqlite.Open(copy);
        change?.Invoke(world);
    });

    static string Saved(string file) => Path.Combine(Sources.Root, "tests", "Server.Tests", "OldWorld", file);
}
