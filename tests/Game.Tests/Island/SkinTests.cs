/*
 * Checks the skins of buildings from the design data to the dialog: that each can be won and worn,
 * which model a level takes, and that choosing one in the dialog changes the building. The first
 * two tests need only data; the last plays on an island.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui;
using Kestrel.Tidewood.Game.Island.Ui.Skins;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class SkinTests
{
    [Fact]
    public void Every_skin_is_a_reward_of_a_level_or_a_ladder_and_fits_all_levels_of_a_building()
    {
        var design = TestIsland.Design;
        // Gathers the rewards of both sources, the thresholds of the event ladders and the player
        // levels, as a skin may come from either.
        var rewards = design.ThresholdEvents.SelectMany(ladder => ladder.LevelBrackets)
            .SelectMany(bracket => bracket.Threshold).SelectMany(threshold => threshold.ThresholdReward)
            .Concat(design.PlayerLevels.SelectMany(level => level.Rewards));
        Assert.All(design.Skins, skin =>
        {
            Assert.Contains(rewards, reward => reward.Item == skin.Item);
            // Looks at the first building that offers the skin, and then at all levels of its
            // group, so that an upgrade never leaves a skin behind.
            var wearer = design.Buildings.First(building => building.AvailableSkins.Contains(skin.Id));
            var levels = design.Levels.Of(wearer.BuildingGroupId);
            Assert.All(levels, level => Assert.Contains(skin.Id, level.AvailableSkins));
        });
    }

    /// <summary>
    /// With a view of its own only for level 3, level 4 takes "third", while levels 1 and 2 lie
    /// below it and fall back to "base".
    /// </summary>
    [Theory]
    [InlineData(1, "base")]
    [InlineData(2, "base")]
    [InlineData(4, "third")]
    public void A_level_without_a_model_of_its_own_takes_the_best_lower_one(int level, string expected)
    {
        var skin = new SkinType { View = "base", Views = [new() { Level = 3, View = "third" }] };
        Assert.Equal(expected, skin.GetTemplateReferenceForLevel(level));
    }

    /// <summary>The sample player has never levelled up, like one whose world is older than the skins.</summary>
    [Fact]
    public void A_skin_of_a_level_already_reached_is_worn_and_taken_off_again()
    {
        using var island = new TestIsland(sample: 4).Enter();
        var house = island.Building("house-1");
        var toadstool = TestIsland.Design.Skins["toadstool"];
        Wear(toadstool);
        Assert.Equal(toadstool.Id, house.Get<Building>().Skin);
        Wear(null);
        Assert.Equal(default, house.Get<Building>().Skin);

        // Null picks the cell without a skin, which takes the worn one off.
        void Wear(SkinType? skin)
        {
            island.Get<IBuildingSelection>().Select(house);
            island.ClickSettled<OpenBuildingSkinsDialog>();
            var dialog = island.Player.Wait<BuildingSkinSelectDialog>();
            // The sign buttons are set aside, which leaves the confirm button as the only one. It
            // is not available until a cell has been chosen.
            var confirm = dialog.All<Button>().Single(button => button is not SignButton);
            Assert.Equal(3, island.Player.Wait<SkinSelectScrollerController>().Items.Count);
            Assert.False(confirm.IsAvailable);
            island.ClickSettled<SkinSelectCellView>(cell => cell.Item.Skin == skin);
            island.ClickSettled<Button>(button => button == confirm);
            island.Player.Until(() => dialog.IsDestroyed);
        }
    }
}
