/*
 * Covers houses that earn rent by themselves: when they start, how they react to a tap while
 * locked, and what their sign shows. States come from the production rules, while signs follow a
 * little later, so the tests wait for both separately.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Ui.Effects;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class ConstantProductionTests
{
    [Fact]
    public void A_locked_house_names_its_level_when_tapped_and_starts_once_that_is_reached()
    {
        // The changed design asks for level 2 before rent starts, so the house built at the
        // starting level stays locked.
        using var island = new TestIsland(design: WithRentFromLevel(2)).Enter();
        island.Give(("coins", 500));
        var house = island.Build("house-1", 28, 49);
        island.Player.RunFor(2);

        island.Tap(house);

        Assert.Contains("level 2", island.Player.Wait<FloatingText>().Text.Text);
        // The tap only shows the floating text; a locked house is not selected.
        Assert.Null(island.Get<IBuildingSelection>().Selected.Current);

        island.GrowTo(2);
        island.Await(house, BuildingState.Production);
        // The tag that keeps taps from selecting the house has to go once it earns.
        island.Player.Until(() => !house.Has<IgnoreSelectionByTapTag>());
    }

    [Fact]
    public void The_sign_of_a_house_is_faint_until_there_is_rent()
    {
        using var island = new TestIsland().Enter();
        var house = island.Building("house-1");
        // Collecting first empties the house, which makes its sign faint.
        island.Finish(island.Get<IProductionService>().TryCollectProductAsync(house));
        island.Player.Until(() => house.Get<WorldSign>().Node is ReadySign { IsEmpty: true });
        island.Await(house, BuildingState.ConstantProductionPartial);
        island.Player.Until(() => house.Get<WorldSign>().Node is ReadySign { IsEmpty: false }, limit: 1);
    }

    [Fact]
    public void The_sign_of_a_new_house_shows_the_rent_once_it_is_unveiled()
    {
        using var island = new TestIsland().Enter();
        var house = island.Construct("house-1", 28, 49);
        island.Await(house, BuildingState.ConstructionFinished);
        // TryGet is used because a new building may not have a sign yet.
        island.Player.Until(() => house.TryGet<WorldSign>(out var sign) && sign.Node is ReadySign);

        island.Tap(house);
        // The icon must be that of the running recipe, as a ReadySign was already there before the
        // unveiling.
        island.Player.Until(() => house.TryGet<ProductionData>(out var rent)
            && house.Get<WorldSign>().Node is ReadySign sign && sign.Icon == rent.Recipe.Icon);
    }

    /// <summary>
    /// With two dollar signs, only doubled braces insert a value: level 2 gives "minPlayerLevel":
    /// 2, and the single braces stay JSON.
    /// </summary>
    static DesignData WithRentFromLevel(int level) =>
        ShippedContent.With("rent", $$""" "requirements": { "minPlayerLevel": {{level}} }""");
}
