using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.Conversion;
using Kestrel.Tidewood.Game.Events.EggHunt;
using Kestrel.Tidewood.Game.Events.Intros;
using Kestrel.Tidewood.Game.Events.Survey;
using Kestrel.Tidewood.Game.Events.Thresholds;
using Kestrel.Tidewood.Game.Events.Ui;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Quests.Details;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Customers;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Game.Shop.PiggyBanks;
using Kestrel.Tidewood.Game.Shop.Ui.Pages;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Hints;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Events;

public sealed class EventTests : IDisposable
{
    const int Hour = 3600;

    readonly TestIsland island = new(sample: 17, keepsWorld: true);

    IEventService Calendar => island.Get<IEventService>();
    int Now => (int)island.Server.Time.GetUtcNow().ToUnixTimeSeconds();

    public void Dispose() => island.Dispose();

    [Fact]
    public void Every_start_and_end_is_announced_also_in_the_same_second_and_after_a_pause()
    {
        var survey = TestIsland.Design.Events["islandSurvey"];
        List<string> heard = [];
        island.Events.AddListener<EventStartedEvent>(started => heard.Add($"+{started.EventParam.EventId}"));
        island.Events.AddListener<EventEndedEvent>(ended => heard.Add($"-{ended.EventParam.EventId}"));
        Calendar.SetEventStateInformation([Run(1, 10, 20), Run(2, 10, 30), Run(3, 25, 900)], [], [], 0);

        Pass(12);
        Assert.Equal(["+1", "+2"], heard);
        Pass(60);
        Calendar.SetEventStateInformation([], [], [], 0);
        Assert.Equal(["+1", "+2", "-1", "-2", "+3", "-3"], heard);

        EventParam Run(int id, int start, int end) =>
            new() { EventId = id, BalancingId = survey.Id.Value, StartTime = Now + start, EndTime = Now + end };
    }

    [Fact]
    public void Nobody_who_sails_casts_or_reels_is_disturbed()
    {
        var activity = island.Get<IPlayerActivity>();
        island.Player.Until(() => activity.IsFree, what: "a quiet moment");

        TidewoodFlag[] atSea =
            [TidewoodFlag.Fishing, TidewoodFlag.Casting, TidewoodFlag.Reeling, TidewoodFlag.Boatyard];
        Assert.All(atSea, mode =>
        {
            using var _ = island.Get<ITidewoodGlobalsService>().Enter(mode);
            Assert.False(activity.IsFree);
        });
    }

    [Fact]
    public void A_festival_introduces_itself_once_and_its_ladder_pays_what_is_handed_in()
    {
        var run = Plan("harvestFair", startsIn: 60);
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("fairRibbon", 40) } });
        var coins = island.Amount("coins");

        Pass(61);
        SkipConversation();
        Press<EventInfoDialogWithShowGuidance>("guidance.showMe");
        Press<ThresholdEventDialog>("ladder.deliver");
        island.Player.Until(() => island.Player.Ui.All<ThresholdEventCellView>().Count(IsCompleted) == 2
            && island.Player.Ui.FindControl("ladder.deliver") is { IsBusy: false });

        Assert.Equal((0, coins + 200), (island.Amount("fairRibbon"), island.Amount("coins")));
        Assert.True(island.Ask(new EventStateRequest()).Event.Single(each => each.EventId == run.EventId).HasBeenSeen);
        Assert.Null(island.Player.Find<ConversationDialog>());

        Press<ThresholdEventDialog>("shop.hud");
        island.Player.Wait<DailyDealsTabContent>();

        static bool IsCompleted(ThresholdEventCellView cell) => cell.Item?.IsThresholdCompleted == true;
    }

    [Fact]
    public void Orders_promise_a_festivals_points_from_its_start_to_its_end()
    {
        Seen(Plan("harvestFair", startsIn: 60));
        island.Player.Click(island.Player.Ui.FindControl("orders.ship")!);
        var crate = island.Player.Wait<ShipOrderBoardDialog>().All<OrderBoardItem>().ElementAt(1);
        island.Player.Click(crate);
        var panel = island.Player.Wait<OrderBoardContextPanel>();
        var bonus = panel.Find<EventResourceRewardDisplay>()!;
        Assert.Null(bonus.Find<ItemDisplay>());
        Pass(61);
        island.Player.Until(() => Promised().Any() && bonus.Find<ItemDisplay>() is not null);
        var ribbon = TestIsland.Design.Resources["fairRibbon"].Id.Value;
        Assert.All(Promised(), each => Assert.Equal(ribbon, each.BalancingId));
        var bubble = panel.Find<Game.Ui.Tooltips.SpeechBubble>()!;
        Assert.Equal(crate.WindowBounds.Center.X, bubble.WindowBounds.Center.X, 1f);
        Pass(Hour);
        island.Player.Until(() => !Promised().Any() && bonus.Find<ItemDisplay>() is null);

        IEnumerable<ItemParam> Promised() =>
            island.Get<IOrderBoardService>().TryGetOrdersByOrderBoardId(OrderboardSlotType.Market.Value, out var orders)
                ? orders.SelectMany(order => order.EventReward)
                : [];
    }

    [Fact]
    public void An_intro_whose_event_has_ended_behind_another_dialog_doesnt_come_back()
    {
        Plan("harvestFair");
        SkipConversation();
        var intro = island.Player.Wait<EventInfoDialogWithShowGuidance>();
        var other = new PiggyBankInfoDialog();
        island.Start(() => island.Get<IUiStackingService>().AskAsync(other));
        island.Player.Until(() => !intro.IsInSight);

        Pass(Hour + 5);
        other.CompleteWithDefault();

        island.Player.Until(() => intro.Ended.IsCompleted);
    }

    [Fact]
    public void The_egg_hunt_leads_to_its_quest_which_is_no_longer_new_afterwards()
    {
        var book = island.Get<IQuestService>().DefaultQuests;
        var quest = TestIsland.Design.Quests["specialDelivery"].Id.Value;
        Seen(Plan("eggHunt", startsIn: 60));
        Pass(61);
        island.Player.Until(() => State() == QuestStateType.InProgressNew, what: "the quest");

        island.ClickSettled<EggHuntHudButton>(_ => true);
        var hunt = island.Player.Wait<EggHuntDialog>();
        Press<EggHuntDialog>("eggs.quest");
        island.Player.Wait<QuestDetailsScrollerDialog>();
        island.Player.Until(() => hunt.IsDestroyed);

        Assert.Equal(QuestStateType.InProgress, State());

        QuestStateType? State() => book.TryGetQuestParam(quest, out var known) ? known.State : null;
    }

    [Fact]
    public void A_survey_is_offered_until_it_is_completed_in_the_game_or_by_its_link()
    {
        Seen(Plan("islandSurvey", lasts: 600));
        island.ClickSettled<EventHudButton>();
        var survey = island.Player.Wait<SurveyDialog>();
        for (var question = 1; question <= 3; question++)
        {
            island.Player.RunFor(1);
            Assert.False(survey.Ended.IsCompleted, "A double click has answered two questions.");
            var smile = survey.All<Button>().First(button => button.Name == "smile");
            island.Player.DoubleClickAt(smile.WindowBounds.Center);
        }
        island.Player.Wait<SingleButtonDialog>().CompleteWithDefault();
        island.Player.Until(() => island.Player.Find<EventHudButton>() is null);

        Pass(Hour);
        Seen(Plan("islandSurvey"));
        island.Player.Wait<EventHudButton>();
        var task = TestIsland.Design.Quests["anyOtherBusiness"].Task[0];
        island.Finish(island.Get<IQuestTaskConfigUtils>()
            .PlayTaskGuidanceAsync(0, task, TestIsland.Design.TryGetQuestTaskConfigData(task)!, done: 0));
        island.Player.Wait<SurveyDialog>().CompleteWithDefault();
        island.Events.SendEvent(new DeepLinkActivatedEvent(SurveyLink.Completion));
        island.Player.Until(() => island.Player.Find<EventHudButton>() is null);
    }

    [Fact]
    public void A_delivery_goes_on_behind_the_chest_that_it_reaches()
    {
        var run = Plan("harvestFair");
        Seen(run);
        island.Ask(new SetEventThresholdPointsCheatRequest { EventId = run.EventId, Points = 100 });
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("fairRibbon", 200) } });
        island.ClickSettled<EventHudButton>();
        var dialog = island.Player.Wait<ThresholdEventDialog>();

        Press<ThresholdEventDialog>("ladder.deliver");
        island.Player.Until(() => !dialog.IsInSight);
        island.Player.Until(() =>
        {
            if (island.Get<IUiStackingService>().Front is { } chest && chest != dialog) chest.CompleteWithDefault();
            return dialog.IsInSight && Fifth() is not null;
        });

        Assert.False(Fifth()!.IsThresholdCompleted);
        island.Player.Until(() => Fifth() is { IsThresholdCompleted: true });

        ThresholdEventCellViewData? Fifth() => dialog.All<ThresholdEventCellView>()
            .Select(cell => cell.Item).FirstOrDefault(shown => shown?.ThresholdNumber == 5);
    }

    [Theory]
    [InlineData("present", 0)]
    [InlineData("cut off for the end", 2 * Hour)]
    [InlineData("back in the next run", 5 * Hour)]
    public void Left_overs_turn_into_coins_once(string player, int secondsAway)
    {
        Seen(Plan("harvestFair"));
        Plan("harvestFair", startsIn: 4 * Hour, lasts: 3 * Hour);
        island.Ask(new AddItemsCheatRequest
        {
            Item = { TestIsland.Item("fairRibbon", 7), TestIsland.Item("pumpkinPie", 2) },
        });
        var coins = island.Amount("coins");

        if (player == "present") Pass(Hour);
        else if (player == "cut off for the end")
        {
            island.Server.Stop();
            island.Player.Until(() => !island.Get<INetworkService>().IsConnected.Current);
            island.Server.Advance(secondsAway);
            island.Server.Start();
            island.Connect();
        }
        else
        {
            island.Server.Advance(secondsAway);
            island.RestartGame();
        }
        while (island.Player.Wait<View>(IsOfEvent) is not EventResourceConversionDialog and var other)
        {
            Assert.IsType<ConversationDialog>(other); // The next run introduces itself afterwards.
            other.CompleteWithDefault();
            island.Player.Until(() => other.IsDestroyed);
        }
        Press<EventResourceConversionDialog>("ladder.collect");
        island.Player.Until(() => island.Get<IInboxService>().GetInboxMessageTitles(IsConversion).Count == 0);

        Assert.Equal((0, 0), (island.Amount("fairRibbon"), island.Amount("pumpkinPie")));
        Assert.Equal(coins + 7 * 5 + 2 * 100, island.Amount("coins"));

        static bool IsOfEvent(View view) =>
            view is ConversationDialog or EventInfoDialogBase or EventResourceConversionDialog;

        static bool IsConversion(InboxMessageTitleParam title) =>
            title.MessageType == InboxMessageType.EventResourceConversionMessage;
    }

    [Fact]
    public void Held_points_are_collected_threshold_by_threshold()
    {
        Seen(Plan("starlightNights"));
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("starToken", 50) } });
        var button = island.Player.Wait<EventHudButton>(shown => shown.Find<CountBadge>() is not null);

        island.ClickSettled<EventHudButton>(shown => shown == button);
        Press<ThresholdEventRewardDialog>("ladder.collect");
        Press<ThresholdEventRewardDialog>("ladder.collect");
        island.Player.RunFor(1);

        Assert.Equal((5, 4), (island.Amount("starToken"), island.Amount("beeswax")));
        Assert.Null(island.Player.Ui.FindControl("ladder.collect"));
        Assert.Null(button.Find<CountBadge>());
    }

    [Fact]
    public void A_festivals_workshop_offers_its_recipes_only_while_the_festival_lasts()
    {
        var (type, recipe) = (TestIsland.Design.Buildings["pumpkin-patch-1"], TestIsland.Design.Recipes["fairPumpkin"]);
        var home = BuildingGroundType.Home;
        Seen(Plan("harvestFair"));
        var place = island.Get<IBuildingGroundService>().GetNextFreeGridPosition(home, type.XExtend, type.YExtend);
        var built = island.Ask(new ConstructBuildingRequest
        {
            BalancingId = type.Id.Value, BuildingGroundId = home.Value, Grid = place.ToParam(),
        });
        Pass(type.ConstructionTime);
        island.Ask(new FinishBuildingRequest { BuildingId = built.Building.BuildingId });

        island.Get<IBuildingSelection>().Select(island.Building(type.Name));
        island.Player.Wait<ProductionItemContextMenu>();
        island.Get<IProductionService>().SetLastSelectedRecipeId(type.BuildingGroupId, recipe.Id);
        Pass(Hour);

        Assert.Null(island.Player.Find<ProductionItemContextMenu>());
        Assert.False(island.Get<IProductionService>().TryGetLastSelectedRecipeId(type.BuildingGroupId, out _));
        Assert.True(island.Building(type.Name).Exists);
    }

    [Fact]
    public void A_bonus_that_two_events_share_counts_once_and_lasts_until_both_are_over()
    {
        var bonus = TestIsland.Design.Buffs["marketDays"];
        Seen(Plan("marketDays", lasts: Hour));
        Seen(Plan("marketDays", lasts: 2 * Hour));
        Assert.Equal(1, Grants());

        island.Finish(island.Start(async () =>
        {
            await island.Get<IPlayerGameState>().RefreshAsync();
            return true;
        }));
        Pass(Hour + 5);
        Assert.Equal(1, Grants());
        Pass(Hour);
        Assert.Equal(0, Grants());

        int Grants() => island.Get<IBuffService>().Active.Current.Count(buff => buff == bonus);
    }

    [Fact]
    public void Mist_Isle_comes_out_of_the_fog_is_opened_by_a_tap_and_goes_with_all_that_stands_there()
    {
        var (ground, world) = (TestIsland.Design.BuildingGrounds["mistIsle"], island.Get<Engine.Entities.World>());
        var islands = island.Get<IMysteryIslandService>();
        Plan("mistIsleRises");
        var next = Plan("mistIsleRises", startsIn: 3 * Hour);
        SkipConversation();
        Press<EventInfoDialog>("dialogs.ok");
        island.Player.Until(() => InWorld<TutorialPointerView>() is not null);
        Assert.True(islands.IsIslandUnlockable(ground.Id));

        island.Player.RunFor(.5);
        island.Player.ClickAt(island.Player.Wait<IslandLabel>().WindowBounds.Center);
        island.Player.Until(() => islands.IsIslandUnlocked(ground.Id) && Standing() == ground.Opening.Buildings.Count);
        island.Player.RunFor(6);
        Assert.True(island.Player.Wait<EventByTypeTimerDisplay>().Find<TimerDisplayHolder>()!.IsShowingTimer);
        island.ClickSettled<ThresholdEventHudButton>();
        island.Player.Until(() => island.Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog));
        island.Get<IOrderBoardService>().TryGetOrdersByOrderBoardId(OrderboardSlotType.Customers.Value, out var orders);
        Assert.All(orders!.SelectMany(order => order.Requirements()), wanted =>
            Assert.Equal(ground.RelatedEventId, ((ResourceType)TestIsland.Design.Items[wanted.Item]).RelatedEvent));

        var views = island.Get<IUiStackingService>();
        var (menu, notice) = (new ConstructionTabsContent(), new SingleButtonDialog("survey.thanks"));
        island.Start(() => views.AskAsync(menu));
        island.Start(() => views.AskAsync(notice));
        Pass(Hour + 5);
        Assert.Equal((true, false), (menu.Ended.IsCompleted, notice.Ended.IsCompleted));
        island.Player.Until(() => Standing() == 0 && InWorld<FogBank>()?.LiftsAt == next.StartTime);
        Assert.Equal(0, island.Amount("mistPopulation"));

        int Standing() => world.With<Building>().Count(each => each.Get<Building>().Ground == ground.Id);
    }

    [Fact]
    public void Whoever_comes_back_after_a_while_is_shown_Mist_Isle_once_no_dialog_is_open()
    {
        var camera = island.Get<IGameCamera>();
        Plan("mistIsleRises");
        SkipConversation();
        Press<EventInfoDialog>("dialogs.ok");
        island.Player.RunFor(6);
        foreach (var (minutes, isShown) in ((int, bool)[])[(1, false), (10, true)])
        {
            camera.Place(new(40, 0, 40));
            island.Player.RunFor(1);
            var view = camera.Position;
            island.Events.SendEvent(new ApplicationDidExitForegroundEvent());
            Pass(60 * minutes);
            var notice = new SingleButtonDialog("survey.thanks");
            island.Start(() => island.Get<IUiStackingService>().AskAsync(notice));
            island.Player.RunFor(1);
            island.Events.SendEvent(new ApplicationDidEnterForegroundEvent());
            island.Player.RunFor(2);
            Assert.Equal(view, camera.Position);

            notice.CompleteWithDefault();
            island.Player.RunFor(4);
            Assert.Equal(isShown, view != camera.Position);
        }
    }

    [Fact]
    public void Show_me_for_customers_leads_past_the_offer_for_gems_to_what_they_want()
    {
        var task = TestIsland.Design.Quests["whileTheFogLifts"].Task[1];
        Seen(Plan("mistIsleRises"));
        island.Ask(new UnlockBuildingGroundRequest
        {
            BuildingGroundId = TestIsland.Design.BuildingGrounds["mistIsle"].Id.Value,
        });
        var hints = 0;
        island.Events.AddListener<HintStartedEvent>(_ => hints++);
        _ = island.Start(async () =>
        {
            await island.Get<IQuestTaskConfigUtils>()
                .PlayTaskGuidanceAsync(0, task, TestIsland.Design.TryGetQuestTaskConfigData(task)!, done: 0);
            return true;
        });
        island.Player.Until(() => InWorld<TutorialPointerView>() is not null);
        island.LookAndTap(island.Get<Engine.Entities.World>().With<OrderBoardBuildingTag>()
            .Single(stall => stall.Get<OrderBoardBuildingTag>().Board == OrderboardSlotType.Customers));
        var dialog = island.Player.Wait<CustomerOrderBoardDialog>();

        island.Player.Click(island.Player.Wait<UiFloatingArrowBehaviour>(arrow =>
            arrow.Target?.FindAbove<View>() == dialog).Target!);

        island.Player.Until(() => dialog.IsDestroyed && hints == 2);

        island.Start(async () =>
        {
            await island.Get<IGuidanceService>().ShowGuidanceAsync(ResourceHints.GetResource, hint => hint.Add(
                new QuestGuidanceInput { Target = TestIsland.Design.Resources["mistTea"].Item, TargetAmount = 1 }));
            return true;
        });
        island.Player.Until(() => island.Player.Find<FloatingText>() is { Text.Text: "First you need this: Glowcaps" });
    }

    [Fact]
    public void A_building_for_a_later_level_of_Mist_Isle_is_new_from_that_level_on()
    {
        var garden = TestIsland.Design.Buildings["crystal-garden-1"];
        var news = island.Get<IBuildingSeenStatusService>();
        Seen(Plan("mistIsleRises"));
        island.Ask(new UnlockBuildingGroundRequest { BuildingGroundId = garden.IslandTypeId!.Value.Value });
        Assert.False(news.ShouldBuildingBeMarkedAsUnseen(garden));

        var isAnnounced = false;
        island.Events.AddListener<BuildingSeenStatusUpdatedEvent>(_ =>
            isAnnounced |= news.ShouldBuildingBeMarkedAsUnseen(garden));
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("mistRenown", 50) } });
        island.Player.Until(() => isAnnounced);
    }

    [Fact]
    public void A_cart_with_skins_comes_and_goes_with_its_event_and_opens_their_tab()
    {
        var cart = island.Get<Engine.Entities.World>().Everything
            .With<OpenViewOnTap>().Single(entity => entity.Get<ViewAssetReference>().Value == SkinMerchant.Cart);
        Assert.True(cart.Get<DisabledByType>().Value.HasFlag(HideReasons.EventNotRunning));

        Seen(Plan("brushAndBarrow"));
        Pass(2);
        island.LookAndTap(cart);
        island.Player.Wait<DailyDealsTabContent>();

        Pass(Hour);
        Assert.True(cart.Get<DisabledByType>().Value.HasFlag(HideReasons.EventNotRunning));
    }

    EventParam Plan(string name, int startsIn = 0, int lasts = Hour) => island.Ask(new CreateEventCheatRequest
    {
        BalancingId = TestIsland.Design.Events[name].Id.Value, StartTime = Now + startsIn, Duration = lasts,
    }).Event;

    void Seen(EventParam run) => island.Finish(island.Start(async () =>
    {
        await Calendar.MarkEventAsSeenAsync(run.EventId);
        return true;
    }));

    void Pass(int seconds)
    {
        island.Player.Sleep(TimeSpan.FromSeconds(seconds));
        island.Player.RunFor(1.1);
    }

    T? InWorld<T>() where T : class => island.Player.Ui.Stage.Root.Find<T>();

    void SkipConversation() => Press<ConversationDialog>("conversation.skip");

    void Press<TView>(string text) where TView : View
    {
        var view = island.Player.Wait<TView>();
        island.ClickSettled<Button>(button => button == view.FindControl(text) && !button.IsBusy);
    }
}
