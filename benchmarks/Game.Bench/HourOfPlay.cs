using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Ui.Scenes;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Tests;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Bench;

/// <summary>
/// The same minute of play again and again. What still grows after the first ones is never let go; texts that were
/// shown lately may come and go by a megabyte or two.
/// </summary>
static class HourOfPlay
{
    const int Minutes = 60, WarmUp = 10;

    public static void Run()
    {
        using var island = new TestIsland(keepsWorld: true).Enter();
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("coins", 1_000_000) }, IgnoreLimits = true });
        for (var minute = 0; minute < WarmUp; minute++) Play(island);
        var before = Memory();
        for (var minute = WarmUp; minute < Minutes; minute++) Play(island);
        Figures.Title("An hour of play");
        Figures.Print("memory after the first minutes", before, "MB");
        Figures.Print("growth until the end of the hour", Memory() - before, "MB", atMost: 2);
    }

    /// <summary>Builds, harvests, tears down and looks at everything there is to see.</summary>
    static void Play(TestIsland island)
    {
        var buildings = island.Get<IBuildingService>();
        var production = island.Get<IProductionService>();
        island.Finish(island.Start(() => buildings.ConstructBuildingAsync(
            TestIsland.Design.Buildings["flower-bed-1"], TestIsland.Design.BuildingGrounds["home"], new(30, 50))));
        island.Finish(island.Start(() =>
            production.StartProductionAsync(island.Building("field-1"), TestIsland.Design.Recipes["wheat"], 1)));
        foreach (var scene in island.Get<Gallery>().Names.Where(name => name.Contains("dialog")))
        {
            island.Finish(island.Get<Gallery>().ShowAsync(scene));
            island.Player.RunFor(.5);
            island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        }
        island.Await(island.Building("field-1"), BuildingState.ProductionFinished);
        island.Finish(island.Start(() => production.TryCollectProductAsync(island.Building("field-1"))));
        island.Ask(new SellResourcesRequest { SellItem = { TestIsland.Item("wheat", island.Amount("wheat")) } });
        island.Finish(island.Start(() => buildings.DestructBuildingAsync(island.Building("flower-bed-1"))));
        island.Player.RunFor(30);
        island.Get<Scenery>().Update(); // the painter's task, if there were one
    }

    static double Memory() => GC.GetTotalMemory(forceFullCollection: true) / 1e6;
}
