using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.CruiseShip;
using Kestrel.Tidewood.Game.Events.CruiseShip.Scenery;
using Kestrel.Tidewood.Game.Events.CruiseShip.Ui;
using Kestrel.Tidewood.Game.Events.Intros;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Tests.Guilds;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Events.CruiseShip.Ui.CruiseShipMissionDetailsState;
using static Kestrel.Tidewood.Protocol.GuildMissionState;

namespace Kestrel.Tidewood.Game.Tests.Events;

public sealed class CruiseShipTests
{
    [Fact]
    public void What_a_mission_means_to_the_player()
    {
        const int Me = 1, Other = 2, Now = 1000, Met = -1;
        var idle = new CruiseShipStanding(Me, Now, Completed: 2, Limit: 3, Extra: 1, false, false);
        var (busy, done) = (idle with { IsInProgress = true }, idle with { IsQuestCompleted = true });
        GuildCruiseShipMissionParam free = new() { StartTime = Now }, cooling = new() { StartTime = Now + 1 };
        (CruiseShipStanding Standing, GuildCruiseShipMissionParam Mission, int Level, CruiseShipMissionDetailsState)[]
            cases =
            [
                (idle, free, Met, ReadyToStart),
                (idle with { Completed = 3 }, free, Met, ReadyToBuy),
                (idle with { Completed = 4 }, free, Met, ReadyToStartUnavailable),
                (busy, free, Met, ReadyToStartUnavailable),
                (done, free, Met, ReadyToStartUnavailable),
                (idle with { Completed = 3 }, free, 20, RequirementsNotMet),
                (idle, cooling, 20, OnCooldown),
                (done, Held(Other, Now + 1), Met, OtherPlayerInProgress),
                (busy, Held(Me, Now + 1), Met, InProgress),
                (done, Held(Me, Now + 1), Met, ReadyToCollect),
                (done, Held(Me, Now - 1), Met, ReadyToCollect),
                (idle, Held(Me, Now - 1), Met, Failed),
                (idle, new() { State = GuildMissionSuccess }, Met, None),
            ];

        Assert.Equal(cases.Select(each => each.Item4),
            cases.Select(each => each.Standing.GetCruiseShipQuestDetailsState(each.Mission, each.Level)));

        static GuildCruiseShipMissionParam Held(long member, int deadline) =>
            new() { State = GuildMissionPicked, AssignedMemberId = member, EndTime = deadline };
    }

    [Fact]
    public void A_mission_is_picked_at_the_ship_and_collected_through_its_toast()
    {
        using var island = OnCruise();
        var player = island.Player;
        island.LookAndTap(Ship(island));
        var mission = Start(island);
        player.Press(Key.Escape);

        island.Ask(new ProgressQuestTasksCheatRequest
        {
            QuestType = QuestType.CruiseShipQuest, QuestId = mission.Type.Id.Value,
        });
        var toast = player.Wait<CruiseShipQuestFailedOrCompletedNotificationDisplay>();
        player.RunFor(1);
        player.ClickAt(toast.Find<AnimatedLevelProgressBar>()!.WindowBounds.Center);
        Press(island, "cruise.collect");

        var series = island.Get<ICruiseShipTournamentService>();
        player.Until(() => series.GetTournamentPointsBasedOnCurrentMissionData() == mission.Type.TournamentPoints);
        Press(island, "cruise.performance");
        var row = player.Wait<GuildPerformanceOverviewCellView>().Item;
        Assert.Equal((1, mission.Type.TournamentPoints), (row.CompletedTasks, row.EarnedTournamentPoints));
    }

    [Fact]
    public void A_mission_is_under_way_although_the_connection_broke_when_it_was_picked()
    {
        using var island = OnCruise();
        island.LookAndTap(Ship(island));
        var mission = Choose(island);
        island.Player.RunFor(.5);

        island.LoseAnswer(() => island.Player.Click(island.Player.Ui.FindControl("cruise.start")!));

        var own = island.Player.Wait<CruiseShipMissionCellView>(each => each.Item.Details!.State == InProgress);
        Assert.Equal(mission.Mission.Id, own.Item.Details!.Mission.Id);
    }

    [Fact]
    public void A_mission_whose_time_ran_out_is_reported_by_the_dialog_which_stays_usable()
    {
        using var island = OnCruise();
        var (player, cruise) = (island.Player, island.Get<ICruiseShipService>());
        island.LookAndTap(Ship(island));
        var mission = Start(island);
        player.Press(Key.Escape);

        island.Ask(new ShiftCruiseShipMissionCheatRequest { SecondsShift = mission.Type.CompletionTime - 3 });
        player.Wait<CruiseShipQuestFailedOrCompletedNotificationDisplay>();
        Assert.True(cruise.HasFailedMission());

        PressHudButton(island, player.Wait<CruiseShipMissionHudButton>(hud => hud.Find<AlertBadge>() is not null));
        player.Until(() => !cruise.HasActiveMission());
        Start(island);
    }

    [Fact]
    public void A_mission_fails_before_the_players_eyes_and_not_behind_another_dialog()
    {
        using var island = OnCruise();
        var (player, cruise) = (island.Player, island.Get<ICruiseShipService>());
        island.LookAndTap(Ship(island));
        var mission = Start(island);
        Press(island, "cruise.mine");
        player.Wait<CruiseShipPlayerMissionOverviewDialog>();

        island.Ask(new ShiftCruiseShipMissionCheatRequest { SecondsShift = mission.Type.CompletionTime - 3 });
        player.RunFor(20);
        Assert.True(cruise.HasFailedMission());

        player.Press(Key.Escape);
        player.Until(() => !cruise.HasActiveMission());
    }

    [Fact]
    public void A_mission_is_over_although_the_list_was_replaced_while_it_was_given_up()
    {
        using var island = OnCruise();
        var cruise = island.Get<ICruiseShipService>();
        island.LookAndTap(Ship(island));
        Start(island);
        island.Run(cruise.RemoveMissionAsync);
        Start(island);

        var cooling = cruise.GetPickableMissions().Last().Id;
        island.Run(() => Task.WhenAll(cruise.SkipMissionCooldownAsync(cooling), cruise.RemoveMissionAsync()));

        Assert.Empty(cruise.GetOngoingMissions());
    }

    [Fact]
    public void The_next_days_missions_come_while_the_player_waits_in_the_dialog()
    {
        using var island = OnCruise();
        var cruise = island.Get<ICruiseShipService>();
        island.LookAndTap(Ship(island));
        Start(island);
        island.Run(cruise.RemoveMissionAsync);
        Assert.Equal(1, cruise.GetCompletedMissionAmountAndMissionLimit().Completed);

        island.Player.Sleep(TimeSpan.FromDays(1));

        island.Player.Until(() => cruise.GetCompletedMissionAmountAndMissionLimit().Completed == 0);
    }

    [Fact]
    public void A_press_on_a_mission_counts_also_just_after_news_of_others()
    {
        using var island = OnCruise();
        island.LookAndTap(Ship(island));
        var first = Choose(island);
        var other = island.Player.Wait<CruiseShipMissionCellView>(cell =>
            cell.Item.Details is { State: ReadyToStart } shown && shown.Mission.Id != first.Mission.Id);
        island.Player.PointAt(other.WindowBounds.Center);
        island.Player.RunFor(1);
        island.Events.SendEvent(new GuildCruiseShipMissionsUpdated());
        island.Player.RunFor(.1);
        island.Player.Press(Key.MouseLeft);
        Assert.True(other.Find<Panel>()!.Style.Outline > 0);
    }

    [Fact]
    public void The_ship_leaves_with_the_cruise_and_its_dialog_closes()
    {
        using var island = OnCruise();
        island.LookAndTap(Ship(island));
        island.Player.Wait<CruiseShipDialog>();

        var run = island.Get<IEventService>().GetAllEvents()[0];
        island.Ask(new UpdateEventCheatRequest { EventId = run.EventId, Duration = 0 });

        island.Player.Until(() => island.Player.Find<CruiseShipDialog>() is null);
        Assert.True(Ship(island).Has<IgnoreInteractionTag>());
        Assert.Null(island.Player.Find<CruiseShipMissionHudButton>());
    }

    [Fact]
    public void A_completed_mission_is_collected_at_its_button_after_the_ship_has_left()
    {
        using var island = OnCruise();
        var (player, cruise) = (island.Player, island.Get<ICruiseShipService>());
        island.LookAndTap(Ship(island));
        var mission = Start(island);
        var reward = mission.Type.Reward[0];
        island.Ask(new ProgressQuestTasksCheatRequest
        {
            QuestType = QuestType.CruiseShipQuest, QuestId = mission.Type.Id.Value,
        });
        var run = island.Get<IEventService>().GetAllEvents()[0];
        island.Ask(new UpdateEventCheatRequest { EventId = run.EventId, Duration = 0 });
        player.Until(() => !cruise.IsCruiseShipEventActive && player.Find<CruiseShipDialog>() is null);
        var inventory = island.Get<IPlayerInventoryService>();
        var before = inventory.GetAmount(reward.Item);

        PressHudButton(island, player.Wait<CruiseShipMissionHudButton>(hud => hud.Find<TickBadge>() is not null));

        player.Until(() => player.Find<CruiseShipMissionHudButton>() is null);
        Assert.False(cruise.HasActiveMission());
        Assert.Equal(before + reward.Amount, inventory.GetAmount(reward.Item));
    }

    /// <summary>The player leads a guild, has closed the cruise's intro, and has seen the ship come in.</summary>
    static TestIsland OnCruise()
    {
        var island = new TestIsland(sample: 22);
        island.FoundGuild();
        island.Ask(new CreateEventCheatRequest { BalancingId = TournamentType.CruiseShip.Value, Duration = 200_000 });
        island.Player.Wait<EventInfoDialogBase>();
        island.Player.RunFor(1);
        island.Player.Press(Key.Escape);
        island.Player.RunFor(12);
        return island;
    }

    static Entity Ship(TestIsland island) => island.Get<Engine.Entities.World>().With<CruiseShipTag>().First();

    static CruiseShipMissionDetailsData Start(TestIsland island)
    {
        var mission = Choose(island);
        Press(island, "cruise.start");
        island.Player.Wait<CruiseShipMissionCellView>(each => each.Item.Details!.State == InProgress);
        return mission;
    }

    static CruiseShipMissionDetailsData Choose(TestIsland island)
    {
        var player = island.Player;
        player.Wait<CruiseShipMissionCellView>(IsReady);
        player.RunFor(.5); // An answer may still change the list.
        var cell = player.Wait<CruiseShipMissionCellView>(IsReady);
        var mission = cell.Item.Details!;
        player.Click(cell);
        return mission;

        static bool IsReady(CruiseShipMissionCellView cell) => cell.Item.Details!.State == ReadyToStart;
    }

    static void PressHudButton(TestIsland island, CruiseShipMissionHudButton button)
    {
        if (button.FindAbove<HudRail>()!.All<Button>().SingleOrDefault(each => each.Name == "fold") is { } fold)
            island.Player.Click(fold);
        island.Player.Click(button);
    }

    static void Press(TestIsland island, string text)
    {
        island.Player.Until(() => island.Player.Ui.FindControl(text) is not null, what: text);
        island.Player.RunFor(.5);
        island.Player.Click(island.Player.Ui.FindControl(text)!);
    }
}
