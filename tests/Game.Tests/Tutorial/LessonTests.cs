using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Island.Ui.Selected;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tests.Play;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Hints;
using Kestrel.Tidewood.Game.Tutorial.Lessons;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Tests.Tutorial;

public sealed class LessonTests
{
    static readonly int[] FirstMinutes = [1, 2, 3, 4];

    [Theory]
    [InlineData(800, 600)]
    [InlineData(3840, 2160)]
    public void Who_presses_only_what_is_pointed_at_learns_to_bake_bread(int width, int height)
    {
        using var island = Start();
        ((NoScreen)island.Get<IScreen>()).Size = new(width, height);
        var player = new ObedientPlayer(island);

        player.PlayUntil(() => HasFinished(island), limit: 480);

        // Two sacks of flour take 30 s, and the player looks twice a second.
        Assert.True(player.LongestWait < 31, $"Nothing was pointed at for {player.LongestWait:0} s.");
    }

    [Fact]
    public void A_lesson_goes_on_where_a_killed_game_or_a_lost_connection_has_left_it()
    {
        using var island = Start();
        var player = new ObedientPlayer(island);
        for (var presses = 3; !HasFinished(island); presses += 3)
        {
            Assert.True(presses < 150, $"It goes round in circles: {string.Join(", ", player.Pressed.TakeLast(9))}");
            player.PlayUntil(() => player.Pressed.Count >= presses || HasFinished(island), limit: 120);
            if (presses % 2 == 0) island.RestartGame();
            else
            {
                island.Server.Stop();
                island.Player.RunFor(1);
                island.Server.Start();
                island.Connect();
            }
            island.Enter();
        }
    }

    [Fact]
    public void Who_presses_everything_else_can_still_follow()
    {
        using var island = Start();
        var child = new Fumbler(island, seed: 7);
        child.Play(TimeSpan.FromMinutes(2));
        child.CanGetHome();

        new ObedientPlayer(island).PlayUntil(() => HasFinished(island), limit: 1200);
    }

    [Fact]
    public void Who_carries_a_building_to_where_it_does_not_fit_is_led_to_a_free_place()
    {
        using var island = Start();
        var player = new ObedientPlayer(island);
        var placement = island.Get<IBuildingPlacement>();
        player.PlayUntil(() => placement.Held.Current is not null, limit: 240);
        foreach (var other in island.Get<Engine.Entities.World>().With<Building>().Without<PreviewTag>())
        {
            placement.Move(other.Get<GridTransform>());
            if (placement.FindRoom(_ => false) is not var (_, middle)) continue;
            var point = island.Get<WorldCamera>().ToWindow(middle).Point;
            Assert.Null(island.Get<IslandPicker>().At(point)); // Not behind the building in the player's hand.
        }
        placement.Move(island.Building("storage-1").Get<GridTransform>());
        Assert.False(placement.Fits.Current);
        island.Player.RunFor(1);
        var shown = island.Get<Engine.Entities.World>().With<FreePlace>().First!.Value;
        // Let go half over it, the building would hide it.
        var first = shown.Get<FreePlace>().Value;
        Assert.Contains([(1, 0), (-1, 0), (0, 1), (0, -1), (1, 1), (-1, -1)], ((int X, int Y) step) =>
        {
            placement.Move(first with { X = first.X + step.X, Y = first.Y + step.Y });
            return !placement.Fits.Current;
        });
        island.Player.RunFor(.5);
        Assert.NotEqual(first, shown.Get<FreePlace>().Value);
        for (var step = 0; step < 36; step++)
        {
            placement.Move(first with { X = first.X - 6 + step % 6 * 2, Y = first.Y - 6 + step / 6 * 2 });
            island.Player.RunFor(.2);
            if (island.Get<Engine.Entities.World>().With<FreePlace>().First is not { } free) continue;
            // The buttons move along, and the arrow doesn't seem to point at them.
            var tip = island.Get<WorldCamera>().ToWindow(free.Get<WorldPosition>().Value).Point;
            Assert.False(((UiNode)island.Player.Find<ConstructButton>()!.Parent!).WindowBounds.Grown(40).Contains(tip));
        }
        // Nor does it stay under a panel or outside the window, to where the player may drag the view. If there is no
        // other in sight, a badge leads back, which isn't under that panel either.
        placement.Move(island.Building("storage-1").Get<GridTransform>());
        island.Player.RunFor(1);
        shown = island.Get<Engine.Entities.World>().With<FreePlace>().First!.Value;
        var (view, camera) = (island.Get<IGameCamera>(), island.Get<WorldCamera>());
        var panel = island.Player.Find<HintPlate>()!.WindowBounds.Center;
        var beyondPanel = panel + 6 * (panel - island.Player.Ui.WindowBounds.Center);
        foreach (var hidden in (Vector2[])[panel, beyondPanel, new(-99, 540)])
        {
            var way = shown.Get<WorldPosition>().Value - camera.GroundAt(hidden)!.Value;
            view.Focus(view.Position + way, ZoomMode.ZoomUnchanged);
            island.Player.RunFor(2);
            if (island.Player.Find<OffScreenIndicator>(one => one.IsShowing) is { } badge)
                island.Player.Click(badge.Button);
            island.Player.RunFor(2);
            var inSight = camera.ToWindow(shown.Get<WorldPosition>().Value).Point;
            Assert.True(island.Player.Ui.WindowBounds.Contains(inSight));
            Assert.Null(island.Player.Ui.Pick(inSight));
        }

        player.PlayUntil(() => placement.Held.Current is null, limit: 10);

        Assert.True(island.Building("windmill-1").Exists);
    }

    [Fact]
    public void Who_demolishes_the_windmill_is_asked_to_build_another_and_learns_on()
    {
        using var island = Start();
        var player = new ObedientPlayer(island);
        player.PlayUntil(() => FindWindmill().Exists && FindWindmill().IsIn(BuildingState.Idle), limit: 240);
        island.Finish(island.Start(() => island.Get<IBuildingService>().DestructBuildingAsync(FindWindmill())));
        island.Player.Until(() => !FindWindmill().Exists);

        player.PlayUntil(() => FindWindmill().Exists && FindWindmill().IsIn(BuildingState.Production), limit: 240);

        Entity FindWindmill() => island.Get<Engine.Entities.World>().With<Building>()
            .FirstOrDefault(each => each.Get<Building>().Type.Name == "windmill-1");
    }

    [Fact]
    public void Who_has_spent_all_coins_on_flowers_is_led_to_earn_new_ones()
    {
        using var island = Start();
        var player = new ObedientPlayer(island);
        player.PlayUntil(() => island.Get<ITutorialService>().IsTutorialGuidanceFinished(1), limit: 120);
        var flowers = TestIsland.Design.Buildings["flower-bed-1"];
        for (var bed = 0; island.Amount("coins") >= 20; bed++)
        {
            var place = new GridTransform(27 + bed % 7, 46 + bed / 7);
            island.Finish(island.Start(() => island.Get<IBuildingService>()
                .ConstructBuildingAsync(flowers, TestIsland.Design.BuildingGrounds["home"], place)));
        }

        player.PlayUntil(() => island.Get<Engine.Entities.World>().With<Building>()
            .Any(each => each.Get<Building>().Type.Name == "windmill-1"), limit: 180);
    }

    [Fact]
    public void Who_was_shown_something_else_is_still_helped_in_the_build_menu()
    {
        using var island = Start();
        var player = new ObedientPlayer(island);
        player.PlayUntil(() => island.Get<ITutorialService>().IsTutorialGuidanceFinished(1), limit: 120);
        island.Player.RunFor(3);
        _ = island.Start(async () =>
        {
            await island.Get<IGuidanceService>().ShowGuidanceAsync(ResourceHints.GetResource);
            return true;
        });
        island.Player.RunFor(1);

        island.Player.Click(island.Player.Wait<BuildButton>());
        player.PlayUntil(() => island.Get<Engine.Entities.World>().With<Building>()
            .Any(each => each.Get<Building>().Type.Name == "windmill-1"), limit: 20);
    }

    [Fact]
    public void Who_looks_around_keeps_the_view_until_they_seem_to_be_gone()
    {
        using var island = Start();
        island.Player.RunFor(4);
        var camera = island.Get<IGameCamera>();
        camera.Place(camera.Position + new Vector3(90, 0, 0));
        var before = camera.Position;

        island.Player.RunFor(15);
        Assert.True(Vector3.Distance(before, camera.Position) < .1f);
        island.Player.RunFor(10);
        Assert.True(Vector3.Distance(before, camera.Position) > 10);
    }

    [Fact]
    public void Words_and_camera_make_way_for_the_building_that_is_placed()
    {
        using var island = Start();
        var placement = island.Get<IBuildingPlacement>();
        new ObedientPlayer(island).PlayUntil(() => placement.Held.Current is not null, limit: 240);
        var held = placement.Held.Current!.Value;
        var speaker = island.Player.Find<TutorialWidget>()!;
        island.Player.Until(() => speaker.Find<SpeechBalloon>() is not null, limit: 1);
        foreach (var share in new[] { .2f, .35f, .5f, .65f, .8f })
        {
            LookAt(island, held, share);
            var before = island.Get<IGameCamera>().Position;

            island.Player.RunFor(8);

            var building = island.Get<WorldCamera>().ToWindow(held.Get<WorldPosition>().Value).Point;
            Assert.DoesNotContain(speaker.All<UiNode>().Where(node => node is SpeechBalloon or CharacterInstance),
                node => node.WindowBounds.Contains(building));
            Assert.True(Vector3.Distance(before, island.Get<IGameCamera>().Position) < .1f);
        }
    }

    [Fact]
    public void Words_make_way_for_the_panel_of_another_building()
    {
        using var island = Start();
        ((NoScreen)island.Get<IScreen>()).Size = new(1280, 720);
        new ObedientPlayer(island).PlayUntil(() => Says(island, "what it was all for"), limit: 480);
        LookAt(island, island.Building("bakery-1"), .45f);
        island.Player.RunFor(8);

        island.Get<IBuildingSelection>().Select(island.Building("flower-bed-1"));
        island.Player.RunFor(2);

        var panel = island.Player.Wait<BuildingHud>().WindowBounds;
        var speaker = island.Player.Find<TutorialWidget>()!;
        Assert.DoesNotContain(speaker.All<UiNode>().Where(node => node is SpeechBalloon or CharacterInstance),
            node => node.WindowBounds.Overlaps(panel));
    }

    [Fact]
    public void Words_stay_beside_the_first_sign_in_a_small_window_with_large_texts()
    {
        using var island = Start();
        ((NoScreen)island.Get<IScreen>()).Size = new(1280, 720);
        island.Get<UiRoot>().PlayersFactor = 1.5f;

        island.Player.RunFor(12);

        var words = island.Player.Find<TutorialWidget>()?.Find<SpeechBalloon>();
        var sign = island.Player.Find<UiFloatingArrowBehaviour>()!.Target!.WindowBounds;
        Assert.False(words!.WindowBounds.Overlaps(sign));
    }

    [Fact]
    public void Nobody_is_sent_to_the_tick_while_a_building_does_not_fit()
    {
        using var island = Start();
        var placement = island.Get<IBuildingPlacement>();
        new ObedientPlayer(island).PlayUntil(() => placement.Held.Current is not null, limit: 240);
        placement.ExitPlacementMode();
        island.Give(("coins", 1000));
        placement.CreatePreviewBuilding(
            TestIsland.Design.Buildings["house-1"], BuildingGroundType.Home, PlaceBuildingType.Construct);
        island.Player.Until(() => Says(island, "press the tick"));

        placement.Move(island.Building("storage-1").Get<GridTransform>());

        island.Player.Until(() => Says(island, "does not fit"));
    }

    [Fact]
    public void Who_holds_a_building_that_lacks_flour_is_told_so_and_led_to_make_some()
    {
        using var island = Start();
        var player = new ObedientPlayer(island);
        var placement = island.Get<IBuildingPlacement>();
        player.PlayUntil(() => island.Get<ITutorialService>().IsTutorialGuidanceFinished(3), limit: 480);
        player.PlayUntil(() => Says(island, "cottage"), limit: 10);
        var (bakery, flour) = (TestIsland.Design.Buildings["bakery-1"], TestIsland.Design.Resources["flour"].Item);
        var states = bakery.ConstructionStates with { Costs = [new(flour, 10 + island.Amount("flour"))] };
        placement.CreatePreviewBuilding(
            bakery with { ConstructionStates = states }, BuildingGroundType.Home, PlaceBuildingType.Construct);

        island.Player.Until(() => Says(island, "still needs: 10\u00a0×\u00a0Flour"));
        player.PlayUntil(() => placement.Held.Current is null, limit: 5);
    }

    [Fact]
    public void Who_has_flour_ground_already_is_not_asked_for_more_wheat()
    {
        using var island = Start();
        var player = new ObedientPlayer(island);
        player.PlayUntil(() => island.Get<ITutorialService>().IsTutorialGuidanceFinished(3), limit: 480);
        island.Give(("flour", -island.Amount("flour")), ("wheat", 20));
        var mill = island.Building("windmill-1");
        player.PlayUntil(() => mill.IsIn(BuildingState.Production), limit: 60);

        island.Give(("wheat", -island.Amount("wheat")));
        island.Player.RunFor(3);

        Assert.Contains("takes a little while", island.Player.Find<TutorialWidget>()?.Find<Typewriter>()?.Text.Text);
    }

    [Fact]
    public void Who_has_no_order_left_at_the_market_is_told_to_wait()
    {
        using var island = Start();
        var player = new ObedientPlayer(island);
        player.PlayUntil(() => island.Get<ITutorialService>().IsTutorialGuidanceFinished(2), limit: 480);
        Assert.False(Says(island, "takes a little while"));
        var boards = island.Get<IOrderBoardService>();
        var market = OrderboardSlotType.Market.Value;
        island.Give(("wheat", 20));
        Assert.True(boards.TryGetOrdersByOrderBoardId(market, out var orders));
        foreach (var order in orders.ToList())
            Assert.True(island.Finish(island.Start(() => order.Fixed
                ? boards.FulfillOrderAsync(market, order.OrderId, 0, OrderPaymentType.DefaultCost, Vector2.Zero)
                : boards.DismissOrderAsync(market, order.OrderId))));

        player.PlayUntil(() => Says(island, "takes a little while"), limit: 30);
    }

    [Fact]
    public void An_arrow_behind_the_counters_gets_a_badge_beside_them()
    {
        using var island = Start();
        island.Player.RunFor(4);
        Assert.Null(FindBadge());
        LookAt(island, island.Building("field-1"), .08f); // Under the counters.
        island.Player.RunFor(1);

        var arrow = island.Get<Engine.Entities.World>().With<TutorialArrowTag>().First!.Value;
        Assert.Null(arrow.Get<SpawnedView>().Link.Object.Find<ModelObject>()); // One of the two is enough.
        island.Player.Click(FindBadge()!.Button);
        island.Player.Until(() => FindBadge() is null);

        OffScreenIndicator? FindBadge() => island.Get<Engine.Entities.World>()
            .With<TutorialArrowTag>().With<OffScreenIndicator>()
            .Select(arrow => arrow.Get<OffScreenIndicator>()).FirstOrDefault(badge => badge.Button.IsEnabled);
    }

    static bool HasFinished(TestIsland island) =>
        FirstMinutes.All(island.Get<ITutorialService>().IsTutorialGuidanceFinished);

    static bool Says(TestIsland island, string words) =>
        island.Player.Find<TutorialWidget>()?.Find<Typewriter>()?.Text.Text.Contains(words) == true;

    /// <param name="share">How far down the window it then stands.</param>
    static void LookAt(TestIsland island, Entity building, float share)
    {
        var (camera, world) = (island.Get<IGameCamera>(), island.Get<WorldCamera>());
        var ground = world.GroundAt(world.WindowSize * new Vector2(.5f, share))!.Value;
        camera.Place(camera.Position + building.Get<WorldPosition>().Value - ground);
    }

    static TestIsland Start() => new TestIsland(
        keepsWorld: true, design: TestIsland.DesignWithStory, frame: .1,
        configure: options => options with { HasTutorial = true }).Enter();
}
