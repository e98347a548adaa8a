using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Island.Ui.Selected;
using Kestrel.Tidewood.Game.Island.Ui.Upgrades;
using Kestrel.Tidewood.Game.Island.Ui;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class WorkTests
{
    [Fact]
    public void Three_clicks_at_one_place_bring_in_the_harvest_and_sow_again()
    {
        using var island = new TestIsland().Enter();
        var (field, wheat) = (island.Building("field-1"), island.Amount("wheat"));
        var place = island.Get<WorldCamera>().ToWindow(field.Get<WorldPosition>().Value).Point;
        island.Player.ClickAt(place);
        island.Await(field, BuildingState.Idle);
        island.Player.ClickAt(place);
        island.Player.Wait<RecipeChooser>();
        island.Player.ClickAt(place);
        island.Await(field, BuildingState.Production);
        Assert.Equal(wheat + 10, island.Amount("wheat"));
    }

    [Fact]
    public void With_sunshine_a_field_is_ripe_in_a_moment()
    {
        using var island = new TestIsland().Enter();
        island.Give(("sunshine", 5));
        var field = island.Building("field-1");
        island.Tap(field);
        island.Await(field, BuildingState.Idle);
        island.Tap(field);
        island.Player.Wait<VariantPicker>();
        island.Player.RunFor(1); // The panel slides in.
        var sunny = island.Player.Ui.All<VariantPicker>().Single().All<Toggle>().Last();
        island.Player.Click(sunny);
        island.Player.Until(() => sunny.IsOn);
        island.Player.Press(Key.Enter);
        island.Await(field, BuildingState.Production);
        Assert.Equal(0, island.Amount("sunshine"));

        island.Await(field, BuildingState.ProductionFinished);
        island.Tap(field);
        island.Await(field, BuildingState.Idle);
        island.Tap(field);
        island.Player.Wait<RecipeChooser>();
        island.Player.Press(Key.Enter); // Without sunshine, it is the old way again.
        island.Await(field, BuildingState.Production);
        Assert.Equal("wheat", field.Get<ProductionData>().Recipe.Name);
    }

    [Fact]
    public void Bread_is_chosen_by_its_number_and_baked()
    {
        using var island = new TestIsland().Enter();
        island.GrowTo(2);
        island.Give(("flour", 4), ("coins", 500));
        var bakery = island.Build("bakery-1", 28, 49);
        island.Tap(bakery);
        island.Player.Wait<RecipeChooser>();
        island.Player.Press(Key.D1);
        island.Await(bakery, BuildingState.ProductionFinished);
    }

    [Fact]
    public void A_better_cottage_houses_more_people()
    {
        using var island = new TestIsland().Enter();
        island.GrowTo(3);
        island.Give(("bread", 2), ("coins", 500));
        var (house, people) = (island.Building("house-1"), island.Amount("population"));
        if (house.IsIn(BuildingState.Collectable)) island.Tap(house);
        island.Await(house, BuildingState.Production);
        island.Tap(house);
        island.Player.Wait<BuildingHud>();
        island.Player.Press(Key.U);
        island.Player.Click(island.Player.Wait<PriceTray>().All<Button>().Single());
        island.Await(house, BuildingState.UpgradeFinished);
        island.Tap(house);
        island.Await(house, BuildingState.Production);
        Assert.Equal(people + 4, island.Amount("population"));
    }
}
