/*
 * Turns game events into requests for spawn system definitions. Timers, finished quests,
 * level-ups, unlocks and started events each select types, which RequestInBackground filters by
 * their requirements and gathers in wanted. RequestWantedAsync then empties that set one request
 * at a time and passes the answers to the definition service, which stores them and updates zones
 * and entities. An ended event asks for nothing and makes the service forget its definitions.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile.PlayerTimers;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.SpawnPoints;

/// <summary>Asks for fresh definitions whenever something has happened that may have changed them.</summary>
sealed class SpawnSystemListener(SpawnSystemDefinitionService spawns) : GameService
{
    /// <summary>
    /// Types still to be asked for. Being a set, it merges the same type wanted for several
    /// reasons.
    /// </summary>
    readonly HashSet<SpawnSystemDefinitionType> wanted = [];

    /// <summary>
    /// Created on first use, since an initializer couldn't refer to an instance method, and then
    /// kept, so that all requests go through one Refresher.
    /// </summary>
    Refresher Definitions => field ??= new(RequestWantedAsync);

    protected override void Initialize()
    {
        // Only types whose definition is already stored, so a timer doesn't bring back one that
        // was forgotten.
        Events.AddListener<PlayerTimerReachedEvent>(reached => RequestInBackground(Design.SpawnSystemDefinitions
            .Where(type => type.RespawnTimerId.Value == reached.TimerId && spawns.Knows(type.Id))));
        StartListeningToEventChanges();
    }

    void StartListeningToEventChanges()
    {
        Events.AddListener<QuestStateChangedEvent>(OnQuestStateChanged);
        Events.AddListener<PlayerLevelUpEvent>(_ => RequestAll());
        Events.AddListener<FeatureUnlockChangedEvent>(_ => RequestAll());
        Events.AddListener<EventStartedEvent>(started => RequestFor(Design.EventOf(started.EventParam)));
        Events.AddListener<EventEndedEvent>(ended =>
        {
            foreach (var id in Design.EventOf(ended.EventParam)?.RelatedSpawnSystemDefinition ?? []) spawns.Forget(id);
        });
    }

    void OnQuestStateChanged(QuestStateChangedEvent change)
    {
        // Other changes of state are ignored: zones depend on whether quests are finished.
        if (change.CurrentState != QuestStateType.Finished) return;
        if (Design.Quests.Find(new(change.QuestId)) is not { } quest) return;
        if (quest.EventId is null) RequestThoseWithoutEvent();
        else RequestFor(Design.Events.Find(quest.EventId));
    }

    /// <summary>
    /// Covers the active events and the types that belong to no event. Types of inactive events are
    /// left out.
    /// </summary>
    void RequestAll()
    {
        var events = Get<IEventService>();
        foreach (var run in events.GetAllEvents().Where(events.IsEventParamActive)) RequestFor(Design.EventOf(run));
        RequestThoseWithoutEvent();
    }

    void RequestThoseWithoutEvent() =>
        RequestInBackground(Design.SpawnSystemDefinitions.Where(type => type.EventId is null));

    /// <summary>
    /// Does nothing for an unknown event or one whose requirements the player doesn't meet. The
    /// requirements of each type are checked separately in RequestInBackground.
    /// </summary>
    void RequestFor(EventType? owner)
    {
        if (owner is not null && owner.Requirements.AreMet(Get<IPlayerFacts>()))
            RequestInBackground(owner.RelatedSpawnSystemDefinition.Select(id => Design.SpawnSystemDefinitions[id]));
    }

    /// <summary>Each is asked for once, however many reasons come up meanwhile: a login brings one per quest.</summary>
    void RequestInBackground(IEnumerable<SpawnSystemDefinitionType> types)
    {
        wanted.UnionWith(types.Where(type => type.Requirements.AreMet(Get<IPlayerFacts>())));
        Guard.InBackground(Definitions.RunAsync);
    }

    async Task RequestWantedAsync()
    {
        // Looks at the set anew each round, so types added during a request are handled by the
        // same run.
        while (wanted.FirstOrDefault() is { } type)
        {
            // Removed before the request: if a new reason comes up while it is under way, the type
            // is added again and asked for again. Removing it afterwards would lose that reason.
            // It also keeps a failed type from being tried endlessly.
            wanted.Remove(type);
            try
            {
                await RequestAsync(type);
            }
            catch (Exception trouble) when (trouble.IsRequestFailure())
            {
                trouble.LogFailure<SpawnSystemListener>(); // The next login brings them all.
            }
        }
    }

    async Task RequestAsync(SpawnSystemDefinitionType type)
    {
        var request = new SpawnSystemInfoRequest { SpawnSystemId = type.Id.Value };
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(request);
        await spawns.SetSpawnSystemDefinitionsAsync(answer.SpawnSystem);
    }
}
