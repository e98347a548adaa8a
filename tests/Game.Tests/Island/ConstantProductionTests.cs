using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Ui.Effects;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class ConstantProductionTests
{
    [Fact]
    public void A_locked_house_names_its_level_when_tapped_and_starts_once_that_is_reached()
    {
        using var island = new TestIsland(design: WithRentFromLevel(2)).Enter();
        island.Give(("coins", 500));
        var house = island.Build("house-1", 28, 49);
        island.Player.RunFor(2);

        island.Tap(house);

        Assert.Contains("level 2", island.Player.Wait<FloatingText>().Text.Text);
        Assert.Null(island.Get<IBuildingSelection>().Selected.Current);

        island.GrowTo(2);
        island.Await(house, BuildingState.Production);
        island.Player.Until(() => !house.Has<IgnoreSelectionByTapTag>());
    }

    static DesignData WithRentFromLevel(int level) =>
        ShippedContent.With("rent", $$""" "requirements": { "minPlayerLevel": {{level}} }""");
}
