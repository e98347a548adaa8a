/*
 * Holds the season's quests and keeps them in step with the server. Update merges what has
 * arrived, arms the two timers from the result, sends an event and lets the checker raise toasts.
 * When a quest expires, new quests are requested directly; when a slot unlocks, only a flag is set
 * and an event sent, and the request waits for RequestInfoIfNeededAsync. Answers to starting and
 * finishing a quest go to the quest service and aren't written into the list here.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass;

/// <summary>The season's quests as the server last told them, and the timers that ask for the next.</summary>
sealed class SeasonTasks : GameService
{
    readonly List<QuestParam> active = [];

    public IReadOnlyList<QuestParam> All => active;
    public bool NeedsNewQuestInfo { get; private set; }

    RunningSeason? Season => Get<ISeasonPassQuestsImpl>().Running;
    IQuestService Quests => Get<IQuestService>();
    /// <summary>
    /// Created on first use, because an initializer can't refer to an instance method. Arm then
    /// changes this same timer each time.
    /// </summary>
    DefaultTimer ResetTimer => field ??= new(OnQuestsExpired, 0, "_seasonFestivalQuestTimer");
    DefaultTimer UnlockTimer => field ??= new(OnSlotUnlocked, 0, "SeasonFestivalQuestSlotUnlockTimer");
    SeasonFestivalQuestNotificationChecker NotificationChecker => field ??= new(Stage.Tools);

    public void Update(IReadOnlyList<QuestParam> quests, QuestUpdateMethod method)
    {
        // A complete list also removes what it doesn't name. With 1, 2 and 3 known, a complete
        // list of 2 and 4 leaves 2 and 4, whereas an additive one leaves all four.
        if (method != QuestUpdateMethod.Additive)
            active.RemoveAll(known => quests.All(quest => quest.QuestId != known.QuestId));
        foreach (var quest in quests)
        {
            var index = active.FindIndex(known => known.QuestId == quest.QuestId);
            if (index < 0) active.Add(quest);
            else active[index] = quest;
        }

        ArmTimers();
        Events.SendEvent(new SeasonQuestsUpdatedEvent());
        // Has to follow the merge, as the checker compares the whole list with the one it copied
        // last time.
        NotificationChecker.UpdateQuestsToCheck(active, method);
    }

    /// <summary>
    /// Called again after the login, because slots unlock relative to the start of the run, and no
    /// run is known while the calendar is missing.
    /// </summary>
    public void ArmTimers()
    {
        var now = Get<ITimeService>().CurrentUtcTimestampInt;
        // Only ends still to come count, as one already past would be the earliest and hide the
        // next.
        Arm(ResetTimer, from quest in active
                        where quest.Type != QuestType.EventSeasonQuest && quest.EndTime > now
                        select (long)quest.EndTime);
        var season = Season;
        // Without a season the source is empty, so the filter and the selection never touch the
        // null.
        Arm(UnlockTimer, from slot in season?.Type.QuestSlot ?? []
                         where !slot.Skip && season!.UnlockTime(slot) >= now
                         select season!.UnlockTime(slot));
    }

    public async Task RequestInfoIfNeededAsync()
    {
        if (!NeedsNewQuestInfo) return;
        await Quests.RequestQuestInfoAsync();
        // Cleared only after the request has returned: if it throws, the flag stays and the next
        // call asks again.
        NeedsNewQuestInfo = false;
    }

    public async Task StartAsync(int questId)
    {
        try
        {
            var answer = await Get<INetworkService>()
                .SendNetworkMessageAsync(new StartSeasonFestivalQuestsRequest { QuestId = questId }, isShared: true);
            Quests.UpdateQuestsByType(answer.Quest, QuestUpdateMethod.Additive);
        }
        catch (Exception trouble) when (trouble is not OperationCanceledException)
        {
            trouble.LogFailure<SeasonTasks>(); // The next login brings the quests.
        }
    }

    /// <summary>
    /// Only a completed quest is finished. An unknown id is logged and then stopped by the same
    /// check, as null doesn't match the pattern. The animation plays to its end before the server
    /// is asked.
    /// </summary>
    public async Task FinishAsync(int questId, Func<Task> animate)
    {
        var quest = active.Find(quest => quest.QuestId == questId);
        if (quest is null) Error($"Could not find season quest with id {questId} to finish");
        if (quest is not { State: QuestStateType.Completed }) return;

        await animate();
        var request = new FinishQuestRequest { QuestId = questId, QuestType = quest.Type };
        if (await Get<IPlayerRequests>().AskAsync(request) is not { } answer) return;
        Quests.UpdateQuestsByType(answer.Quest, QuestUpdateMethod.Additive);
        // Finishing a quest can change what may be claimed, so the views of the rewards are told
        // as well.
        Events.SendEvent(new SeasonFestivalRewardsUpdatedEvent());
    }

    /// <summary>
    /// Each lookup that fails logs its own error and stops there, so guidance starts only with
    /// quest, design, task and configuration at hand.
    /// </summary>
    public void PlayGuidance(int questId)
    {
        if (active.Find(quest => quest.QuestId == questId) is not { } quest)
            Error($"Could not find season quest with id {questId} to play guidance");
        else if (Design.SeasonFestivalQuests.Find(new(questId)) is not { } type)
            Error($"Could not find balancing for season quest with id {questId}");
        else if (type.Task is not [var task, ..])
            Error($"Could not play guidance for quest {type.Name} (id {questId}) since it has no tasks");
        else if (Design.TryGetQuestTaskConfigData(task) is not { } config)
            Error("No QuestTaskConfigData for task id 1 found!");
        else
            Guard.InBackground(() => Get<IQuestTaskConfigUtils>()
                .PlayTaskGuidanceAsync(questId, task, config, quest.Task[0].CurrentValue));
    }

    static void Error(string text) => Log.Error<SeasonTasks>(text);

    /// <summary>
    /// Sets the timer to the earliest moment: 500 and 300 give 300. No moments give 0, which
    /// cancels it. A moment too large for an int is capped at the largest int instead of wrapping
    /// to a negative number, which would cancel the timer too.
    /// </summary>
    void Arm(DefaultTimer timer, IEnumerable<long> moments)
    {
        var timers = Get<ITimerService>();
        timer.EndTimestamp = int.CreateSaturating(moments.DefaultIfEmpty().Min());
        if (timer.EndTimestamp > 0) timers.UpdateScheduledTimer(timer);
        else timers.CancelTimer(timer);
    }

    void OnQuestsExpired()
    {
        // The last quests may expire along with their season, and then there is nothing to ask
        // for.
        if (Season is not null) Quests.RequestQuestInfoInBackground();
    }

    void OnSlotUnlocked()
    {
        // Set before the event, so that a listener which calls RequestInfoIfNeededAsync at once
        // does send the request.
        NeedsNewQuestInfo = true;
        Events.SendEvent(new SeasonFestivalQuestInfoNeededEvent());
    }
}
