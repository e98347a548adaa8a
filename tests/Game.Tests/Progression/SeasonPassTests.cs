using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Inbox.Ui;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.SeasonPass;
using Kestrel.Tidewood.Game.Progression.SeasonPass.Ui;
using Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards;
using Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Tasks;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Daily;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Shop.Billing.Testing;
using Kestrel.Tidewood.Game.Tests.Inbox;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards.SeasonPassCellItemState;

namespace Kestrel.Tidewood.Game.Tests.Progression;

public sealed class SeasonPassTests : IDisposable
{
    const int Duration = CalendarEntry.CycleDays * TimeUnits.Day;

    readonly ReminderTests.Desktop desktop = new();
    readonly TestIsland island;

    /// <summary>Not by the calendar, whose other events would interrupt with their intros.</summary>
    public SeasonPassTests()
    {
        island = new(sample: 12, configure: options => options with { Notifications = desktop });
        var now = (int)island.Server.Time.GetUtcNow().ToUnixTimeSeconds();
        foreach (var (turn, name) in new[] { (0, "blossomSeason"), (1, "regattaSeason") })
            island.Ask(new CreateEventCheatRequest
            {
                BalancingId = TestIsland.Design.Events[name].Id.Value,
                StartTime = now + turn * Duration, Duration = Duration,
            });
        Player.RunFor(3);
    }

    ISeasonPassQuestsImpl SeasonPass => island.Get<IQuestService>().SeasonalQuests;
    VirtualPlayer Player => island.Player;

    public void Dispose() => island.Dispose();

    [Fact]
    public void Five_days_a_week_reach_the_top_and_the_next_season_starts_from_nothing()
    {
        var first = SeasonPass.Running!;
        for (var day = 0; day < CalendarEntry.CycleDays - 1; day++)
        {
            if (day % 7 < 5) DoTasks();
            PassDay();
        }

        Assert.True(SeasonPass.HasReachedLastThreshold());
        Assert.DoesNotContain(SeasonPass.GetAllSeasonQuests(), quest => quest.State <= QuestStateType.InProgress);
        Give("blossomPass", 1);
        OpenDialog();
        Collect();
        var gems = island.Amount("gems");
        PassDay();

        var vault = Player.Wait<SeasonPassVaultDialog>();
        Assert.Null(Player.Find<SeasonPassDialog>());
        Player.RunFor(1);
        Player.Click(vault.FindControl("season.collect")!);
        Player.Until(() => Letters(InboxMessageType.SeasonPassVaultMessage).Count == 0);
        Assert.Equal(gems + 120, island.Amount("gems"));
        Assert.Single(Letters(InboxMessageType.SeasonFestivalEndIsNearMessage));
        var unclaimed = Assert.Single(Letters(InboxMessageType.SeasonFestivalEndMessage));
        Assert.Contains(
            new ItemTransaction(TestIsland.Design.Buildings["blossom-swing-1"].Item, 1).ToItemParam(),
            island.Ask(new ReadInboxMessageRequest { MessageId = unclaimed.MessageId }).MessageBody.AttachmentItem);

        Assert.Equal(("blossomSeason", "regattaSeason"), (first.Type.Name, SeasonPass.Running!.Type.Name));
        Assert.Equal(new(0, -1, -1, HasPass: false), island.Get<SeasonRewards>().Standing);
        Assert.Equal(0, island.Amount("blossomPass"));
    }

    [Fact]
    public void A_toast_leads_to_the_points_of_its_task_and_only_tasks_in_sight_count_as_seen()
    {
        var quest = SeasonPass.GetActiveQuestByType(QuestType.WeeklySeasonQuest)[0];
        var points = island.Amount("seasonPoints");
        island.Ask(new ProgressQuestTasksCheatRequest { QuestId = quest.QuestId, QuestType = quest.Type });
        var toast = Player.Wait<FinishedSeasonFestivalTaskInGameNotificationDisplay>();
        Player.RunFor(.6);
        Player.ClickAt(toast.Find<AnimatedLevelProgressBar>()!.WindowBounds.Center);

        island.ClickSettled<SeasonPassQuestCellView>(cell => cell.Item?.QuestData?.QuestId == quest.QuestId);
        Player.Until(() => SeasonPass.HasQuestsOfTypeInState(quest.Type, QuestStateType.Finished));
        Assert.Equal(points + 100, island.Amount("seasonPoints"));
        Player.Until(() => !SeasonPass.HasQuestsOfTypeInState(quest.Type, QuestStateType.InProgressNew));
        Assert.True(SeasonPass.HasQuestsOfTypeInState(QuestType.DailySeasonQuest, QuestStateType.InProgressNew));
    }

    [Fact]
    public void A_click_on_a_new_task_counts_also_just_when_it_is_marked_as_seen()
    {
        OpenDialog();
        Player.Wait<SeasonPassDialog>().Find<Tabs>()!.Open = 1;
        var task = Player.Wait<SeasonPassQuestCellView>(cell => cell.Item?.QuestData is
        {
            QuestState: QuestStateType.InProgressNew, TitleSideButtonType: TitleSideButtonType.Guidance,
        });
        Player.PointAt(task.Find<SignButton>()!.WindowBounds.Center);
        Player.Until(() => task.Item.QuestData!.QuestState == QuestStateType.InProgress);
        Player.Press(Key.MouseLeft);
        Player.RunFor(.5);
        Assert.Null(Player.Find<SeasonPassDialog>());
    }

    [Fact]
    public void An_open_warning_of_the_end_stops_leading_to_a_season_that_is_over()
    {
        var run = SeasonPass.Running!.Run;
        var letter = island.Ask(new SendInboxMessageCheatRequest
        {
            MessageType = InboxMessageType.SeasonFestivalEndIsNearMessage,
            BodyProtoMessage = new InboxMessageSeasonFestivalEndIsNearBodyParam
            {
                EventId = run.EventId, BalancingId = run.BalancingId, EventEndTime = run.EndTime,
            }.ToByteString(),
        }).MessageId;
        Player.Until(() => island.Get<IInboxService>().FindTitle(letter) is not null);
        var inbox = new InboxDialog { FirstTitle = island.Get<IInboxService>().FindTitle(letter) };
        island.Start(() => island.Get<IUiStackingService>().AskAsync(inbox));
        Player.Until(() => inbox.FindControl("letters.seasonEndIsNear.go") is { IsAvailable: true });

        island.Get<IEventService>().SetUpdatedEventInformation(new(run) { EndTime = run.StartTime + 1 });
        Assert.False(inbox.FindControl("letters.seasonEndIsNear.go")!.IsAvailable);
    }

    [Fact]
    public void A_full_storage_stops_a_claim_and_a_level_of_the_vault_opens_its_chest()
    {
        Give("seasonPoints", 2450);
        Give("tulips", 5000);
        ClaimFreeUpTo(250);
        var dialog = OpenDialog();
        Player.Click(ReadyReward());
        Player.RunFor(3);
        Assert.Equal(250, SeasonPass.GetPointsOfLastCollectedFreeReward());

        ClaimFreeUpTo(2100);
        Player.RunFor(1);
        Player.Click(Player.Wait<SeasonPassSafeChest>().FindControl("season.collect")!);
        Player.Wait<RewardCelebrationStepDialog>();
        Assert.False(dialog.ClosesOnBackgroundTap);
        Player.Until(() =>
        {
            CloseAllBut(dialog);
            return dialog.ClosesOnBackgroundTap;
        });
        Assert.Equal((2250, 0), (SeasonPass.GetPointsOfLastCollectedFreeReward(), island.Amount("seasonChest")));
    }

    [Fact]
    public void The_pass_is_bought_in_the_store_and_opens_the_second_track_at_its_start()
    {
        Give("seasonPoints", 650);
        ClaimFreeUpTo(650);
        var dialog = OpenDialog();
        Player.Click(dialog.FindControl("season.getPass")!);
        island.ClickSettled<Button>(button =>
            button.FindAbove<BuySeasonPassDialog>() != null && button is not SignButton);
        Player.Click(Player.Wait<TestPurchaseDialog>().FindControl("testStore.buy")!);
        Player.Wait<AShopPayoutDialog>();
        Player.Until(() =>
        {
            CloseAllBut(dialog);
            return SeasonPass.HasBoughtCurrentSeasonPass() && dialog.IsInSight;
        });

        Player.Wait<SeasonPassCellView>(cell => cell.Item?.PremiumItemData[0].State == ReadyToCollect);
        Assert.Null(dialog.FindControl("season.getPass"));
    }

    [Fact]
    public void A_day_before_the_end_the_desktop_reminds_of_it()
    {
        const string Reminder = "The season ends soon.";
        Player.Sleep(TimeSpan.FromSeconds(Duration - TimeUnits.Day - 60));
        Player.RunFor(3);
        island.Connect();
        island.Events.SendEvent(new ApplicationDidExitForegroundEvent());
        Player.RunFor(5);
        Assert.DoesNotContain(desktop.Shown, notice => notice.Body == Reminder);

        Player.Until(() => desktop.Shown.Exists(notice => notice.Body == Reminder), limit: 120);
    }

    [Fact]
    public void A_vault_whose_letter_is_unreadable_is_paid_all_the_same()
    {
        var gems = island.Amount("gems");
        island.Ask(new SendInboxMessageCheatRequest
        {
            MessageType = InboxMessageType.SeasonPassVaultMessage,
            BodyProtoMessage = Google.Protobuf.ByteString.CopyFrom(0xff),
            AttachmentItem = { TestIsland.Item("gems", 7) },
        });

        Player.Until(() => !island.Errors.IsEmpty && Letters(InboxMessageType.SeasonPassVaultMessage).Count == 0);
        Assert.Equal(gems + 7, island.Amount("gems"));
        island.Errors.Clear();
    }

    [Fact]
    public void A_vault_that_is_collected_on_another_computer_meanwhile_is_not_shown()
    {
        OpenDialog();
        island.Ask(new SendInboxMessageCheatRequest
        {
            MessageType = InboxMessageType.SeasonPassVaultMessage, AttachmentItem = { TestIsland.Item("gems", 7) },
        });
        Player.Until(() => Letters(InboxMessageType.SeasonPassVaultMessage).Count == 1);
        island.Get<IInboxService>().SetInboxMessageTitles([]);
        CloseAllBut(null!);
        Player.RunFor(3);
        Assert.Null(Player.Find<SeasonPassVaultDialog>());
    }

    [Fact]
    public void A_prize_cannot_be_built_but_waits_in_the_storage_once_it_is_won()
    {
        var (design, prize) = (TestIsland.Design, TestIsland.Design.Buildings["regatta-pond-1"]);
        var home = prize.IslandTypeId!.Value;
        Assert.DoesNotContain(prize, ConstructionTabData.Of(design, home).SelectMany(tab => tab.Buildings));
        var refusal = Assert.Throws<NetworkException>(
            () => island.Ask(new ConstructBuildingRequest { BalancingId = prize.Id.Value }));
        Assert.Equal(StatusCode.BuildingNotConstructible, refusal.StatusCode);

        island.Ask(new AddItemsCheatRequest { Item = { new ItemTransaction(prize.Item, 1).ToItemParam() } });
        Assert.Single(BuildingStorageTabData.Of(design, home).SelectMany(island.Get<BuildingStorageEntries>().Of),
            entry => entry.BuildingScrollerItemType == BuildingScrollerItemType.Building);
    }

    void CloseAllBut(View kept)
    {
        foreach (var view in island.Get<IUiStackingService>().Views.Where(view => view != kept).ToList())
            view.CompleteWithDefault();
    }

    void Give(string item, long amount) =>
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item(item, amount) }, IgnoreLimits = true });

    IReadOnlyList<InboxMessageTitleParam> Letters(InboxMessageType type) =>
        island.Get<IInboxService>().GetInboxMessageTitles(title => title.MessageType == type);

    void PassDay()
    {
        Player.Sleep(TimeSpan.FromDays(1));
        Player.RunFor(3);
        island.Connect();
    }

    /// <summary>Leaves out the small ones that come without end.</summary>
    void DoTasks()
    {
        var unlimited = SeasonPass.Running!.Type.QuestSlot.Single(slot => slot.Type == QuestSlotKind.SeasonalUnlimited);
        foreach (var quest in SeasonPass.GetAllSeasonQuests().ToList())
        {
            if (quest.State > QuestStateType.InProgress
                || TestIsland.Design.SeasonFestivalQuests.Find(new(quest.QuestId))!.SlotId == unlimited.SlotId)
                continue;
            island.Ask(new ProgressQuestTasksCheatRequest { QuestId = quest.QuestId, QuestType = quest.Type });
            island.Ask(new FinishQuestRequest { QuestId = quest.QuestId, QuestType = quest.Type });
        }
    }

    void ClaimFreeUpTo(int points)
    {
        var (run, season) = SeasonPass.Running!;
        foreach (var step in season.Threshold.Select(step => step.RequiredPoints))
            if (step > SeasonPass.GetPointsOfLastCollectedFreeReward() && step <= points)
                island.Ask(new ClaimSeasonFestivalRewardsRequest
                {
                    EventId = run.EventId, Threshold = step, PassThreshold = -1,
                });
        island.Finish(SeasonPass.RequestSeasonFestivalInfoAsync());
    }

    SeasonPassDialog OpenDialog()
    {
        island.ClickSettled<SeasonPassHudButton>(_ => true);
        var dialog = Player.Wait<SeasonPassDialog>();
        Player.RunFor(1);
        return dialog;
    }

    SeasonPassItemDisplay ReadyReward() => Player
        .Wait<SeasonPassCellView>(cell => cell.Item?.FreeItemData?.State == ReadyToCollect)
        .All<SeasonPassItemDisplay>().Last();

    void Collect()
    {
        var before = SeasonPass.GetPointsOfLastCollectedFreeReward();
        Player.Click(ReadyReward());
        Player.Until(() => SeasonPass.GetPointsOfLastCollectedFreeReward() > before);
    }
}
