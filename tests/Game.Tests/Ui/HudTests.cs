/*
 * Plays through what the HUD does with levels, rewards, the map button and changed balancing data.
 * The tests act as a player would, by clicking and pointing, while Give adds items directly
 * through a cheat request. Most results are read with Texts, which joins the labels of a node into
 * one string and moves the game on by a second each time.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class HudTests
{
    static readonly DesignData Design = TestIsland.Design;

    [Fact]
    public void It_shows_the_way_to_the_next_level_and_what_that_brings()
    {
        using var island = new TestIsland();
        var counter = island.Player.Wait<PlayerLevelDisplay>();
        Give(island, Design.Constants.Experience, 5);
        // The experience gained comes first, then the level: 5 points, still level 1.
        Assert.Equal("5|1", Texts(island, counter));

        island.Player.Click(counter.Find<Button>()!);
        var dialog = island.Player.Wait<LevelDialog>();
        island.Player.Until(() => Texts(island, dialog).Contains("Bakery"));

        // Only points and does not click, since the tooltip has to appear from hovering alone.
        island.Player.PointAt(dialog.Find<PlayerLevelDisplay>()!.WindowBounds.Center);
        Assert.Equal("Experience|5", Texts(island, island.Player.Wait<TooltipBubble>()));
    }

    [Fact]
    public void Rewards_of_a_new_level_arrive_in_the_counters()
    {
        using var island = new TestIsland();
        var reward = Design.PlayerLevels["level-2"].Rewards.First(gain => gain.Item == Design.Constants.SoftCurrency);
        // Read before the experience is given, so that the expected sum is the old amount plus the
        // reward.
        var coins = island.Get<IPlayerInventoryService>().GetAmount(reward.Item);
        // Several counters are of this class, so the right one is recognised by showing the amount
        // of coins.
        var counter = island.Player.Wait<InventoryDisplay>(counter => Texts(island, counter) == $"{coins}");

        Give(island, Design.Constants.Experience, 30);
        island.Player.Click(island.Player.Wait<LevelUpLayout>().Claim);
        // A second has passed since the claim, yet the counter still shows the old amount. It may
        // rise only when the coins arrive, which the next line waits for.
        Assert.Equal($"{coins}", Texts(island, counter));
        island.Player.Until(() => Texts(island, counter) == $"{coins + reward.Amount}");
        Assert.EndsWith("|2", Texts(island, island.Player.Find<PlayerLevelDisplay>()!));
    }

    [Fact]
    public void The_map_button_lets_go_of_the_building_and_zooms_out()
    {
        using var island = new TestIsland();
        var camera = island.Get<IGameCamera>();
        var selection = island.Get<IBuildingSelection>();
        var button = island.Player.Wait<MapHudButton>();
        island.Player.RunFor(2);
        var before = camera.Zoom;
        // The button slides away while a building is selected, so the press comes first.
        island.Player.Click(button);
        selection.Select(island.Get<Engine.Entities.World>().With<Building>().First());
        // Both must hold at the same moment. A larger zoom means a view from further away, here
        // more than twice as far as before.
        island.Player.Until(() => selection.Selected.Current is null && camera.Zoom > 2 * before);
    }

    [Fact]
    public void It_takes_over_what_the_players_test_group_changes_unless_that_has_mistakes()
    {
        using var content = new ContentCopy();
        // The group's file differs from the common one in a single icon, so a pearl on the counter
        // proves that the group's data is in use.
        content["groups/early/resources.json"] =
            content["resources.json"].Replace("\"icon\": \"coin\"", "\"icon\": \"pearl\"");
        // The reward names an item that does not exist, which makes the data of this group
        // invalid.
        content["groups/faulty/recipes.json"] = """[{ "id": 30, "name": "bread", "reward": { "stardust": 1 } }]""";
        using var island = new TestIsland(configure: options => options with { Content = content.FullName });
        var coins = island.Player.Wait<InventoryDisplay>(counter => Shows(counter, "coin"));

        island.Run(() => island.Get<IBalancingDataService>().UseGroupAsync("early"));
        // Checks the counter found earlier instead of searching again: the same control has to
        // take over the new icon.
        Assert.True(Shows(coins, "pearl"));

        island.Run(() => island.Get<IBalancingDataService>().UseGroupAsync("faulty"));
        // Back to the coin, not still the pearl: a group with mistakes leads to the common data,
        // not to that of the group before.
        Assert.True(Shows(coins, "coin"));
        Assert.Contains("stardust", Assert.Single(island.Errors));
        // An error left in the log would fail the test, so the expected one is removed once it has
        // been checked.
        island.Errors.Clear();

        static bool Shows(UiNode counter, string icon) => counter.All<IconView>().Any(view => view.Icon == icon);
    }

    static void Give(TestIsland island, InventoryItemData item, long amount) =>
        island.Ask(new AddItemsCheatRequest { Item = { new ItemTransaction(item, amount).ToItemParam() } });

    /// <summary>
    /// Labels are joined in the order of the tree and empty ones left out, so "5|1" stands for two
    /// labels with text. As each call lets a second pass, two calls in a row may give different
    /// answers.
    /// </summary>
    static string Texts(TestIsland island, UiNode node)
    {
        island.Player.RunFor(1);
        return string.Join('|', node.All<Label>().Select(label => label.Text.Text).Where(text => text != ""));
    }
}
