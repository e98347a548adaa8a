/*
 * Takes a field through its whole life by calling the building and production services directly,
 * and checks that storing a building survives a lost server answer. Each step waits for the state
 * that the next one needs.
 */
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class BuildingTests
{
    [Fact]
    public void A_field_is_built_unveiled_sown_and_harvested()
    {
        using var island = new TestIsland();
        var design = TestIsland.Design;
        var home = TestIsland.Design.BuildingGrounds["home"];
        var buildings = island.Get<IBuildingService>();
        var work = island.Get<IProductionService>();
        Assert.True(island.Finish(buildings.ConstructBuildingAsync(design.Buildings["field-1"], home, new(28, 49))));

        var field = island.Building("field-1");
        Assert.True(field.IsIn(BuildingState.Construction));
        island.Await(field, BuildingState.ConstructionFinished);
        island.Tap(field);
        // Unlike a house, an unveiled field rests in Idle until something is sown.
        island.Await(field, BuildingState.Idle);

        Assert.True(island.Finish(work.StartProductionAsync(field, design.Recipes["wheat"], 2)));
        island.Await(field, BuildingState.ProductionFinished);
        island.Tap(field);
        island.Await(field, BuildingState.Idle);
    }

    [Fact]
    public void A_building_is_put_away_although_the_answer_is_lost()
    {
        using var island = new TestIsland().Enter();
        island.GrowTo(3);
        var lamp = island.Building("lamp-1");
        // Kept as a running task, because it waits for the player's confirmation.
        var storing = island.Start(() => island.Get<IBuildingService>().StoreBuildingAsync(lamp));
        var question = island.Player.Wait<BuildingStorageConfirmationDialog>();

        // The confirmation sends the request, so it runs inside LoseAnswer. Storing must still
        // report success and the lamp must be gone.
        island.LoseAnswer(() => question.Complete(true));

        Assert.True(island.Finish(storing));
        Assert.False(lamp.Exists);
    }
}
