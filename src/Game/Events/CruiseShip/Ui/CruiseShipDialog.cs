using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Ui;

/// <summary>The guild's missions on the left, and on the right the one that is chosen.</summary>
sealed class CruiseShipDialog : View<bool>
{
    const int NoMission = -1;

    /// <summary>Seconds after which the missions are asked for again: no push tells what other members take.</summary>
    const double UpdateInterval = 5;

    readonly CruiseShipMissionDetails details = new() { Width = 540 };
    readonly TimerDisplayHolder timer = new();
    readonly Localizer points = new() { Style = TextStyles.Number, MinWidth = 60 };
    readonly CruiseShipMissionScrollerController scroller;
    List<CruiseShipMissionDetailsData> listed = [];
    DialogFrame frame = null!;
    int selectedMissionServerId = NoMission;
    bool isFailing, scrollToTop;

    public CruiseShipDialog() => scroller = new(OnTaskPressed, id => id == selectedMissionServerId);

    ICruiseShipService Cruise => Get<ICruiseShipService>();
    ICruiseShipTournamentService Series => Get<ICruiseShipTournamentService>();
    int Now => Get<ITimeService>().CurrentUtcTimestampInt;
    long PlayerId => Get<IPlayerService>().PlayerId.Current;

    protected override void OnCreated()
    {
        var dialogs = Get<IUiStackingService>();
        var pointsIcon = new IconView(Series.Tournament.PointsDefinition.Icon, 48);
        var header = new Row
        {
            Spacing = 15,
            Children =
            [
                timer,
                new Panel
                {
                    Style = Plates.Pill, Height = 57, Padding = new(12, 3, 21, 3), AlignY = Align.Center,
                    Children = [new Row { Spacing = 9, Children = [pointsIcon, points] }],
                },
                new UiNode { Grow = 1 },
                Link("list", "cruise.mine", () => dialogs.AskAsync(new CruiseShipPlayerMissionOverviewDialog())),
                Link("friends", "cruise.performance", () => dialogs.AskAsync(new GuildPerformanceOverviewDialog())),
                Link("trophy", "cruise.ranking", Series.OpenTournamentDialogAsync),
            ],
        };
        timer.AlignY = Align.Center;
        var tray = new Panel { Style = Plates.Tray, Width = 930, Children = [scroller] };
        var board = new Row { Spacing = 9, Children = [tray, new ScrollBar(scroller)] };
        frame = Add(new DialogFrame
        {
            Icon = "cruise-ship", Title = new Localizer("cruise.title"),
            Children = [header, new Row { Height = 690, Spacing = 15, Children = [board, details] }],
        });

        static Button Link(string icon, string text, Func<Task> openAsync) =>
            new() { Icon = icon, Label = new Localizer(text) { MaxLines = 1 }, ActionAsync = openAsync };
    }

    protected override void OnEnabled()
    {
        Listen<GuildCruiseShipMissionsUpdated>(_ => Setup(shouldPreselectTask: false));
        Listen<CruiseShipMissionFailedEvent>(_ => Setup(shouldPreselectTask: false));
        Listen<CruiseShipQuestUpdatedEvent>(_ =>
        {
            // A quest that is over while its mission is still picked: the news of the mission follows.
            if (Cruise.HasActiveMission() || !Cruise.GetOngoingMissions().Any(IsOwn)) Setup(shouldPreselectTask: false);
        });
        Listen<EventEndedEvent>(ended =>
        {
            if (ended.EventParam.BalancingId == Series.TournamentBalancingAsset.Id.Value) CompleteWithDefault();
        });
        Setup(shouldPreselectTask: true);
        InBackground(() => Stage.Loop.KeepAskingAsync<CruiseShipDialog>(
            UpdateInterval, Cruise.RequestCruiseShipMissionInfoAsync, UntilDisabled));
    }

    void Setup(bool shouldPreselectTask)
    {
        if (!Get<IEventService>().TryGetActiveEventByBalancingId(Series.TournamentBalancingAsset.Id, out var run)
            || !Get<IGuildService>().IsPlayerInGuild)
        {
            CompleteWithDefault();
            return;
        }
        timer.UpdateTimerDisplay(run.EndTime);
        points.Shows = Series.GetTournamentPointsBasedOnCurrentMissionData();

        var pickable = Describe(Cruise.GetPickableMissions());
        var ongoing = Describe(Cruise.GetOngoingMissions()
            .OrderByDescending(IsOwn).ThenBy(mission => mission.EndTime <= Now).ThenBy(mission => mission.StartTime));
        var own = ongoing.Find(each => IsOwn(each.Mission));
        listed = [.. pickable, .. ongoing];
        var isPreselected = shouldPreselectTask && own is not null
            && Get<IQuestService>().CruiseShipQuests.TryGetActiveCruiseShipQuest(out _);
        if (isPreselected) selectedMissionServerId = own!.Mission.Id;

        scroller.SetData(HeaderText(), pickable, ongoing, Get<IGuildService>().GetGuildInfoAsync());
        if (scrollToTop) scroller.Scroll = 0;
        scrollToTop = false;
        // Later, the list stays where the player has scrolled it.
        if (isPreselected) scroller.JumpToMissionServerId(selectedMissionServerId);
        SetTaskDetails();
        if (own is { State: CruiseShipMissionDetailsState.Failed } && own.Mission.EndTime <= Now && !isFailing)
            InBackground(() => FailAsync(own.Mission.Id));
    }

    /// <summary>A mission that this client can't show is left out.</summary>
    List<CruiseShipMissionDetailsData> Describe(IEnumerable<GuildCruiseShipMissionParam> missions)
    {
        var design = Get<IBalancingDataService>().Current;
        var (completed, limit, extra) = Cruise.GetCompletedMissionAmountAndMissionLimit();
        var standing = new CruiseShipStanding(
            PlayerId, Now, completed, limit, extra, Cruise.HasMissionInProgress(), Cruise.HasCompletedMission());
        return
        [
            .. from mission in missions
               let type = design.TypeOf(mission)
               let icon = type?.TryGetQuestIcon(design)
               where icon is not null
               let level = type!.Requirements.AreMet(Get<IPlayerFacts>()) ? -1 : type.Requirements?.MinPlayerLevel ?? 0
               select new CruiseShipMissionDetailsData(
                   mission, type!, icon!, level, standing.GetCruiseShipQuestDetailsState(mission, level),
                   Cruise.GetPoints(mission)),
        ];
    }

    LocalizerParams HeaderText()
    {
        var (completed, limit, extra) = Cruise.GetCompletedMissionAmountAndMissionLimit();
        var maximum = completed < limit ? limit : completed + (Cruise.HasActiveMission() ? 1 : 0);
        var count = completed < limit + extra ? CreateNumber(completed) : CreateText("cruise.daily.usedUp", completed);
        return CreateText("cruise.daily", count, maximum);
    }

    bool IsOwn(GuildCruiseShipMissionParam mission) => mission.AssignedMemberId == PlayerId;

    void OnTaskPressed(int taskServerId)
    {
        selectedMissionServerId = taskServerId;
        scroller.Refresh();
        SetTaskDetails();
    }

    void SetTaskDetails()
    {
        var isAnyOpen = listed.Exists(each => each.RequiredLevel <= 0);
        details.OpeningLevel = isAnyOpen || listed.Count == 0 ? 0 : listed.Min(each => each.RequiredLevel);
        details.Setup(listed.Find(each => each.Mission.Id == selectedMissionServerId));
    }

    /// <summary>The player sees what has happened before the mission goes.</summary>
    async Task FailAsync(int serverMissionId)
    {
        var cruise = Cruise;
        var requests = Get<IPlayerRequests>();
        isFailing = true;
        frame.Interactable = false;
        try
        {
            await Stage.Loop.Until(() => IsInSight, UntilDisabled);
            OnTaskPressed(serverMissionId);
            await details.PlayTaskFailedAnimationAsync();
            scrollToTop = true;
            await requests.TryAsync(cruise.FailMissionAsync(serverMissionId));
        }
        finally
        {
            isFailing = false;
            frame.Interactable = true;
        }
    }
}
