using Kestrel.Tidewood.Engine.Drawing;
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
        Harvest(island); // a new island's field is sown already
        for (var minute = 0; minute < WarmUp; minute++) Play(island);
        var before = Measure.Megabytes();
        for (var minute = WarmUp; minute < Minutes; minute++) Play(island);
        Figures.Title("An hour of play");
        Figures.Print("memory after the first minutes", before, "MB");
        Figures.Print("growth until the end of the hour", Measure.Megabytes() - before, "MB", atMost: 2);
    }

    /// <summary>Builds, harvests, sells and tears down.</summary>
    static void Play(TestIsland island)
    {
        var buildings = island.Get<IBuildingService>();
        var production = island.Get<IProductionService>();
        island.Finish(island.Start(() => buildings.ConstructBuildingAsync(
            TestIsland.Design.Buildings["flower-bed-1"], TestIsland.Design.BuildingGrounds["home"], new(30, 50))));
        island.Finish(island.Start(() =>
            production.StartProductionAsync(island.Building("field-1"), TestIsland.Design.Recipes["wheat"], 1)));
        Harvest(island);
        island.Ask(new SellResourcesRequest { SellItem = { TestIsland.Item("wheat", island.Amount("wheat")) } });
        island.Finish(island.Start(() => buildings.DestructBuildingAsync(island.Building("flower-bed-1"))));
        island.Player.RunFor(30);
        island.Get<Scenery>().Update(); // the painter's task, if there were one
    }

    static void Harvest(TestIsland island)
    {
        var field = island.Building("field-1");
        island.Await(field, BuildingState.ProductionFinished);
        island.Finish(island.Start(() => island.Get<IProductionService>().TryCollectProductAsync(field)));
    }
}
