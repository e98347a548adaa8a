/*
 * Checks what buildings show and sound like as their state changes, by comparing the keys of
 * visible models and the text the audio service reports. Tests move a building on through
 * production, collection or waiting, then let time run so that old models can disappear before
 * Models is read. The last test needs no island and checks how a scaffold is chosen by size.
 */
using System.Text;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.World.Sounds;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class BuildingAnimationTests
{
    [Fact]
    public void A_crop_grows_with_its_timer_and_the_field_is_bare_after_the_harvest()
    {
        using var island = new TestIsland().Enter();
        var field = island.Building("field-1");
        // The field starts with a ripe crop, which is the plain model without a stage.
        Assert.Equal(["field/1"], Models(field));

        island.Finish(island.Get<IProductionService>().TryCollectProductAsync(field));
        // Half a second lets the old model shrink away; until its scale reaches zero, Models would
        // still list it.
        island.Player.RunFor(.5);
        Assert.Equal(["field/1/stage/0"], Models(field));

        island.Start(field, "wheat", portions: 5);
        // Half of the timer's duration must show stage 4, so growth follows the timer and not a
        // fixed pace.
        island.Player.RunFor(field.Get<TimerData>().DurationInSeconds / 2);
        Assert.Equal(["field/1/stage/4"], Models(field));

        island.Await(field, BuildingState.ProductionFinished);
        island.Player.Until(() => Sounds(island).Contains("Playing: finished"), limit: 1);
        island.Player.RunFor(.5);
        Assert.Equal(["field/1"], Models(field));
    }

    [Fact]
    public void An_additional_product_joins_its_building_until_it_is_collected()
    {
        // The JSON fragment changes the wheat recipe for this test only, so that its view stands
        // beside the field's model instead of replacing it.
        var design = ShippedContent.With("wheat", """ "recipeObjectSpawnMethod": "additional", "view": "bench" """);
        using var island = new TestIsland(design: design).Enter();
        var field = island.Building("field-1");
        Assert.Equal(["field/1", "bench"], Models(field));

        island.Finish(island.Get<IProductionService>().TryCollectProductAsync(field));
        island.Player.RunFor(.5);
        Assert.Equal(["field/1/stage/0"], Models(field));
    }

    [Fact]
    public void A_mill_dozes_turns_while_it_works_and_stands_still_over_its_sacks()
    {
        using var island = new TestIsland().Enter();
        island.GrowTo(2);
        // Wheat and coins are given so that the flour can be started later.
        island.Give(("wheat", 10), ("coins", 500));
        var reveal = island.Get<IAudioAssetsReferenceService>().RevealConstructionRef;
        var mill = island.Build("windmill-1", 28, 49);
        island.Player.Until(() => Sounds(island).Contains($"Playing: {reveal}"), limit: 1);
        Assert.False(Turns());
        Assert.Contains("effect/waiting", Models(mill));

        island.Start(mill, "flour");
        Assert.True(Turns());
        Assert.Equal(["windmill/1", "effect/working"], Models(mill));

        island.Await(mill, BuildingState.ProductionFinished);
        island.Player.RunFor(2);
        Assert.False(Turns());
        // One finished order of flour shows three separate sack models.
        Assert.Equal(3, Models(mill).Count(key => key == "product/sack"));
        Assert.IsType<ReadySign>(mill.Get<WorldSign>().Node);

        // Lets one second pass and compares the sails' own clock before and after. Each call
        // therefore moves the whole island on by a second.
        bool Turns()
        {
            var sails = mill.Get<BuildingView>().Model.Find<ModelObject>()!;
            var before = sails.PartSeconds;
            island.Player.RunFor(1);
            return sails.PartSeconds > before;
        }
    }

    [Fact]
    public void A_house_is_heard_when_it_is_unveiled_although_it_earns_at_once()
    {
        using var island = new TestIsland().Enter();
        var house = island.Build("house-1", 28, 49);
        // The house is already earning here, so the sound must not depend on it resting in an idle
        // state first.
        Assert.True(house.IsIn(BuildingState.Production));
        var reveal = island.Get<IAudioAssetsReferenceService>().RevealConstructionRef;
        island.Player.Until(() => Sounds(island).Contains($"Playing: {reveal}"), limit: 1);
    }

    /// <summary>
    /// A 3 × 2 building gets its exact size, 9 × 2 falls back to the 6 × 2 scaffold, and 0 × 0 gets
    /// none. A scaffold of its own wins in all three cases.
    /// </summary>
    [Theory]
    [InlineData(3, 2, "scaffold/3x2")]
    [InlineData(9, 2, "scaffold/6x2")]
    [InlineData(0, 0, null)]
    public void A_site_gets_the_largest_scaffold_that_fits_unless_it_has_its_own(int width, int depth, string? scaffold)
    {
        var building = new BuildingType { XExtend = width, YExtend = depth };
        var custom = building with { CustomConstruction = new() { Scaffold = "own" } };

        Assert.Equal(scaffold, GenericBuildingDefinition.TryGetReferencesBySize(new(), building)?.Scaffold);
        Assert.Equal("own", GenericBuildingDefinition.TryGetReferencesBySize(new(), custom)?.Scaffold);
    }

    static string Sounds(TestIsland island)
    {
        var text = new StringBuilder();
        island.Get<IAudioService>().FillWithDetailedInfo(text);
        return text.ToString();
    }

    /// <summary>
    /// Leaves out models without a key and those scaled to nothing, so only what can be seen is
    /// compared.
    /// </summary>
    static IEnumerable<string> Models(Entity building) =>
        from model in building.Get<BuildingView>().All<ModelObject>()
        where model.Key != "" && model.Scale.X > 0
        select model.Key;
}
