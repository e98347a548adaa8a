using Kestrel.Tidewood.Engine.Ui.Scenes;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Tests;
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Bench;

/// <summary>How long a player waits, by the real clock.</summary>
static class Answers
{
    const int TwoFrames = 33;

    public static void Run()
    {
        using var island = new TestIsland(keepsWorld: true).Enter();
        Figures.Title("What a player waits for");
        Figures.Print("from ordering a path until it stands and is saved", Build(island), "ms");

        var dialogs = island.Get<Gallery>().Names.Where(name => name.Contains("dialog"))
            .Select(name => Open(island, name)).ToArray();
        Figures.Print($"opening one of {dialogs.Length} dialogs for the first time", Measure.Median(dialogs), "ms",
            atMost: TwoFrames);
        Figures.Print("the slowest of them", dialogs.Max(), "ms", atMost: TwoFrames);
    }

    static double Build(TestIsland island)
    {
        var home = TestIsland.Design.BuildingGrounds["home"];
        var path = TestIsland.Design.Buildings["path-1"];
        return Measure.Median(Enumerable.Range(0, 60).Select(i => Measure.Once(() => island.Finish(island.Start(() =>
            island.Get<IBuildingService>().ConstructBuildingAsync(path, home, new(28 + i % 15, 50 + i / 15)))))));
    }

    /// <summary>Pictures may arrive later.</summary>
    static double Open(TestIsland island, string name)
    {
        island.Player.WaitsForOutsideWork = false;
        var time = Measure.Once(() =>
        {
            island.Finish(island.Get<Gallery>().ShowAsync(name));
            island.Player.RunFor(1 / 60d);
        });
        island.Player.WaitsForOutsideWork = true;
        island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        island.Player.RunFor(1);
        return time;
    }
}
