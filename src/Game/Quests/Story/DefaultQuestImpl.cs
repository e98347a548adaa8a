/*
 * Keeps the active story quests and takes them from new through completed to finished.
 * UpdateQuests applies each incoming quest to the dictionary, updates its giver and task visuals,
 * announces state changes and sets the timer for the next expiry. Player actions don't change the
 * dictionary themselves: they send a request and pass the returned quest on through Receive.
 * InteractWithQuestAsync ties this together by playing the conversation, starting or finishing the
 * quest, running the automatic follow-ups and opening the details.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Quests.Details;
using Kestrel.Tidewood.Game.Quests.Givers;
using Kestrel.Tidewood.Game.Quests.Scenery;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.QuestStateType;

namespace Kestrel.Tidewood.Game.Quests.Story;

sealed class DefaultQuestImpl : GameService, IDefaultQuestImpl
{
    /// <summary>
    /// Keyed by quest id, in order of arrival; replacing a quest keeps its place. Apply admits only
    /// quests that have design data, which TypeOf relies on, and Remove is the only way out, so
    /// that the giver and visuals go along with the entry.
    /// </summary>
    readonly OrderedDictionary<int, QuestParam> active = [];

    /// <summary>Those that went from new to completed in one step.</summary>
    readonly HashSet<int> completeWhenReceived = [];

    /// <summary>Those whose intro or outro is playing, or whose start or finish is on its way.</summary>
    readonly HashSet<int> busy = [];

    /// <summary>
    /// Created by the first RemoveExpired and then reused, so there is a single timer to move or
    /// cancel.
    /// </summary>
    DefaultTimer? expirationTimer;

    /// <summary>What the quest book had in its middle; -1 = nothing.</summary>
    public int SelectedQuestId { get; set; } = -1;

    DefaultQuestDataHandler Data => Get<DefaultQuestDataHandler>();
    AutomaticQuestInteractions Automatic => Get<AutomaticQuestInteractions>();
    INetworkService Network => Get<INetworkService>();
    IConversationService Conversations => Get<IConversationService>();
    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    public List<QuestCellViewData> GetQuestViewData() => Data.GetQuestCellViewData(active.Values);

    public List<QuestDetailsViewData> FillQuestDetailsViewData(int focusQuestId) =>
        TryGetQuestParam(focusQuestId, out var focus) ? Data.FillQuestDetailsViewData(active.Values, focus) : [];

    public QuestDetailsViewData? TryGetQuestDetailsViewData(QuestParam quest) => Data.TryGetQuestDetailsViewData(quest);

    public bool IsActiveQuest(int questId) => active.ContainsKey(questId);

    public bool IsAnyQuestBookQuestInState(QuestStateType state) =>
        active.Values.Any(quest => quest.State == state && TypeOf(quest.QuestId).ShowInQuestBook);

    public bool TryGetQuestParam(int questId, [NotNullWhen(true)] out QuestParam? quest) =>
        active.TryGetValue(questId, out quest);

    public List<QuestParam> GetAllQuests() => [.. active.Values];

    /// <summary>
    /// The out value doubles as the result: FirstOrDefault gives null if no active quest belongs to
    /// the event. Among several, the one that arrived first is taken.
    /// </summary>
    public bool IsEventRelatedQuestActive(
        Id<EventType> balancingEventId, [NotNullWhen(true)] out StoryQuestType? quest) =>
        (quest = active.Keys.Select(TypeOf).FirstOrDefault(type => type.EventId == balancingEventId)) is not null;

    public bool ShouldReceiveUpdateOfThisType(QuestType type) => type == QuestType.DefaultQuest;

    /// <summary>A quest that isn't listed stays: the server tells when one is finished or withdrawn.</summary>
    public void UpdateQuests(IReadOnlyList<QuestParam> questParams, QuestUpdateMethod updateMethod)
    {
        // The quests are applied before the sweep, so the timer is set from their new end times.
        // The event follows once for the whole batch, when dictionary and timer are settled.
        foreach (var quest in questParams) Apply(quest);
        RemoveExpired();
        Events.SendEvent(new QuestUpdatedEvent());
    }

    public async Task InteractWithQuestAsync(
        int questId, bool shouldOpenQuestDetails, params IReadOnlyList<Vector2> pelletDropScreenPositions)
    {
        // Add returns false if the id is already in the set, so a second tap during a conversation
        // or request does nothing. The quest is looked up first, so an unknown id is never marked
        // as busy.
        if (!TryGetQuestParam(questId, out var quest) || !busy.Add(questId)) return;
        try
        {
            if (quest.State == InProgressNew) await BeginAsync(questId);
            else if (quest.State == Completed) await EndAsync(questId, pelletDropScreenPositions);
        }
        finally
        {
            // Needed also when a conversation or request throws, or the quest would ignore every
            // later interaction.
            busy.Remove(questId);
        }
        // This tests the quest as it was looked up at the start. One that was completed has just
        // been through its finish and needs no page, while one that was new goes on to its
        // follow-ups and details.
        if (quest.State == Completed) return;
        await Automatic.RunNowAsync(questId);
        if (shouldOpenQuestDetails) await ShowDetailsAsync(questId);
    }

    public async Task<bool> TryCompleteTasksAsync(int questId)
    {
        if (!TryGetQuestParam(questId, out var quest)) return false;
        // Only tasks with an item cost something, and only the part still open: a target of 40
        // with 15 already given costs 25.
        var costs =
            from task in quest.Task
            let item = TypeOf(questId).TryGetQuestTask(task.TaskId)?.Item
            where item is not null
            select new ItemTransaction(item.Value, task.TargetValue - task.CurrentValue);
        List<ItemTransaction> missing = [];
        var check = Get<IRequirementService>().PlayerInventory.InventoryItemsAvailableRequirementCheck(costs.ToList());
        // The list is shared with the check and goes into the request below, so the check has to
        // end before the request is built. If it isn't met, nothing is sent and the quest stays as
        // it is.
        if (!await check.WithMissingItems(missing).IsMetAsync()) return false;

        var request = new CompleteQuestTaskRequest
        {
            QuestId = questId,
            TaskId = { quest.Task.Select(task => task.TaskId) },
            MissingItem = { missing.ToRepeatedItemParams() },
        };
        // The answer is passed on before the automatic follow-ups run, so that these start from
        // the quest's new state.
        Receive((await Network.SendNetworkMessageAsync(request, isShared: true)).Quest);
        await Automatic.RunNowAsync(questId);
        return true;
    }

    /// <summary>
    /// The action runs between handing in and finishing, while no finish request has been sent by
    /// this method yet. True means that the goods were handed in; if the quest isn't completed by
    /// then, FinishQuestAsync only logs a warning.
    /// </summary>
    public async Task<bool> TryCompleteTasksAndFinishQuestAsync(
        int questId, Vector2 pelletDropScreenPosition, Func<Task> postTaskCompletionActionAsync)
    {
        if (!await TryCompleteTasksAsync(questId)) return false;
        await postTaskCompletionActionAsync();
        await FinishQuestAsync(questId, pelletDropScreenPosition);
        return true;
    }

    public async Task FinishQuestAsync(int questId, params IReadOnlyList<Vector2> pelletDropScreenPositions)
    {
        if (!TryGetQuestParam(questId, out var quest)) return;
        // Tested here so that no request is sent for a quest that isn't ready, for instance when
        // called without going through InteractWithQuestAsync.
        if (quest.State != Completed)
        {
            Log.Warning<DefaultQuestImpl>(
                $"Tried finishing quest which is not {Completed}. Current state: {quest.State}");
            return;
        }
        var answer =
            await Network.SendNetworkMessageAsync(new FinishQuestRequest { QuestId = questId }, isShared: true);
        var gains = Get<IPlayerInventoryService>().TakeChangesBy(answer);
        // The flight of the pellets isn't awaited, so the quest is updated below without waiting
        // for the animation.
        Guard.InBackground(() => Get<IFlyingRewardPelletService>()
            .DropPelletsAsync(gains, pelletDropScreenPositions, PelletDataType.QuestCompleted));
        Get<IAudioService>().Play("success");
        Receive(answer.Quest);
    }

    /// <summary>What the find brings about is left to the queue, so that it follows the finder's remark.</summary>
    public async Task ProgressFindItemTaskAsync(int questId, int taskId, int bitPosition)
    {
        if (!IsActiveQuest(questId))
        {
            Log.Error<DefaultQuestImpl>($"Tried to progress inactive or unknown quest with id {questId}");
            return;
        }
        // The position is the index of a bit in the task's progress mask, not a count: position 2
        // stands for the value 4, and a mask that goes from 1 to 5 raises the shown amount from 1
        // to 2.
        var request = new FindQuestItemRequest { QuestId = questId, TaskId = taskId, Position = bitPosition };
        Receive((await Network.SendNetworkMessageAsync(request, isShared: true)).Quest);
    }

    StoryQuestType TypeOf(int questId) => Design.Quests[new Id<StoryQuestType>(questId)];

    void Receive(params IEnumerable<QuestParam> quests) =>
        Get<IQuestService>().UpdateQuestsByType(quests, QuestUpdateMethod.Additive);

    void Apply(QuestParam quest)
    {
        var id = quest.QuestId;
        var isAdded = !active.TryGetValue(id, out var before);
        // A quest not seen before counts as having been new, so one that arrives already completed
        // looks like a jump from new to completed. isAdded tells the two apart.
        var previous = before?.State ?? InProgressNew;
        var type = Data.TryGetQuestBalancingAsset(id);
        // Comes before the test for design data, so that a quest can be withdrawn even if its type
        // is unknown. Remove does nothing for a quest that wasn't active.
        if (quest.State is Finished or Removed || IsExpired(quest))
        {
            Remove(id);
            Announce(id, previous, quest.State, isAdded: false);
            return;
        }
        if (type is null) return;
        // Stored before the spawners, the event and the automatic interactions, so that whoever
        // looks the quest up from there finds the new state.
        active[id] = quest;
        // Only a quest that was already here as new is marked, not one that arrives completed. The
        // mark makes EndAsync play an extra conversation and lets ShowDetailsAsync open a page for
        // a completed quest.
        if (!isAdded && previous == InProgressNew && quest.State == Completed
            && !type.AutoCompleteQuestIfAllTasksAreFinished) completeWhenReceived.Add(id);
        Get<QuestGiverSpawner>().CreateOrUpdateQuestGiverEntity(quest, type);
        Get<QuestTaskVisualSpawner>().AddOrUpdateQuestTaskVisual(quest, type);
        Announce(id, previous, quest.State, isAdded);
        Automatic.Consider(quest, type, isAdded);
    }

    void Remove(int questId)
    {
        if (!active.Remove(questId)) return;
        Get<QuestGiverSpawner>().TryRemoveQuestGiverEntity(questId);
        Get<QuestTaskVisualSpawner>().RemoveQuestTaskVisual(new(questId, QuestType.DefaultQuest));
    }

    /// <summary>
    /// An added quest is announced even if its state equals the assumed previous one; otherwise the
    /// arrival of a new quest would go unnoticed.
    /// </summary>
    void Announce(int questId, QuestStateType previous, QuestStateType current, bool isAdded)
    {
        if (previous != current || isAdded)
            Events.SendEvent(new QuestStateChangedEvent(questId, previous, current, isAdded));
    }

    /// <summary>
    /// A completed quest doesn't run out, so its reward can still be collected after the end time.
    /// An end time of 0 means that there is none.
    /// </summary>
    static bool CanExpire(QuestParam quest) => quest.State != Completed && quest.EndTime != 0;

    /// <summary>
    /// The end itself counts as expired: with an end time of 1000 the quest is open at 999 and gone
    /// at 1000.
    /// </summary>
    bool IsExpired(QuestParam quest) => CanExpire(quest) && quest.EndTime <= Now;

    /// <summary>Tells whether there were any, and waits for the next.</summary>
    bool RemoveExpired()
    {
        // Copied to a list first, because Remove changes the dictionary that the query reads.
        var expired = active.Values.Where(IsExpired).ToList();
        foreach (var quest in expired)
        {
            Remove(quest.QuestId);
            Announce(quest.QuestId, quest.State, Removed, isAdded: false);
        }
        expirationTimer ??= new(OnExpiration, 0, "_questExpirationTimer");
        // The cast to a nullable makes Min give null instead of throwing when no quest can expire,
        // and 0 then cancels the timer. With end times of 900, 700 and 0 the timer is set to 700,
        // as CanExpire leaves out the 0.
        expirationTimer.EndTimestamp = active.Values.Where(CanExpire).Min(quest => (int?)quest.EndTime) ?? 0;
        if (expirationTimer.EndTimestamp == 0) Get<ITimerService>().CancelTimer(expirationTimer);
        else Get<ITimerService>().UpdateScheduledTimer(expirationTimer);
        return expired.Count > 0;
    }

    /// <summary>
    /// The event is sent only if something was removed. UpdateQuests sends its own in any case,
    /// which is why RemoveExpired just reports.
    /// </summary>
    void OnExpiration()
    {
        if (RemoveExpired()) Events.SendEvent(new QuestUpdatedEvent());
    }

    async Task BeginAsync(int questId)
    {
        await Conversations.ShowConversationAsync(TypeOf(questId).IntroConversation);
        await StartQuestAsync(questId);
    }

    async Task StartQuestAsync(int questId)
    {
        // Looked up again, because the quest may have expired or changed while the intro played.
        if (!TryGetQuestParam(questId, out var quest))
            Log.Warning<DefaultQuestImpl>($"Tried starting unknown quest with Id: {questId}");
        else if (quest.State != InProgressNew)
            Log.Warning<DefaultQuestImpl>(
                $"Tried starting quest which is not {InProgressNew}. Current state: {quest.State}");
        else
        {
            var request = new StartQuestRequest { QuestId = questId };
            Receive((await Network.SendNetworkMessageAsync(request, isShared: true)).Quest);
        }
    }

    async Task EndAsync(int questId, IReadOnlyList<Vector2> pelletDropScreenPositions)
    {
        var type = TypeOf(questId);
        // Remove tests and clears the mark at once, so this conversation plays a single time,
        // ahead of the outro.
        if (completeWhenReceived.Remove(questId))
            await Conversations.ShowConversationAsync(type.CompleteWhenReceivedConversation);
        await Conversations.ShowConversationAsync(type.OutroConversation, CloseDetails);
        await FinishQuestAsync(questId, pelletDropScreenPositions);
    }

    /// <summary>A completed quest has no page among the others: its card or its giver offers the reward.</summary>
    public async Task ShowDetailsAsync(int questId)
    {
        var pages = FillQuestDetailsViewData(questId);
        // The focus is missing if it is completed or not meant for the quest book. Then only an
        // unread page can stand in, shown alone; without one the method ends before it closes a
        // dialog that is already open.
        if (!pages.Exists(page => page.QuestId == questId))
        {
            if (UnreadPageOf(questId) is not { } unread) return;
            pages = [unread];
        }
        CloseDetails();
        await Get<IUiStackingService>().AskAsync(new QuestDetailsScrollerDialog(pages, questId));
    }

    /// <summary>Of a quest that was done before it was opened, and has no conversation to tell its story.</summary>
    QuestDetailsViewData? UnreadPageOf(int questId) =>
        completeWhenReceived.Contains(questId) && TypeOf(questId).IntroConversation is null
        && TryGetQuestParam(questId, out var quest)
            ? Data.TryGetQuestDetailsViewData(quest)
            : null;

    void CloseDetails()
    {
        // Copied first, as completing a dialog may take it out of the views during the loop.
        foreach (var details in Get<IUiStackingService>().Views.OfType<QuestDetailsScrollerDialog>().ToList())
            details.CompleteWithDefault();
    }
}
