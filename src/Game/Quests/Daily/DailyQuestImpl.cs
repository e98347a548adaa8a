/*
 * Keeps the player's daily quests and what hangs on them: a timer for the next reset, an entity in
 * the world and the events the dialog listens to. The list changes in UpdateQuests alone, which
 * then brings timer and entity into line and sends the event. Starting and finishing a quest ask
 * the server and hand the answer to the quest service instead of touching the list. When the timer
 * fires, the day is declared over and new quests are requested.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.QuestStateType;

namespace Kestrel.Tidewood.Game.Quests.Daily;

sealed class DailyQuestImpl : GameService, IDailyQuestImpl
{
    const string LowLevelIntro = "dailyQuestsForNewcomers", HighLevelIntro = "dailyQuestsForOldHands";
    /// <summary>
    /// The first level that gets the second intro: level 7 still sees the first, level 8 the other.
    /// </summary>
    const int HighLevelThreshold = 8;

    /// <summary>
    /// Holds one entry per quest id, which Merge ensures by replacing a known one.
    /// </summary>
    readonly List<QuestParam> active = [];
    /// <summary>
    /// Null when no reset is ahead, and again once the timer has fired.
    /// </summary>
    DefaultTimer? resetTimer;
    Entity? entity;

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    /// <summary>
    /// Hands out the live list, not a copy, so its content changes with the next update.
    /// </summary>
    public IReadOnlyList<QuestParam> GetActiveDailyQuests() => active;

    /// <summary>
    /// With no reset ahead the subtraction gives null, which becomes int.MaxValue. Callers have to
    /// check for it before they add to it.
    /// </summary>
    public int GetRemainingTimeUntilDailyQuestReset() => NextReset() - Now ?? int.MaxValue;

    public bool IsAnyDailyQuestInState(QuestStateType targetQuestState) =>
        active.Exists(quest => quest.State == targetQuestState);

    public bool IsMainQuestInState(QuestStateType targetQuestState) =>
        active.Exists(quest => quest.State == targetQuestState && IsMain(quest));

    /// <summary>
    /// Takes each completed side quest as one step for the main quest once it is collected. With 3
    /// of 5 done, 2 remain, so two completed side quests are enough. A main quest that is already
    /// completed, or has nothing remaining, gives false.
    /// </summary>
    public bool CanMainQuestBeCompletedAfterFinishingCompletedQuests() =>
        active.Find(IsMain) is { State: InProgressNew or InProgress, Task: [var task, ..] }
        && task.TargetValue - task.CurrentValue is > 0 and var remaining
        && active.Count(quest => quest.State == Completed && !IsMain(quest)) >= remaining;

    public bool ShouldReceiveUpdateOfThisType(QuestType type) => type == QuestType.DailyQuest;

    public void UpdateQuests(IReadOnlyList<QuestParam> questParams, QuestUpdateMethod updateMethod)
    {
        var isAdditive = updateMethod == QuestUpdateMethod.Additive;
        // A replacement is the full set, so known quests missing from it go, and an empty one
        // clears the list. An additive update leaves the others alone.
        if (!isAdditive) active.RemoveAll(known => questParams.All(quest => quest.QuestId != known.QuestId));
        foreach (var quest in questParams) Merge(quest, isAdditive);
        // Timer, entity and listeners all read the list, so they follow after the merge.
        RefreshResetTimer();
        UpdateDailyQuestEntity();
        Events.SendEvent(new DailyQuestsUpdatedEvent());
    }

    public async Task StartDailyQuestsAsync()
    {
        // Opening the dialog again sends nothing once no quest is new.
        if (!IsAnyDailyQuestInState(InProgressNew)) return;
        var answer =
            await Get<INetworkService>().SendNetworkMessageAsync(new StartDailyQuestsRequest(), isShared: true);
        Get<IQuestService>().UpdateSpecificQuestType(QuestType.DailyQuest, answer.Quest, QuestUpdateMethod.Replacement);
    }

    public async Task FinishDailyQuestAsync(int questId)
    {
        var quest = active.Find(quest => quest.QuestId == questId);
        if (quest is null) Log.Error<DailyQuestImpl>($"Could not find daily quest with id {questId} to finish");
        // Covers a missing quest as well as one that isn't completed, for which there is nothing
        // to collect.
        if (quest is not { State: Completed }) return;
        var request = new FinishQuestRequest { QuestId = questId, QuestType = QuestType.DailyQuest };
        // Without an answer nothing changes, and the quest can be collected later.
        if (await Get<IPlayerRequests>().AskAsync(request) is not { } answer) return;
        Get<IAudioService>().Play("success");
        Get<IQuestService>().UpdateQuestsByType(answer.Quest, QuestUpdateMethod.Additive);
        // Yesterday's quest has made room for today's.
        if (quest.EndTime <= Now) Get<IQuestService>().RequestQuestInfoInBackground();
    }

    /// <summary>
    /// Needs the player's quest for its progress and the design for the task and its configuration.
    /// Any gap is logged and ends in a completed task, so the caller can await it without handling
    /// an error.
    /// </summary>
    public Task PlayGuidanceForQuestAsync(int questId)
    {
        if (active.Find(quest => quest.QuestId == questId) is not { } quest)
            return Fail($"Could not find daily quest with id {questId} to play guidance");
        if (Design.DailyQuests.Find(new(questId)) is not { } type)
            return Fail($"Could not find balancing for daily quest with id {questId}");
        if (type.Task is not [var task, ..])
            return Fail($"Could not play guidance for quest {type.Name} (id {questId}) since it has no tasks");
        return Design.TryGetQuestTaskConfigData(task) is { } config
            ? Get<IQuestTaskConfigUtils>().PlayTaskGuidanceAsync(questId, task, config, quest.Task[0].CurrentValue)
            : Fail("No QuestTaskConfigData for task id 1");

        static Task Fail(string why)
        {
            Log.Error<DailyQuestImpl>(why);
            return Task.CompletedTask;
        }
    }

    /// <summary>
    /// With the default of 0 the dialog opens without jumping to a quest.
    /// </summary>
    public Task OpenDailyQuestDialogAsync(int questId = 0) =>
        Get<IUiStackingService>().AskAsync(new DailyQuestDialog { JumpToQuestId = questId });

    public async Task ShowDailyQuestIntroConversationIfNeededAsync()
    {
        var values = Get<IRemoteKeyValueStorageService>();
        if (values.Get(RemoteKeys.HasSeenDailyQuestIntroConversationKey)) return;
        var intro = Get<IPlayerService>().PlayerLevel.Current < HighLevelThreshold ? LowLevelIntro : HighLevelIntro;
        // Remembered only if the conversation service returns true; otherwise the intro is tried
        // again next time.
        if (await Get<IConversationService>().ShowConversationAsync(intro))
            values.Set(RemoteKeys.HasSeenDailyQuestIntroConversationKey, true);
    }

    /// <summary>
    /// The entity depends on the unlock as well as on the list, and an unlock can come without a
    /// quest update.
    /// </summary>
    protected override void Initialize() => Events.AddListener<FeatureUnlockChangedEvent>(unlocked =>
    {
        if (unlocked.FeatureId == FeatureUnlockType.DailyQuests) UpdateDailyQuestEntity();
    });

    /// <summary>
    /// A quest the design doesn't know counts as not main.
    /// </summary>
    bool IsMain(QuestParam quest) => Design.DailyQuests.Find(new(quest.QuestId)) is { IsMainQuest: true };

    void Merge(QuestParam quest, bool isNews)
    {
        var index = active.FindIndex(known => known.QuestId == quest.QuestId);
        if (index < 0)
        {
            active.Add(quest);
            return;
        }
        // Compares with the old entry, so it has to run before that is overwritten. The player is
        // told when a known side quest becomes completed through an additive update; a full
        // replacement or a quest seen for the first time stays silent.
        if (isNews && active[index].State != Completed && quest.State == Completed
            && Design.DailyQuests.Find(new(quest.QuestId)) is { IsMainQuest: false, Task.Count: > 0 } type)
            Get<IInGameNotificationService>().ShowFinishedDailyQuestNotification(type);
        active[index] = quest;
    }

    /// <summary>
    /// Finds the soonest end that is still ahead. A comparison with null is false, so the first
    /// future end is taken and later ones must be sooner: at time 100, ends of 90, 300 and 200 give
    /// 200. Null if all are past or the list is empty.
    /// </summary>
    int? NextReset()
    {
        int? next = null;
        foreach (var quest in active)
            if (quest.EndTime > Now && !(next <= quest.EndTime)) next = quest.EndTime;
        return next;
    }

    /// <summary>A timer that is due is left to fire: the next day's quests may have been pushed just before.</summary>
    void RefreshResetTimer()
    {
        // Without a timer the comparison with null is false, and a new one is set up below.
        if (resetTimer?.EndTimestamp <= Now) return;
        var timers = Get<ITimerService>();
        // The old timer is cancelled before it is replaced, so two resets are never pending at
        // once.
        if (resetTimer is not null) timers.CancelTimer(resetTimer);
        resetTimer = NextReset() is { } end ? new(OnReset, end, "_dailyQuestResetTimer") : null;
        if (resetTimer is not null) timers.ScheduleTimer(resetTimer);
        // Our clock is ahead of the server's.
        else if (active.Exists(quest => quest.State != Completed)) Get<IQuestService>().RequestQuestInfoInBackground();
    }

    void OnReset()
    {
        // Cleared first: a due timer left in the field would make RefreshResetTimer return early
        // at each later update, and no new reset would be scheduled.
        resetTimer = null;
        Events.SendEvent(new DailyQuestsExpiredEvent());
        Get<IQuestService>().RequestQuestInfoInBackground();
    }

    void UpdateDailyQuestEntity()
    {
        var shouldExist = active.Count > 0
            && Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.DailyQuests);
        // Leaves if the entity is already there or absent as it should be. Past this line there is
        // either one to destroy or one to create, so repeated updates don't add a second.
        if (shouldExist == entity is not null) return;
        entity?.Destroy();
        entity = !shouldExist ? null : Get<Engine.Entities.World>().Create().Set<DailyQuestEntityTag>()
            .Set<WorldPosition>().Set<WorldRotation>().Set<WorldScale>().Set<DisabledByType>()
            .Set<PlayerOwnedTag>().Set<IgnoreSelectionByTapTag>()
            .Set(new UsedWorldSlotId(WorldSlotType.DailyQuests.Value))
            .Set(new ViewAssetReference(DailyQuestView.WithCarrier));
    }
}
