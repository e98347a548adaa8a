/*
 * Keeps a button of the main screen in step with the player's own mission. While enabled it
 * listens for changes of the quest and of the guild's missions, and each one runs Refresh, which
 * works out badges, colour and icon anew. No event marks the last hour before the end, so a timer
 * calls HandleExpiryBadge at that moment. A press opens the dialog or collects a completed
 * mission.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Ui;

/// <summary>Opens the missions, and shows whether the player's own is done, late or nearly so.</summary>
sealed class CruiseShipMissionHudButton : HudButton
{
    const int TimeUntilExpiryBadgeInSeconds = 3600;

    static readonly Edges Corner = new(0, -27, -18, 0);

    readonly IconView taskIcon = new(size: 73) { AlignY = Align.Start };
    readonly TickBadge completedBadge = new(48) { Margin = Corner };
    readonly AlertBadge failedBadge = new() { Margin = Corner };
    readonly IconView expiryBadge = new("alarm", 54) { AlignX = Align.End, AlignY = Align.Start, Margin = Corner };
    readonly DefaultTimer timerUntilExpiryBadge;

    public CruiseShipMissionHudButton() : base("", "cruise.hud")
    {
        foreach (var part in (UiNode[])[taskIcon, completedBadge, failedBadge, expiryBadge]) Add(part);
        timerUntilExpiryBadge = new(HandleExpiryBadge, 0, "CruiseTaskTimeUntilExpiryBadge");
        ActionAsync = OpenOrCollectAsync;
    }

    ICruiseShipService Cruise => Get<ICruiseShipService>();
    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    QuestParam? ActiveQuest =>
        Get<IQuestService>().CruiseShipQuests.TryGetActiveCruiseShipQuest(out var quest) ? quest : null;

    protected override void OnEnabled()
    {
        Listen<CruiseShipQuestUpdatedEvent>(_ => Refresh());
        Listen<CruiseShipMissionFailedEvent>(_ => Refresh());
        Listen<GuildCruiseShipMissionsUpdated>(_ => Refresh());
        // Catches up with whatever changed while the button was disabled and not listening.
        Refresh();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // Otherwise the timer could still fire on a disabled button. Refresh sets it again in
        // OnEnabled.
        Get<ITimerService>().CancelTimer(timerUntilExpiryBadge);
    }

    /// <summary>The dialog leaves with the ship. A completed mission outlasts it, and is collected here.</summary>
    Task OpenOrCollectAsync() => !Cruise.IsCruiseShipEventActive && Cruise.HasCompletedMission()
        ? Get<IPlayerRequests>().TryAsync(Get<IQuestService>().CruiseShipQuests.FinishQuestAsync(shouldRemove: false))
        : Cruise.OpenCruiseShipMissionDialogAsync();

    void Refresh()
    {
        HandleTaskState();
        HandleExpiryBadge();
        UpdateTaskIcon();
    }

    void HandleTaskState()
    {
        completedBadge.Active = Cruise.HasCompletedMission();
        failedBadge.Active = Cruise.HasFailedMission();
        // Completed wins over failed if both should hold.
        Colors = completedBadge.Active ? Palette.Green : failedBadge.Active ? Palette.Red : Palette.Blue;
    }

    void HandleExpiryBadge()
    {
        // Null without a mission in progress or an active quest. Comparisons with null are false,
        // so the badge then hides and no timer is set.
        var from = Cruise.HasMissionInProgress() ? ActiveQuest?.EndTime - TimeUntilExpiryBadgeInSeconds : null;
        expiryBadge.Active = from <= Now;
        // With an end at 10000 the hour begins at 6400. At 5000 the timer is set for 6400, where
        // this method runs again, shows the badge and passes null, as there is nothing more to
        // wait for.
        Get<ITimerService>().SetTimer(timerUntilExpiryBadge, from > Now ? from : null);
    }

    /// <summary>Without a mission it shows the ship.</summary>
    void UpdateTaskIcon()
    {
        // Past its end a quest keeps its icon until the guild's missions list the failure, and
        // then the ship returns. A finished quest shows the ship at once.
        var shown = ActiveQuest is { State: < QuestStateType.Finished } quest
            && (Now < quest.EndTime || !PlayerHasFailedMissionParamAtEndTime(quest.EndTime))
                ? Get<IBalancingDataService>().Current.TaskIconOf(quest)
                : null;
        taskIcon.Icon = shown ?? "cruise-ship";
    }

    /// <summary>
    /// The end time ties the failure to this very quest, so an earlier failed mission of the same
    /// player doesn't count.
    /// </summary>
    bool PlayerHasFailedMissionParamAtEndTime(int endTime) => Cruise.CurrentMissions.Any(mission =>
        mission.AssignedMemberId == Get<IPlayerService>().PlayerId.Current
        && mission.State == GuildMissionState.GuildMissionFail && mission.EndTime == endTime);
}
