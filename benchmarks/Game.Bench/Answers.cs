/*
 * Measures on a test island how long it takes from ordering a path until the order's task is
 * finished, with the world being saved.
 */
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Tests;
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Bench;

/// <summary>How long a player waits, by the real clock.</summary>
static class Answers
{
    public static void Run()
    {
        using var island = new TestIsland(keepsWorld: true).Enter();
        Figures.Title("What a player waits for");
        Figures.Print("from ordering a path until it stands and is saved", Build(island), "ms");
    }

    static double Build(TestIsland island)
    {
        var home = TestIsland.Design.BuildingGrounds["home"];
        var path = TestIsland.Design.Buildings["path-1"];
        // The paths stay, so each needs a tile of its own: 15 to a row, four rows, with i = 17 at
        // (30, 51).
        return Measure.Median(Enumerable.Range(0, 60).Select(i => Measure.Once(() => island.Finish(island.Start(() =>
            island.Get<IBuildingService>().ConstructBuildingAsync(path, home, new(28 + i % 15, 50 + i / 15)))))));
    }
}
