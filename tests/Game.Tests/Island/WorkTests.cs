/*
 * Plays the upgrade of a house as a player would: tap it, open the upgrade, pay, wait, tap again.
 * The test goes on only when the house has reached the awaited state, so the order of Await and
 * Tap has to follow the building's own states.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Island.Ui.Upgrades;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class WorkTests
{
    [Fact]
    public void A_better_cottage_houses_more_people_and_its_rent_helps_to_pay_for_it()
    {
        using var island = new TestIsland().Enter();
        island.GrowTo(3);
        island.Give(("bread", 2), ("coins", 500));
        var house = island.Building("house-1");
        var people = island.Amount("population");
        if (house.IsIn(BuildingState.Collectable)) island.Tap(house);
        island.Await(house, BuildingState.Production);
        island.Tap(house);
        island.Player.RunFor(.5);
        island.Player.Press(Key.U);
        var upgrade = island.Player.Wait<CostButton>(button => button.FindAbove<UpgradeDialog>() is not null);
        island.Await(house, BuildingState.ConstantProductionPartial);
        var price = TestIsland.Design.Buildings["house-2"].ConstructionStates.Costs.Single(IsCoins).Amount;
        // The gift brings the balance to one coin below the price, whatever it was: with a price
        // of 100 and 30 coins in hand it gives 69, which makes 99. The purchase can then succeed
        // only if rent the house has earned so far counts towards it.
        island.Give(("coins", price - 1 - island.Amount("coins")));
        island.ClickSettled<CostButton>(button => button == upgrade);
        island.Await(house, BuildingState.UpgradeFinished);
        island.Tap(house);
        island.Await(house, BuildingState.Production);
        Assert.Equal(people + 4, island.Amount("population"));

        static bool IsCoins(ItemTransaction cost) => cost.Item == TestIsland.Design.Constants.SoftCurrency;
    }
}
