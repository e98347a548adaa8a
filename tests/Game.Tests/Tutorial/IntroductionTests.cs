using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests.Book;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Tests.Guilds;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.OffScreen;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Tutorial;

public sealed class IntroductionTests
{
    static readonly Dictionary<int, int[]> Lessons = new()
    {
        [3] = [300, 301, 302, 303, 304],
        [4] = [400, 401],
        [5] = [500, 501, 502],
        [6] = [600, 601],
        [7] = [700, 702, 703],
        [8] = [800, 801],
        [9] = [701, 900, 901],
        [10] = [1000, 1001],
        [12] = [1200],
        [13] = [1300],
        [14] = [1400],
        [15] = [1500],
        [20] = [2000],
        [30] = [3000],
    };

    public static TheoryData<int, int, int> Islands =>
        [.. Lessons.Keys.SelectMany<int, (int, int, int)>(level => [(level, 800, 600), (level, 3840, 2160)])];

    [Theory]
    [MemberData(nameof(Islands))]
    public void Whoever_follows_the_arrows_finds_all_that_is_new(int level, int width, int height)
    {
        using var island = Enter(level, width, height);
        var tutorial = island.Get<ITutorialService>();
        for (List<int> expected = [.. Lessons[level]]; expected.Count > 0;)
        {
            var lesson = AwaitLesson(island, $"one of {string.Join(", ", expected)}");
            var player = new ObedientPlayer(island);
            player.PlayUntil(() => tutorial.IsTutorialGuidanceFinished(lesson), limit: 40);
            Assert.True(player.Pressed.Count > 0, $"{lesson} points at nothing");
            AssertNothingIsLeft(island);
            expected.Remove(lesson);
        }
    }

    [Fact]
    public void Whoever_does_something_else_is_left_alone_until_the_next_quiet_moment()
    {
        using var island = Enter(3, 1280, 720);
        var lesson = AwaitLesson(island, "the first");

        island.Player.RunFor(5);
        Assert.NotNull(island.Player.Find<TutorialWidget>());
        island.Player.Click(island.Player.Ui.FindControl("inbox.title")!);
        island.Player.RunFor(1);
        AssertNothingIsLeft(island);
        island.Player.Press(Key.Escape);
        island.Player.RunFor(1);
        AssertNothingIsLeft(island);

        Assert.Equal(lesson, AwaitLesson(island, "the same again"));
        island.Player.RunFor(90);
        Assert.True(island.Get<ITutorialService>().IsTutorialGuidanceFinished(lesson));
    }

    [Fact]
    public void Nobody_talks_of_what_there_is_not_yet_to_see()
    {
        const int ProduceAll = 601;
        using var island = Enter(6, 1280, 720);
        var tutorial = island.Get<ITutorialService>();
        var fieldGroup = TestIsland.Design.BuildingGroups["field"].Id;
        foreach (var field in island.Get<Engine.Entities.World>().With<Building>().Where(building =>
            building.IsIn(BuildingState.Idle) && building.Get<Building>().Type.BuildingGroupId == fieldGroup).ToList())
            island.Start(field, "wheat", portions: 5);
        var first = AwaitLesson(island, "friends");
        new ObedientPlayer(island).PlayUntil(() => tutorial.IsTutorialGuidanceFinished(first), limit: 40);

        island.Events.AddListener<ActiveTutorialGuidanceChanged>(
            lesson => Assert.NotEqual(ProduceAll, lesson.ActiveGuidanceId));
        island.Player.RunFor(90);
        Assert.False(tutorial.IsTutorialGuidanceFinished(ProduceAll));
    }

    [Fact]
    public void News_take_the_view_away_only_when_nobody_seems_to_be_there()
    {
        using var island = Enter(5, 1280, 720);
        var camera = island.Get<IGameCamera>();
        camera.Place(new(20, 0, 20));
        AwaitLesson(island, "a place out of sight");
        var view = camera.Position;

        for (var i = 1; i < 5; i++)
        {
            island.Player.PointAt(new(600 + i, 360));
            island.Player.RunFor(5);
        }
        Assert.Equal(view, camera.Position);
        island.Player.RunFor(20);
        Assert.NotEqual(view, camera.Position);

        // Who leaves it then finds the way back.
        camera.Place(view);
        island.Player.RunFor(2);
        var arrow = island.Get<Engine.Entities.World>().With<TutorialArrowTag>().Only!.Value;
        Assert.True(arrow.Get<OffScreenIndicator>().IsShowing);
    }

    [Fact]
    public void Words_leave_the_badge_in_sight_that_shows_the_way()
    {
        using var island = Enter(5, 800, 600);
        var camera = island.Get<IGameCamera>();
        camera.Place(new(20, 0, 20));
        AwaitLesson(island, "a place out of sight");
        island.Player.RunFor(1);
        var arrow = island.Get<Engine.Entities.World>().With<TutorialArrowTag>();

        // Then it is at the lower edge, where words stand as well.
        camera.Place(arrow.Only!.Value.Get<WorldPosition>().Value - new Vector3(36, 0, 18));
        island.Player.RunFor(2);
        var badge = arrow.Only!.Value.Get<OffScreenIndicator>();
        Assert.True(badge.IsShowing);
        Assert.False(island.Player.Find<SpeechBalloon>()!.WindowBounds.Overlaps(badge.Button.WindowBounds));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_has_sailed_to_the_market_is_not_sent_there(bool isToldBefore)
    {
        const int Market = 401;
        using var island = Enter(4, 1280, 720);
        var tutorial = island.Get<ITutorialService>();
        var things = island.Get<Engine.Entities.World>();
        while (isToldBefore && AwaitLesson(island, "the market") is var other and not Market)
            new ObedientPlayer(island).PlayUntil(() => tutorial.IsTutorialGuidanceFinished(other), limit: 40);

        island.LookAndTap(things.With<FishingShipTag>().Only!.Value);
        island.Player.RunFor(1);
        Assert.False(tutorial.IsTutorialGuidanceFinished(Market));
        island.LookAndTap(things.With<FishingMarketShipTag>().Only!.Value);
        island.Get<IFishingService>().StopFishing();

        island.Events.AddListener<ActiveTutorialGuidanceChanged>(
            lesson => Assert.NotEqual(Market, lesson.ActiveGuidanceId));
        island.Player.Until(() => tutorial.IsTutorialGuidanceFinished(Market), limit: 120);
        island.Player.RunFor(30);
    }

    [Fact]
    public void On_a_visit_nothing_points_at_where_the_own_boat_would_be()
    {
        const int Market = 401;
        using var island = Enter(4, 1280, 720);
        var tutorial = island.Get<ITutorialService>();
        var things = island.Get<Engine.Entities.World>();
        while (AwaitLesson(island, "the market") is var other and not Market)
            new ObedientPlayer(island).PlayUntil(() => tutorial.IsTutorialGuidanceFinished(other), limit: 40);
        new ObedientPlayer(island).PlayUntil(
            () => things.With<FishingMarketShipTag>().Only!.Value.Has<InteractableObjectSelectedTag>(), limit: 20);
        island.Player.RunFor(.5);
        Assert.False(things.With<TutorialArrowTag>().IsEmpty);

        island.VisitNewcomer();
        AssertNothingIsLeft(island);
    }

    [Fact]
    public void Whoever_has_moved_a_building_is_not_told_that_they_can()
    {
        using var island = Enter(3, 1280, 720);
        Assert.True(island.Get<IBuildingPlacement>().StartMovementOfBuilding(island.Building("windmill-1")));
        Assert.NotEqual(300, AwaitLesson(island, "another"));
    }

    [Fact]
    public void Whoever_has_just_chatted_is_not_told_of_the_chat()
    {
        const int Chat = 702;
        using var island = Enter(7, 1280, 720);
        ReceiveMessage(island, from: island.Get<IPlayerService>().PlayerId.Current);
        island.Events.AddListener<ActiveTutorialGuidanceChanged>(
            lesson => Assert.NotEqual(Chat, lesson.ActiveGuidanceId));
        island.Player.Until(() => island.Get<ITutorialService>().IsTutorialGuidanceFinished(Chat), limit: 120);
    }

    [Fact]
    public void Whoever_has_left_the_guild_hears_nothing_of_its_rock()
    {
        const int Rock = 701;
        using var island = Enter(9, 1280, 720);
        island.Get<IGuildService>().SetCurrentGuild(null);
        var other = AwaitLesson(island, "what else is new");
        new ObedientPlayer(island).PlayUntil(
            () => island.Get<ITutorialService>().IsTutorialGuidanceFinished(other), limit: 40);

        island.Events.AddListener<ActiveTutorialGuidanceChanged>(
            lesson => Assert.NotEqual(Rock, lesson.ActiveGuidanceId));
        island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        island.Player.RunFor(60);
    }

    [Fact]
    public void An_old_world_hears_nothing_of_what_it_has_done()
    {
        using var island = Enter(15, 1280, 720);

        Assert.All(Lessons.Where(each => each.Key < 15).SelectMany(each => each.Value).Except([701]),
            lesson => Assert.True(island.Get<ITutorialService>().IsTutorialGuidanceFinished(lesson), $"{lesson}"));
    }

    /// <summary>Far islands are still closed if they are news.</summary>
    static TestIsland Enter(int level, int width, int height)
    {
        var design = TestIsland.Design.StartingAt(level);
        if (level is 12 or 20)
            design = design.With(design.Start with
            {
                Features = [.. design.Start.Features.Where(id => design.FeatureUnlocks[id].AutoUnlock)],
                Grounds = [design.Start.Grounds[0]],
            });
        var island = new TestIsland(
            design: design, configure: options => options with { HasTutorial = true }, calendar: level == 10);
        ((NoScreen)island.Get<IScreen>()).Size = new(width, height);
        island.Player.RunFor(2);
        if (level == 9) island.FoundGuild();
        if (level == 7) ReceiveMessage(island, from: 2);
        if (level == 4)
        {
            var herring = TestIsland.Design.Fishables["herring"].Id.Value;
            var caught = island.Ask(new AddFishableCatchCheatRequest { FishableId = herring, Weight = 300 });
            island.Get<FishingInventory>().UpdateSingleFishingStorageParam(caught.FishingStorage);
        }
        return island;
    }

    static void ReceiveMessage(TestIsland island, long from) => island.Get<IChatService>().UpdateChatRoomWithNewMessage(
        "1:2", ChatRoomType.P2P, new() { MessageId = $"{from}", PlayerInfo = new() { PlayerId = from } });

    /// <summary>Puts away whatever is open, as players do before they look for something new.</summary>
    static int AwaitLesson(TestIsland island, string what)
    {
        var tutorial = island.Get<ITutorialService>();
        for (var seconds = 0; !tutorial.IsTutorialGuidanceActive; seconds++)
        {
            Assert.True(seconds < 90, $"Waited in vain for {what}");
            island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
            island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Chat);
            island.Get<IBuildingPlacement>().CancelEditMode();
            island.Get<IBuildingSelection>().UnselectBuildings();
            if (island.Get<ITidewoodGlobalsService>().IsAnySet(IFishingService.Modes))
                island.Get<IFishingService>().StopFishing();
            island.Player.RunFor(1);
        }
        return tutorial.CurrentlyActiveNonParallelGuidanceId;
    }

    static void AssertNothingIsLeft(TestIsland island)
    {
        Assert.Null(island.Player.Find<TutorialWidget>());
        Assert.Null(island.Player.Find<UiFloatingArrowBehaviour>(
            arrow => arrow.Target?.FindAbove<QuestBookButton>() is null)); // That one draws the eye by itself.
        Assert.True(island.Get<Engine.Entities.World>().With<TutorialArrowTag>().IsEmpty);
    }
}
