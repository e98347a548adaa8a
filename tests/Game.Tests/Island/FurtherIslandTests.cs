/*
 * Runs one production on a grown sample island from start to collection and compares the stock
 * before and after. The workshop must be empty before the first count, and time must pass between
 * start and collection.
 */
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class FurtherIslandTests
{
    [Theory]
    [InlineData(12, "chocolate-kitchen-1", "hot-chocolate", "milk", "parrotRenown")]
    [InlineData(30, "noodle-shop-1", "rice-balls", "fish", "lanternRenown")]
    public void Goods_from_home_become_the_islands_own_and_bring_it_renown(
        int level, string building, string product, string fromHome, string renown)
    {
        using var island = new TestIsland(sample: level);
        var workshop = island.Building(building);
        var work = island.Get<IProductionService>();
        // A sample may begin with a finished product in the workshop. It is collected before the
        // counts are taken, so that it can't be mistaken for the one made below.
        if (workshop.IsIn(BuildingState.ProductionFinished))
            island.Finish(island.Start(() => work.TryCollectProductAsync(workshop)));
        var before = (Product: island.Amount(product), Home: island.Amount(fromHome), Renown: island.Amount(renown));

        var recipe = TestIsland.Design.Recipes[product];
        Assert.True(island.Finish(island.Start(() => work.StartProductionAsync(workshop, recipe, 1))));
        island.Player.Sleep(TimeSpan.FromSeconds(recipe.ProductionTime));
        island.Await(workshop, BuildingState.ProductionFinished);
        island.Finish(island.Start(() => work.TryCollectProductAsync(workshop)));

        // One portion yields exactly one product, while the ingredient and the renown are only
        // checked for their direction.
        Assert.Equal(before.Product + 1, island.Amount(product));
        Assert.True(island.Amount(fromHome) < before.Home);
        Assert.True(island.Amount(renown) > before.Renown);
    }
}
