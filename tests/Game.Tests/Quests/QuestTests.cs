/*
 * Plays quests from offer to reward on a test island: a test builds an island with the shipped
 * story or a few small quests, clicks and presses keys as the player would, and reads the outcome
 * from the quest services, the entity world and the open views. Quest makes a small quest that
 * tests vary, and With starts an island that offers them. Cheat requests stand in for long play.
 * Views and answers arrive over later frames, so a step waits with Wait, Until or ClickSettled
 * before the next one relies on it.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Book;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Quests.Details;
using Kestrel.Tidewood.Game.Quests.Scenery;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.QuestStateType;

namespace Kestrel.Tidewood.Game.Tests.Quests;

/// <summary>The story's quests, from the server's record to the player's click and back.</summary>
public sealed class QuestTests
{
    /// <summary>
    /// Shared by the tests of this class. One that needs other content derives a design with With
    /// or StartingAt and hands that to its own island.
    /// </summary>
    static readonly DesignData Shipped = TestIsland.Design;
    static readonly Id<ConversationType> Talk = Shipped.Conversations["listOfLists"].Id;
    static readonly InventoryItemData Wheat = Shipped.Resources["wheat"].Item, Gems = Shipped.Constants.HardCurrency;

    [Fact]
    public void A_new_player_is_welcomed_does_the_first_quest_and_gets_its_reward_from_the_giver()
    {
        using var island = new TestIsland(design: TestIsland.DesignWithStory);
        var (first, second) = (Shipped.Quests["theLastFerry"].Id.Value, Shipped.Quests["somethingThatTurns"].Id.Value);

        SkipConversation(island);
        island.Player.Wait<QuestDetailsScrollerDialog>();
        Assert.Equal(InProgress, StateOf(island, first));
        island.Player.Press(Key.Escape);
        island.Ask(new ProgressQuestTasksCheatRequest { QuestId = first });
        // Read after the cheat and before the tap, so that the difference is the reward of 30 that
        // the giver pays.
        var coins = island.Amount("coins");
        island.Player.RunFor(1);

        TapGiver(island, first);

        island.Player.Until(() => island.Get<IQuestService>().IsQuestFinished(first, QuestType.DefaultQuest));
        Assert.Equal(coins + 30, island.Amount("coins"));
        island.Player.Until(() => GivenQuests(island).SequenceEqual([second]), what: "the next giver in that place");
    }

    /// <summary>
    /// Nothing is clicked or waited for before the assertions, so the early quest has to be out of
    /// the way and the one for level 13 in progress as soon as the island is built.
    /// </summary>
    [Fact]
    public void A_grown_island_takes_up_the_story_at_its_level_also_while_events_run()
    {
        using var island = new TestIsland(design: TestIsland.DesignWithStory.StartingAt(13), calendar: true);
        var quests = island.Get<IQuestService>().DefaultQuests;

        Assert.False(quests.IsActiveQuest(Shipped.Quests["theLastFerry"].Id.Value));
        Assert.Equal(InProgress, StateOf(island, Shipped.Quests["somethingSweet"].Id.Value));
    }

    /// <summary>
    /// The island starts at level 2, so the goal of reaching level 2 is met from the beginning.
    /// Quest 1 has that task and the open one for 99, one of two done, and counts as unread. Quest
    /// 2 has it alone and is complete before anybody opened it.
    /// </summary>
    [Fact]
    public void A_quest_that_is_done_before_it_is_opened_still_shows_its_page_and_pays_there()
    {
        QuestTask reached = new() { Goal = new(QuestTaskKind.ReachPlayerLevel, 2) };
        using var island = With(Quest(1) with { Task = [reached, .. Quest(1).Task] }, Quest(2, reached.Goal));
        island.ClickSettled<QuestBookButton>();
        var cards = island.Player.Wait<QuestBookDialog>(book => book.Shown.IsCompleted).All<QuestCellView>();
        Assert.Equal(
            ["Not read yet", "All done! Open me"],
            cards.OrderBy(card => card.Item.QuestId).Select(card => card.Find<Badge>()!.Find<Label>()!.Text.Text));
        island.ClickSettled<QuestCellView>(card => card.Item.QuestId == 2);

        island.Player.Wait<QuestDetailsScrollerDialog>();
        // Opening the page doesn't pay yet: the quest is Completed here and finishes after the
        // click on collect.
        Assert.Equal(Completed, StateOf(island, 2));
        island.ClickSettled<Button>(button => button.Name == "collect");
        island.Player.Until(() => island.Get<IQuestService>().IsQuestFinished(2, QuestType.DefaultQuest));
        island.Player.Until(() => island.Player.Find<QuestDetailsScrollerDialog>() is null);
    }

    /// <summary>
    /// No card is clicked, so the states show which one was in the middle: quest 1 has started,
    /// while quest 2 is still new.
    /// </summary>
    [Fact]
    public void Enter_opens_the_card_in_the_middle_of_the_book()
    {
        using var island = With(Quest(1), Quest(2));
        island.ClickSettled<QuestBookButton>();
        island.Player.Wait<QuestBookDialog>(book => book.Shown.IsCompleted);

        island.Player.Press(Key.Enter);

        island.Player.Wait<QuestDetailsScrollerDialog>();
        Assert.Equal((InProgress, InProgressNew), (StateOf(island, 1), StateOf(island, 2)));
    }

    [Fact]
    public void The_label_of_a_completed_quest_opens_the_book()
    {
        using var island = With(Quest(1));
        // The returned task is dropped, so the wait for InProgress takes its place. The cheat
        // below must not come before the quest has started.
        _ = island.Get<IDefaultQuestImpl>().InteractWithQuestAsync(1, shouldOpenQuestDetails: false, default(Vector2));
        island.Player.Until(() => StateOf(island, 1) == InProgress);
        island.Ask(new ProgressQuestTasksCheatRequest { QuestId = 1 });

        island.ClickSettled<Panel>(panel => panel.Find<Label>()?.Text.Text == "Quest completed!");

        island.Player.Wait<QuestBookDialog>();
    }

    [Fact]
    public void A_page_that_is_only_leafed_past_leaves_its_quest_new()
    {
        using var island = With(Quest(1), Quest(2), Quest(3));
        island.ClickSettled<QuestBookButton>();
        island.ClickSettled<QuestCellView>(card => card.Item.QuestId == 1);
        island.Player.Wait<QuestDetailsScrollerDialog>(details => details.Shown.IsCompleted);

        island.Player.Press(Key.Right);
        island.Player.Press(Key.Right);

        // Waiting for quest 3 comes first: by then the page of quest 2 has had its chance to start
        // its quest. Checked earlier, the state of quest 2 would prove nothing.
        island.Player.Until(() => StateOf(island, 3) == InProgress);
        Assert.Equal(InProgressNew, StateOf(island, 2));
    }

    [Fact]
    public void The_book_starts_a_quest_turning_the_page_starts_the_next_and_a_completed_card_pays()
    {
        // Quest 3 needs quest 2 finished, so its card showing up later proves that the completed
        // card really closed quest 2.
        using var island = With(Quest(1), Quest(2), Quest(3) with { ActivationConditions = [new(2)] });
        island.Player.Wait<UiFloatingArrowBehaviour>();
        island.ClickSettled<QuestBookButton>();
        island.ClickSettled<QuestCellView>(card => card.Item.QuestId == 1);
        // Picks the sign button in a Row two levels below the dialog. It turns the page, so quest
        // 2 starts without its card being touched.
        island.ClickSettled<SignButton>(button => button.Parent is Row { Parent.Parent: QuestDetailsScrollerDialog });
        island.Player.Until(() => StateOf(island, 2) == InProgress);
        island.Player.Press(Key.Escape);
        island.Player.Until(() => island.Get<DefaultQuestImpl>().SelectedQuestId == 2);

        var gems = island.Amount("gems");
        island.Ask(new ProgressQuestTasksCheatRequest { QuestId = 2 });
        // Quest 1 is still short of its goal, so the completed card is that of quest 2. The click
        // pays by itself: the test opens no page and presses no collect button.
        island.ClickSettled<QuestCellView>(card => card.Item.QuestState == Completed);

        island.Player.Wait<QuestCellView>(card => card.Item.QuestId == 3);
        Assert.Equal(gems + 1, island.Amount("gems"));
        island.Player.Press(Key.Escape);
        island.Player.RunFor(5);
        // The arrow from the start stays away once the book has been used, and the use is kept
        // under QuestBookSeenKey. That isn't for good: after 120 more seconds the arrow is back.
        Assert.Null(island.Player.Find<UiFloatingArrowBehaviour>());
        Assert.True(island.Get<IRemoteKeyValueStorageService>().Get(RemoteKeys.QuestBookSeenKey));
        island.Player.Sleep(TimeSpan.FromSeconds(120));
        island.Player.Wait<UiFloatingArrowBehaviour>();
    }

    [Fact]
    public void A_card_beside_the_middle_slides_there_and_plays_its_intro()
    {
        using var island = With(Quest(1), Quest(2) with { IntroConversation = Talk });
        island.ClickSettled<QuestBookButton>();
        // With two quests the card in the middle is that of quest 1, so quest 2 has to slide there
        // first. Its intro isn't set to trigger by itself, so it is the click that plays it, and
        // the page comes after the conversation.
        island.ClickSettled<QuestCellView>(card => card.Item.QuestId == 2);

        SkipConversation(island);

        island.Player.Wait<QuestDetailsScrollerDialog>();
        Assert.Equal(InProgress, StateOf(island, 2));
    }

    [Fact]
    public void Show_me_closes_details_and_book_and_points_at_the_building()
    {
        using var island = With(Quest(1, new(QuestTaskKind.CollectResource, 9, Item: Wheat)));
        island.ClickSettled<QuestBookButton>();
        island.ClickSettled<QuestCellView>();
        island.ClickSettled<Button>(button => button.FindAbove<QuestDetailsTaskView>() is not null);

        // An arrow can show without this button, as it does before the book is first opened, so
        // its target is what counts.
        island.Player.Until(() => island.Player.Find<UiFloatingArrowBehaviour>()?.Target is ReadySign);
        Assert.False(island.Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog));
    }

    /// <summary>
    /// The flag says whether the outro triggers by itself. Either way it has to play once: the
    /// conversation is skipped a single time, and two seconds later no dialog may be open.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Giving_takes_the_goods_plays_the_outro_once_and_finishes(bool playsByItself)
    {
        using var island = With(Quest(1, new(QuestTaskKind.GiveResource, 2, Item: Wheat)) with
        {
            OutroConversation = Talk, AutoTriggerOutroConversation = playsByItself,
        });
        var wheat = island.Amount("wheat");
        _ = island.Get<IDefaultQuestImpl>().InteractWithQuestAsync(1, shouldOpenQuestDetails: true, default(Vector2));

        island.Player.Wait<QuestDetailsScrollerDialog>(details => details.Shown.IsCompleted);
        island.Player.Press(Key.Enter);
        SkipConversation(island);

        island.Player.Until(() => island.Get<IQuestService>().IsQuestFinished(1, QuestType.DefaultQuest));
        island.Player.RunFor(2);
        Assert.False(island.Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog));
        Assert.Equal(wheat - 2, island.Amount("wheat"));
    }

    [Fact]
    public void An_unread_conversation_holds_up_no_other_quest_and_only_unfinished_ones_expire()
    {
        // The quests are lowered to level 1, since this island isn't started at level 2 as With
        // does it.
        using var island = new TestIsland(design: Shipped.With(
        [
            Quest(1) with { Level = 1, IntroConversation = Talk, AutoTriggerIntroConversation = true },
            Quest(2) with { Level = 1, TimeLimit = 100 },
            Quest(3) with { Level = 1, TimeLimit = 100 },
        ]));
        island.Player.Wait<ConversationDialog>();

        island.Ask(new ProgressQuestTasksCheatRequest { QuestId = 3 });
        island.Player.Until(() => StateOf(island, 3) is Completed);
        // Sleeps through the whole limit of 100 seconds. Quest 2 is unfinished and runs out, so
        // its state becomes null; quest 3 was completed before and stays; quest 1 has no limit and
        // is still new behind its open conversation.
        island.Player.Sleep(TimeSpan.FromSeconds(100));

        island.Player.Until(() => StateOf(island, 2) is null);
        Assert.Equal((InProgressNew, Completed), (StateOf(island, 1), StateOf(island, 3)));
    }

    [Fact]
    public void Things_to_find_vanish_one_by_one_and_the_finished_quest_leaves_scenery_that_a_visit_lacks()
    {
        // Borrows the shipped quest for its things to find, but drops its conditions so that it
        // can start at once. As it completes by itself, no collect button is pressed after the
        // last find.
        var search = Shipped.Quests["gustOfWind"] with
        {
            Id = new(1), ActivationConditions = [], AutoCompleteQuestIfAllTasksAreFinished = true,
            QuestMapVisual = new() { View = "quest/picnic" },
        };
        using var island = With(search);
        var world = island.Get<Engine.Entities.World>();
        island.Ask(new StartQuestRequest { QuestId = 1 });

        // Counts on three things at the start. The number has to fall by exactly one before the
        // next tap: 3 to 2, 2 to 1, 1 to 0.
        for (var left = 3; left > 0; left--)
        {
            var thing = world.With<QuestTaskVisual>().First!.Value;
            // The thing has to be in view before it can be tapped, hence the camera and the short
            // run of frames.
            island.Get<IGameCamera>().Place(thing.Get<WorldPosition>().Value);
            island.Player.RunFor(.6);
            island.Tap(thing);
            island.Player.Until(() => world.With<QuestTaskVisual>().Count == left - 1);
        }
        SkipConversation(island);
        island.Player.Until(HasScenery);

        var quests = island.Get<IQuestService>();
        // A list means a visit to somebody who has finished quest 7 but not quest 1: the player's
        // own picnic goes, and 7 doesn't count as finished by the player. Null ends the visit and
        // brings the picnic back.
        quests.UpdateVisitingPlayerFinishedQuests([new() { QuestId = 7 }]);
        Assert.Equal((false, false), (HasScenery(), quests.IsQuestFinished(7, QuestType.DefaultQuest)));
        quests.UpdateVisitingPlayerFinishedQuests(null);
        Assert.True(HasScenery());

        bool HasScenery() =>
            world.With<ViewAssetReference>().Any(each => each.Get<ViewAssetReference>().Value.EndsWith("quest/picnic"));
    }

    [Fact]
    public void Scenery_that_a_quest_brings_during_a_visit_appears_with_its_effect_at_home()
    {
        using var island = With(Quest(1) with { QuestMapVisual = new() { View = "quest/picnic" } });
        var quests = island.Get<IQuestService>();
        var world = island.Get<Engine.Entities.World>();
        QuestParam finished = new() { QuestId = 1, State = Finished };

        // While the flag is held, the scenery is put up without its effect: one picnic, no
        // SpawnEffectTag.
        using (island.Get<ITidewoodGlobalsService>().Enter(TidewoodFlag.Visiting))
        {
            quests.UpdateQuestsByType([finished], QuestUpdateMethod.Additive);
            Assert.Equal(
                (1, 0), (world.With<ViewAssetReference>().Count(IsPicnic), world.With<SpawnEffectTag>().Count));
        }
        // The same update comes twice after the visit. Together the two bring the one effect that
        // was held back, but no second picnic and no second effect.
        foreach (var _ in new int[2]) quests.UpdateQuestsByType([finished], QuestUpdateMethod.Additive);

        Assert.Equal((1, 1), (world.With<ViewAssetReference>().Count(IsPicnic), world.With<SpawnEffectTag>().Count));

        static bool IsPicnic(Entity each) => each.Get<ViewAssetReference>().Value.EndsWith("quest/picnic");
    }

    [Fact]
    public void Who_lights_the_beacon_has_it_to_themselves_before_anybody_speaks()
    {
        using var island = WithBeaconLit();
        var hidden = island.Get<IHud>().Hidden;
        List<HudPlace> changes = [];
        using var watching = hidden.Watch(changes.Add);
        Assert.False(LightOf(island).Active);

        island.Player.Until(() => LightOf(island).Active);
        var lit = island.Loop.Now;
        // Neither Escape nor a click in the middle of the screen may cut the show short: more than
        // 2 seconds have to lie between the light and the conversation.
        island.Player.Press(Key.Escape);
        island.Player.ClickAt(new(960, 540));
        island.Player.Wait<ConversationDialog>();
        Assert.True(island.Loop.Now - lit > 2);
        // A single entry up to the conversation means that the HUD went away as a whole and no
        // part of it came back in between.
        Assert.Equal([HudPlace.All], changes);

        SkipConversation(island);
        island.Player.Until(() => hidden.Current == default);
    }

    [Fact]
    public void Who_quits_while_the_beacon_is_lit_comes_back_to_its_light_and_hears_of_it_at_once()
    {
        using var island = WithBeaconLit();

        // Quest 1 has been given and the conversation of quest 2 is still to come. After the
        // restart the light burns already and no QuietView is up, so the show isn't played again.
        island.RestartGame();

        island.Player.Wait<ConversationDialog>();
        Assert.True(LightOf(island).Active);
        Assert.Empty(island.Get<IUiStackingService>().Views.OfType<QuietView>());
    }

    /// <summary>
    /// Quest 1 is odile's at odileAtWork with offset 0. If quest 2 shares the resident or the
    /// place, one of them stands: the higher offset wins, and quest 1 wins a tie. So bram at
    /// odileAtWork gives [1] with offset 0 and [2] with offset 1, while bram at teoAtWork shares
    /// nothing and both stand.
    /// </summary>
    [Theory]
    [InlineData("odile", "teoAtWork", 0, new[] { 1 })]
    [InlineData("odile", "teoAtWork", 1, new[] { 2 })]
    [InlineData("odile", "odileAtWork", 1, new[] { 2 })]
    [InlineData("bram", "odileAtWork", 0, new[] { 1 })]
    [InlineData("bram", "odileAtWork", 1, new[] { 2 })]
    [InlineData("bram", "teoAtWork", 0, new[] { 1, 2 })]
    public void Of_two_quests_that_want_one_resident_or_place_one_waits_for_the_other(
        string resident, string place, int priority, int[] standing)
    {
        using var island = With(Given(1, "odile", "odileAtWork", 0), Given(2, resident, place, priority));
        island.Player.RunFor(1);
        Assert.Equal(standing, GivenQuests(island));

        // Ends the time of the first quest that stands, which has to let the other in. The ids are
        // 1 and 2, so 3 minus one gives the other; where both stood, 3 - 1 leaves [2].
        island.Ask(new SkipQuestTimesCheatRequest { QuestId = standing[0], RemainingTime = 0 });
        island.Player.Until(() => GivenQuests(island).SequenceEqual([3 - standing[0]]), what: "the other quest");

        static StoryQuestType Given(int id, string resident, string place, int priority) => Quest(id) with
        {
            Character = new(Shipped.Characters[resident].Id), Occupation = Shipped.NpcOccupations[place].Id,
            OccupationPriorityOffset = priority,
        };
    }

    [Fact]
    public void A_building_that_comes_with_a_quest_is_hidden_until_its_owner_has_finished_that()
    {
        var field = Shipped.BuildingGroups["field"];
        var design = Shipped.With([Quest(1, new(QuestTaskKind.AutoComplete)) with { Level = 1 }]);
        // Has to happen before the island is built from this design. The catalogue keeps its other
        // groups, and field now depends on quest 1.
        typeof(DesignData).GetProperty(nameof(DesignData.BuildingGroups))!.SetValue(design, Catalogue.Create(
        [
            field with { QuestStatus = new() { EnableAfter = new() { AllQuestsAreFinished = [new("quests", 1)] } } },
            .. Shipped.BuildingGroups.Except([field]),
        ]));
        using var island = new TestIsland(design: design).Enter();
        Assert.Equal(HideReasons.QuestStatus, island.Building("field-1").Get<DisabledByType>().Value);

        // The first interaction starts the new quest and the second finishes it. Each is run to
        // its end before the next, as the second needs the state that the first leaves.
        for (var click = 0; click < 2; click++)
            island.Finish(island.Get<IDefaultQuestImpl>().InteractWithQuestAsync(1, false, default(Vector2)));

        island.Player.Until(() => island.Building("field-1").Get<DisabledByType>().Value == DisabledType.None);

        // On a visit, the neighbour's quests decide.
        island.VisitNewcomer();
        // Makes sure that field-1 is the neighbour's by now. The player's own was just enabled, so
        // without this check a wrong island could be mistaken for a wrong rule.
        Assert.True(island.Building("field-1").Has<OtherPlayerOwnedTag>());
        Assert.Equal(HideReasons.QuestStatus, island.Building("field-1").Get<DisabledByType>().Value);
    }

    [Fact]
    public void Every_task_of_the_content_is_put_into_words_without_a_gap()
    {
        using var island = new TestIsland();
        var tasks =
            Shipped.Quests.SelectMany(quest => quest.Task).Concat(Shipped.DailyQuests.SelectMany(quest => quest.Task));

        // A brace left in a text is a placeholder that nothing filled. The samples below also pin
        // wording and numbers.
        Assert.All(tasks, task => Assert.DoesNotContain("{", Words(task)));
        Assert.Equal("Collect more Wheat (4)", Words(Shipped.Quests["theLastFerry"].Task[0]));
        Assert.Equal("Sawmill: collect 4 times", Words(Shipped.DailyQuests["sawdust"].Task[0]));
        Assert.Equal("Earn 600 coins", Words(Shipped.DailyQuests["smallChange"].Task[0]));
        // Words localizes anew at each call, so the same lookup gives German from here on.
        island.Get<ILocalizationService>().TrySetLanguage("de");
        Assert.Equal("Besitze 5 Grundstücke auf der Heimatinsel", Words(Shipped.Quests["roomToWorry"].Task[0]));

        string Words(QuestTask task) => island.Get<ILocalizationService>().Localize(
            island.Get<IQuestTaskConfigUtils>().GetTaskDescription(Shipped.TryGetQuestTaskConfigData(task)!, task))
                .Text;
    }

    /// <summary>
    /// Level 2 fits the island that With starts, and the one gem is what the check for gems + 1
    /// counts on. Without a goal the quest asks for 99 of a resource, which tests fulfil with
    /// ProgressQuestTasksCheatRequest. The name is the same for every id, so tell quests apart by
    /// id.
    /// </summary>
    static StoryQuestType Quest(int id, QuestGoal? goal = null) => new()
    {
        Id = new(id), Name = "theLastFerry", Character = new(Character.Odile), Level = 2, Reward = [new(Gems, 1)],
        Task = [new() { Goal = goal ?? new(QuestTaskKind.CollectResource, 99) }],
    };

    static TestIsland With(params StoryQuestType[] quests) =>
        new TestIsland(design: Shipped.StartingAt(2).With([.. quests])).Enter();

    /// <summary>Until the fireworks go off.</summary>
    static TestIsland WithBeaconLit()
    {
        // Giving 2 wheat finishes quest 1, which carries the beacon's visual. Quest 2 waits for
        // that and speaks by itself, so its conversation follows the light.
        var island = With(
            Quest(1, new(QuestTaskKind.GiveResource, 2, Item: Wheat)) with
            {
                QuestMapVisual = Shipped.Quests["theBeacon"].QuestMapVisual,
            },
            Quest(2) with
            {
                ActivationConditions = [new(1)], IntroConversation = Talk, AutoTriggerIntroConversation = true,
            });
        _ = island.Get<IDefaultQuestImpl>().InteractWithQuestAsync(1, shouldOpenQuestDetails: true, default(Vector2));
        island.Player.Wait<QuestDetailsScrollerDialog>(details => details.Shown.IsCompleted);
        island.Player.Press(Key.Enter);
        // Returns as soon as the QuietView is up, which is before the light is on, so callers can
        // watch both the light and the conversation arrive.
        island.Player.Wait<QuietView>();
        return island;
    }

    /// <summary>
    /// The model exists before the beacon burns but is inactive, hence inactiveToo: without it,
    /// asking an unlit beacon for Active would fail on null.
    /// </summary>
    static ModelObject LightOf(TestIsland island) =>
        island.Player.Ui.Stage.Root.Find<BeaconLight>()!.Find<ModelObject>(inactiveToo: true)!;

    /// <summary>
    /// Null means that the quest isn't open, as after its time ran out. Whether it was finished is
    /// a question for IsQuestFinished.
    /// </summary>
    static QuestStateType? StateOf(TestIsland island, int quest) =>
        island.Get<IDefaultQuestImpl>().TryGetQuestParam(quest, out var open) ? open.State : null;

    /// <summary>
    /// Sorted by id, so expected lists don't depend on the order of entities. The query runs when
    /// it is enumerated, and a wait that calls this again sees the figures of that moment.
    /// </summary>
    static IEnumerable<int> GivenQuests(TestIsland island) => island.Get<Engine.Entities.World>()
        .With<QuestGiverCharacter>().Select(figure => figure.Get<QuestGiverCharacter>().QuestId).Order();

    /// <summary>
    /// Single fails the test unless exactly one figure stands for the quest. The click goes to the
    /// middle of that figure's sign.
    /// </summary>
    static void TapGiver(TestIsland island, int quest) => island.Player.ClickAt(island.Get<Engine.Entities.World>()
        .With<QuestGiverCharacter>().Single(figure => figure.Get<QuestGiverCharacter>().QuestId == quest)
        .Get<WorldSign>().Node.WindowBounds.Center);

    static void SkipConversation(TestIsland island) =>
        island.ClickSettled<Button>(button => button.Parent is ConversationDialog);
}
