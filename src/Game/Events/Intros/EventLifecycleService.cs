using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Conversion;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Events.Intros.EventLifecycleServiceEventPhase;

namespace Kestrel.Tidewood.Game.Events.Intros;

/// <summary>The moments at which events may introduce themselves.</summary>
public enum EventLifecycleServiceEventPhase
{
    ServiceLoad = 0,
    EventStarted = 1,
    PlayerLevelUpProcessStatusChanged = 2,
    ActiveTutorialGuidanceChanged = 3,
}

public interface IEventLifecycleService
{
    /// <summary>Plays the intros that are due, one at a time. Ends at once if an earlier call is still at it.</summary>
    Task ShowIntrosIfNeededAsync(EventLifecycleServiceEventPhase phase);

    /// <summary>The conversation with which an event ends.</summary>
    bool TryGetConversationForEventId(Id<EventType> id, out Id<ConversationType> conversation);
}

sealed class EventLifecycleService : GameService, IEventLifecycleService
{
    const double TutorialWaitDelay = .1;

    readonly Queue<EventLifecycleServiceEventPhase> introQueue = [];
    bool isProcessingQueue;

    /// <summary>A second call changes nothing.</summary>
    public void StartListeningToEventServices()
    {
        Events.AddListener<EventStartedEvent>(OnEventStarted);
        Events.AddListener<PlayerLevelUpProcessStatusChangedEvent>(OnLevelUpStatusChanged);
        Events.AddListener<Tutorial.ActiveTutorialGuidanceChanged>(OnTutorialGuidanceChanged);
    }

    public async Task ShowIntrosIfNeededAsync(EventLifecycleServiceEventPhase phase)
    {
        introQueue.Enqueue(phase);
        if (isProcessingQueue) return;
        isProcessingQueue = true;
        try
        {
            while (introQueue.TryDequeue(out var next))
                foreach (var entry in Design.EventLifecycles.Where(entry => TakesPart(entry, next)))
                    await ShowIntroIfNeededAsync(entry);
        }
        finally
        {
            isProcessingQueue = false;
        }
    }

    public bool TryGetConversationForEventId(Id<EventType> id, out Id<ConversationType> conversation)
    {
        var found = Design.EventLifecycles.Where(entry => entry.Event == id)
            .Select(entry => entry.GetConversation(IsFinished))
            .FirstOrDefault(closing => closing is not null);
        conversation = found ?? default;
        return found is not null;

        bool IsFinished(Id<StoryQuestType> quest) =>
            Get<IQuestService>().IsQuestFinished(quest.Value, QuestType.DefaultQuest);
    }

    static bool TakesPart(EventLifecycleData entry, EventLifecycleServiceEventPhase phase) => phase switch
    {
        ServiceLoad => true,
        EventStarted => entry.ShowOnEventStarted,
        PlayerLevelUpProcessStatusChanged => entry.ShowOnPlayerLevelUpProcessStatusChanged,
        _ => entry.ShowOnActiveTutorialGuidanceChanged,
    };

    void OnEventStarted(EventStartedEvent started) => Guard.InBackground(() => ShowIntrosIfNeededAsync(EventStarted));

    void OnLevelUpStatusChanged(PlayerLevelUpProcessStatusChangedEvent status) => Guard.InBackground(async () =>
    {
        if (status.IsLevelUpInProgress) return;
        await Loop.Delay(TutorialWaitDelay);
        await ShowIntrosIfNeededAsync(PlayerLevelUpProcessStatusChanged);
    });

    void OnTutorialGuidanceChanged(Tutorial.ActiveTutorialGuidanceChanged change)
    {
        if (change.ActiveGuidanceId < 0)
            Guard.InBackground(() => ShowIntrosIfNeededAsync(
                EventLifecycleServiceEventPhase.ActiveTutorialGuidanceChanged));
    }

    async Task ShowIntroIfNeededAsync(EventLifecycleData entry)
    {
        if (!IsDue(entry)) return;
        try
        {
            // The last run ends first, by a letter that comes with the login. Read later, it would seem to end this one.
            await Loop.Until(() => Get<INetworkService>().IsConnected.Current);
            await Get<EventResourceConversionHandler>().ShowEventResourceConversionEndingSequenceAsync();
            await Get<PlayerActivity>().UntilFreeAsync();
            if (!IsDue(entry)) return;
            await Get<IGuidanceService>().ShowGuidanceAsync(
                EventIntros.Of(entry.Guidance), guidance => guidance.Add(new EventLifecycleGuidanceSetup(entry)));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception<EventLifecycleService>(failure); // The other events still get their turn.
        }
    }

    bool IsDue(EventLifecycleData entry) =>
        entry.HasIntroPopup
        && (!entry.CheckPlayerInGuild || Get<IGuildService>().IsPlayerInGuild)
        && !Get<ITutorialService>().IsNonWaitingTutorialGuidanceActive
        && Get<IEventService>().TryGetActiveEventByBalancingId(entry.Event, out var run) && !run.HasBeenSeen
        && (!entry.CheckRequirements || Design.Events[entry.Event].Requirements.AreMet(Get<IPlayerFacts>()));
}
