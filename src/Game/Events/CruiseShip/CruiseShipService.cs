/*
 * Holds the guild's missions and carries out what the player does with them. Most answers of the
 * server replace the whole list through SetCruiseShipMissions, which sets the cooldown timer and
 * sends GuildCruiseShipMissionsUpdated, after which the views read the state again. The progress
 * of the player's own mission is not in the list but in the quest kept by ICruiseShipQuestsImpl,
 * and several questions here need both, so the two must change in step. A second timer marks the
 * end of the daily cycle. Times are timestamps in seconds.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Events.CruiseShip.Scenery;
using Kestrel.Tidewood.Game.Events.CruiseShip.Ui;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.GuildMissionState;

namespace Kestrel.Tidewood.Game.Events.CruiseShip;

sealed class CruiseShipService : GameService, ICruiseShipService
{
    const int SecondsInDay = TimeUnits.Day;

    /// <summary>Seconds to wait for the quest of a picked mission, which is pushed after the answer.</summary>
    const double QuestTimeout = 2;

    /// <summary>
    /// Replaced as a whole by many answers. Do not hold on to the list or a mission in it across an
    /// await, but look the mission up again by its id, as EndMission does.
    /// </summary>
    List<GuildCruiseShipMissionParam> missions = [];
    /// <summary>
    /// Start of the daily cycle as the server gave it, and zero until its first answer.
    /// </summary>
    int currentCycleStartTimestamp;
    /// <summary>
    /// True for as long as the opening method runs, from the request until the dialog has been
    /// answered. It blocks a second opening and tells OnNextCycle that somebody is waiting.
    /// </summary>
    bool isOpeningCruiseShipMissionDialog;

    public string CruiseShipReference => CruiseShipModels.Ship;
    public Id<WorldSlotType> CruiseShipWorldSlotId => WorldSlotType.CruiseShip;
    public EventType CruiseShipTournamentEventBalancingAsset => Series.TournamentBalancingAsset;
    public string CruiseShipTournamentNotRunningLocaKey => Series.TournamentNotActiveLocaKey;
    public int CruiseShipTournamentSubLeagueAmount => Series.CruiseShipSubLeagueAmount;
    public bool IsCruiseShipEventActive => Get<IEventService>().IsRunning(CruiseShipTournamentEventBalancingAsset.Id);
    public int NextCycleUpdateTimestamp { get; private set; }
    public IReadOnlyList<GuildCruiseShipMissionParam> CurrentMissions => missions;

    ICruiseShipTournamentService Series => Get<ICruiseShipTournamentService>();
    ICruiseShipQuestsImpl Quests => Get<IQuestService>().CruiseShipQuests;
    INetworkService Network => Get<INetworkService>();
    int Now => Get<ITimeService>().CurrentUtcTimestampInt;
    long PlayerId => Get<IPlayerService>().PlayerId.Current;
    QuestParam? ActiveQuest => Quests.TryGetActiveCruiseShipQuest(out var quest) ? quest : null;
    DefaultTimer MissionStartTimer => field ??= new(OnMissionsChanged, 0, "CruiseShipMissionStartTimer");
    DefaultTimer NextCycleTimer => field ??= new(OnNextCycle, 0, "CruiseShipNextCycleTimer");

    /// <summary>
    /// Other members' picked missions are passed over. The player's own stays active when its time
    /// has run out, until its state is changed.
    /// </summary>
    GuildCruiseShipMissionParam? ActiveMission =>
        missions.Find(mission => mission.AssignedMemberId == PlayerId && mission.State == GuildMissionPicked);

    public async Task OpenCruiseShipMissionDialogAsync()
    {
        if (isOpeningCruiseShipMissionDialog || !IsCruiseShipEventActive) return;
        isOpeningCruiseShipMissionDialog = true;
        // Clears the flag however the method ends, also when the request fails or throws. A flag
        // left standing would keep the dialog from opening again.
        using var _ = new DisposeAction(() => isOpeningCruiseShipMissionDialog = false);
        // The missions are loaded first, so the dialog opens with current ones, and does not open
        // at all if they could not be had.
        if (await Get<IPlayerRequests>().TryAsync(RequestCruiseShipMissionInfoAsync()))
            await Get<IUiStackingService>().AskAsync(new CruiseShipDialog());
    }

    public async Task RequestCruiseShipMissionInfoAsync()
    {
        var answer = await Network.SendNetworkMessageAsync(new GuildCruiseShipMissionInfoRequest(), isShared: true);
        // The open dialog asks every few seconds, and needs filling only after a change.
        if (answer.StartTimeOfCycle == currentCycleStartTimestamp && answer.Mission.SequenceEqual(missions)) return;
        // Both ends of the cycle are set before the missions are announced, because listeners use
        // them to count today's missions. A start of 100000 gives an end of 186400, and the timer
        // is set for 186401.
        currentCycleStartTimestamp = answer.StartTimeOfCycle;
        NextCycleUpdateTimestamp = answer.StartTimeOfCycle + SecondsInDay;
        // A second later, because the server's clock may be behind.
        Get<ITimerService>().SetTimer(NextCycleTimer, NextCycleUpdateTimestamp + 1);
        SetCruiseShipMissions(answer.Mission);
    }

    public async Task PickMissionAsync(int serverMissionId, bool buyMission)
    {
        // Just an extra mission costs gems. If the player cannot pay, nothing is sent.
        if (buyMission && !await CanPayGemsAsync(Design.Constants.CruiseTournamentExtraMissionCost)) return;
        try
        {
            var answer = await Network.SendNetworkMessageAsync(
                new GuildCruiseShipMissionPickRequest { ServerMissionId = serverMissionId, BuyMission = buyMission });
            // Without its quest the mission would be shown as failed for a moment.
            var timeout = Loop.Now + QuestTimeout;
            // The wait ends as soon as the quest is there. After two seconds without it the
            // missions are set anyway, so a late push cannot block the player.
            await Loop.Until(() => HasMissionInProgress() || Loop.Now > timeout);
            SetCruiseShipMissions(answer.Mission);
        }
        catch (NetworkException refusal) when (refusal.StatusCode == StatusCode.AlreadyClaimed)
        {
            // Somebody else was quicker. The notice stays open until the player has answered it
            // and the fresh list is in, since it is closed at the end of this block. Other
            // refusals pass on to the caller.
            await using var notice = Get<IUiStackingService>().Open(CruiseShipNotices.AlreadyTaken());
            await notice.Instance.Result;
            await RequestCruiseShipMissionInfoAsync();
        }
    }

    public async Task SkipMissionCooldownAsync(int serverMissionId)
    {
        if (!TryGetMission(serverMissionId, out var mission))
        {
            Log.Error<CruiseShipService>($"Mission with id {serverMissionId} is unknown, can't skip cooldown.");
            return;
        }
        // The price follows from the seconds still to wait: a mission that starts 3600 seconds
        // from now is priced for 3600.
        if (!await CanPayGemsAsync(Prices.Skip(Design, mission.StartTime - Now))) return;
        try
        {
            var request = new SkipCruiseShipMissionTimeRequest { MissionId = serverMissionId };
            SetCruiseShipMissions((await Network.SendNetworkMessageAsync(request)).Mission);
        }
        catch (NetworkException)
        {
            // After a refusal the list here may be out of date, so it is loaded again before the
            // caller gets the exception.
            await RequestCruiseShipMissionInfoAsync();
            throw;
        }
    }

    public async Task CompleteMissionAsync()
    {
        // Mission, quest and type are read before the request, because the answer may replace the
        // quest, and the points could then no longer be looked up. If one of them is missing,
        // nothing is sent.
        if (ActiveMission is not { } mission || ActiveQuest is not { } quest
            || Design.CruiseShipMissions.Find(new(quest.QuestId)) is not { } type) return;
        await Quests.FinishQuestAsync(shouldRemove: false);
        // A mission taken in an earlier cruise just leaves the list. One of the current cruise
        // stays as a success, so that it counts towards the daily limit, and brings its points.
        if (IsOfEarlierCruise(mission)) missions.RemoveAll(each => each.Id == mission.Id);
        else
        {
            EndMission(mission.Id, GuildMissionSuccess);
            CreditPoints(type.TournamentPoints);
        }
        Events.SendEvent(new GuildCruiseShipMissionsUpdated());
    }

    /// <summary>
    /// Gives up the player's own mission together with its quest. It brings no points, but still
    /// counts as ended today.
    /// </summary>
    public async Task RemoveMissionAsync()
    {
        if (ActiveMission is not { } mission)
        {
            Log.Error<CruiseShipService>("Player has no active mission to remove.");
            return;
        }
        await Quests.FinishQuestAsync(shouldRemove: true);
        EndMission(mission.Id, GuildMissionTrash);
        OnMissionsChanged();
    }

    public async Task FailMissionAsync(int serverMissionId)
    {
        if (!IsCruiseShipEventActive) return;
        var answer = await Network.SendNetworkMessageAsync(
            new GuildCruiseShipMissionFailRequest { ServerMissionId = serverMissionId });
        // The answer holds one mission, which takes its old place in the list. If the list has
        // been replaced meanwhile and lacks it, the list stays as it is.
        if (missions.FindIndex(mission => mission.Id == answer.Mission.Id) is >= 0 and var index)
            missions[index] = answer.Mission;
        Events.SendEvent(new GuildCruiseShipMissionsUpdated());
    }

    /// <summary>
    /// Discards a mission by its id and leaves the player's quest alone, unlike RemoveMissionAsync.
    /// A refusal is logged and answered with a fresh list, and does not reach the caller.
    /// </summary>
    public async Task TrashMissionAsync(int serverMissionId)
    {
        try
        {
            var request = new GuildCruiseShipMissionDiscardRequest { ServerMissionId = serverMissionId };
            SetCruiseShipMissions((await Network.SendNetworkMessageAsync(request)).Mission);
        }
        catch (NetworkException refusal)
        {
            Log.Error<CruiseShipService>(refusal.Message);
            await RequestCruiseShipMissionInfoAsync();
        }
    }

    public void SetCruiseShipMissions(IEnumerable<GuildCruiseShipMissionParam> missions)
    {
        // The list is copied, so later changes to the caller's list do not show here. The missions
        // in it are the same objects, though.
        this.missions = [.. missions];
        OnMissionsChanged();
    }

    /// <summary>
    /// A mission that is still cooling down is included if its state is free. Look at its StartTime
    /// to tell whether it can be picked yet.
    /// </summary>
    public IEnumerable<GuildCruiseShipMissionParam> GetPickableMissions() =>
        missions.Where(mission => mission.State == GuildMissionFree);

    /// <summary>
    /// Another member's mission drops out once its end time has passed. The player's own stays, so
    /// that its failure can still be seen.
    /// </summary>
    public IEnumerable<GuildCruiseShipMissionParam> GetOngoingMissions() => missions.Where(mission =>
        mission.State == GuildMissionPicked && (mission.AssignedMemberId == PlayerId || mission.EndTime >= Now));

    public bool TryGetMission(int serverMissionId, [NotNullWhen(true)] out GuildCruiseShipMissionParam? mission) =>
        (mission = missions.Find(each => each.Id == serverMissionId)) is not null;

    /// <summary>
    /// Without a quest the comparison with null is false, so there is no active mission.
    /// </summary>
    public bool HasActiveMission() => ActiveQuest?.State < QuestStateType.Finished;

    /// <summary>
    /// At the very second of the end time this is false and HasFailedMission can become true, so
    /// the two do not overlap.
    /// </summary>
    public bool HasMissionInProgress() => ActiveQuest is { } quest && quest.IsUnderWay() && Now < quest.EndTime;

    public bool HasCompletedMission() => ActiveQuest?.State == QuestStateType.Completed;

    /// <summary>
    /// Besides an overdue quest this needs a mission that is still picked. Once the mission has
    /// been marked as failed in the list, the answer is false, even while the quest is still held.
    /// </summary>
    public bool HasFailedMission() =>
        ActiveQuest is { } quest && quest.IsUnderWay() && Now >= quest.EndTime && ActiveMission is not null;

    /// <summary>
    /// Looks at the first task alone. Without a quest or a task, progress is (0, 0) and the result
    /// false.
    /// </summary>
    public bool TryGetMissionProgress(out (long Current, long Target) progress)
    {
        var task = ActiveQuest?.Task.FirstOrDefault();
        progress = task is null ? default : (task.CurrentValue, task.TargetValue);
        return task is not null;
    }

    /// <summary>
    /// Completed takes in successes, discards and failures of the player within this cycle. The
    /// limit depends on the league and is 0 if the league is not found.
    /// </summary>
    public (int Completed, int Limit, int Extra) GetCompletedMissionAmountAndMissionLimit() => (
        missions.Count(mission => mission.IsEndedBy(PlayerId) && WasMissionCompletedToday(mission)),
        Series.Tournament.FindLeague(Series.LeagueLevel)?.MissionLimit ?? 0,
        Design.Constants.CruiseTournamentExtraMission);

    /// <summary>
    /// Both ends count: in a cycle from 100000 to 186400, end times of 100000 and of 186400 are
    /// both today's.
    /// </summary>
    public bool WasMissionCompletedToday(GuildCruiseShipMissionParam mission) =>
        currentCycleStartTimestamp <= mission.EndTime && mission.EndTime <= NextCycleUpdateTimestamp;

    public int GetPoints(GuildCruiseShipMissionParam mission) =>
        IsOfEarlierCruise(mission) ? 0 : Design.TypeOf(mission)?.TournamentPoints ?? 0;

    public bool TryGetMissionIcon(int missionBalancingId, [NotNullWhen(true)] out string? icon) =>
        (icon = Design.CruiseShipMissions.Find(new(missionBalancingId))?.TryGetQuestIcon(Design)) is not null;

    public bool TryGetMissionDescription(int missionBalancingId, out LocalizerParams description)
    {
        // Gives callers an empty text to show when the mission, its task or the task's
        // configuration is not found.
        description = LocalizerParams.CreateUnlocalizedPlainText("");
        if (Design.CruiseShipMissions.Find(new(missionBalancingId))?.TryGetQuestTaskBalancing() is not { } task
            || Design.TryGetQuestTaskConfigData(task) is not { } config) return false;
        description = Get<IQuestTaskConfigUtils>().GetTaskDescription(config, task);
        return true;
    }

    /// <summary>
    /// Free and picked missions have no icon, and the result is then false.
    /// </summary>
    public bool TryGetCruiseShipMissionStateIcon(GuildMissionState state, [NotNullWhen(true)] out string? icon) =>
        (icon = state switch
        {
            GuildMissionSuccess => "yes",
            GuildMissionTrash => "bin",
            GuildMissionFail => "no",
            _ => null,
        }) is not null;

    /// <summary>
    /// Missions belong to the guild, so they go when it is lost. The empty list is announced like
    /// any other, and the cooldown timer is set anew.
    /// </summary>
    protected override void Initialize() => Events.AddListener<GuildLostEvent>(_ => SetCruiseShipMissions([]));

    /// <summary>Its points have counted there.</summary>
    bool IsOfEarlierCruise(GuildCruiseShipMissionParam mission) =>
        Get<IEventService>().TryGetActiveEventByBalancingId(CruiseShipTournamentEventBalancingAsset.Id, out var run)
        && mission.StartTime < run.StartTime;

    /// <summary>Another answer may have replaced the list while the server was asked.</summary>
    void EndMission(int serverMissionId, GuildMissionState outcome)
    {
        if (!TryGetMission(serverMissionId, out var mission)) return;
        mission.State = outcome;
        // The end time puts the mission into today's count at once, before the next answer of the
        // server.
        mission.EndTime = Now;
    }

    Task<bool> CanPayGemsAsync(long price) =>
        Get<IRequirementService>().CanPayAsync(new ItemTransaction(Design.Constants.HardCurrency, price));

    /// <summary>Whoever waits in the dialog for the next day's missions sees them come.</summary>
    void OnNextCycle()
    {
        // If nobody has the dialog open, nothing is asked, because opening it loads the missions
        // anyway.
        if (isOpeningCruiseShipMissionDialog && IsCruiseShipEventActive)
            Guard.InBackground(() => Get<IPlayerRequests>().TryAsync(RequestCruiseShipMissionInfoAsync()));
    }

    void OnMissionsChanged()
    {
        UpdateMissionStartTimer();
        Events.SendEvent(new GuildCruiseShipMissionsUpdated());
    }

    /// <summary>The views are told when the next mission has cooled down.</summary>
    void UpdateMissionStartTimer()
    {
        // Looks for the nearest start still ahead, and finds null if there is none. When the timer
        // fires, OnMissionsChanged comes back here: with starts in 60 and 300 seconds it is first
        // set for the one at 60, and then for the one at 300.
        var next = missions.Where(mission => mission.StartTime > Now).MinBy(mission => mission.StartTime);
        Get<ITimerService>().SetTimer(MissionStartTimer, IsCruiseShipEventActive ? next?.StartTime : null);
    }

    void CreditPoints(int points)
    {
        var events = Get<IEventService>();
        // Points belong to a running cruise. Without one there is no total to add them to.
        if (!events.TryGetActiveEventByBalancingId(CruiseShipTournamentEventBalancingAsset.Id, out var run)) return;
        // The flying points run in the background, so the total is updated without waiting for
        // them.
        Guard.InBackground(() => Get<IFlyingRewardPelletService>().DropNonInventoryPelletAsync(
            Series.Tournament.PointsDefinition.Icon, points, Get<IInputService>().PointerPosition));
        // Before the first points of this event there is no entry yet, so one is started for this
        // run: 0 + 40 then gives 40.
        if (!events.TryGetEventPointsByServerId(run.EventId, out var total)) total = new() { EventId = run.EventId };
        total.Points += points;
        events.SetUpdatedEventPointsInformation(total);
    }
}
