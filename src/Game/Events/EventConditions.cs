using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>Questions about events that can be watched.</summary>
public sealed class EventConditions(Toolbox tools, IEventsDispatcher events)
{
    IEventService Calendar => tools.Get<IEventService>();

    /// <summary>The event needn't be running.</summary>
    public IConditionCheck AreEventRequirementsMetCondition(EventType type, bool checkForNotMet = false) =>
        new EventCondition(events, () => AreMet(type) != checkForNotMet).On<PlayerLevelChangedEvent>()
            .On<GuildUpdatedEvent>().On<InventoryChangedEvent>().On<PlayerShiftLevelChangedEvent>();

    /// <summary>An event that isn't running is neither seen nor unseen.</summary>
    public IConditionCheck HasEventBeenSeenCondition(EventType type, bool checkForUnseen = false) =>
        OnStartsAndEnds(() =>
            Calendar.TryGetActiveEventByBalancingId(type.Id, out var run) && run.HasBeenSeen != checkForUnseen)
        .On<EventSeenEvent>();

    public IConditionCheck IsEventActiveCondition(EventType type, bool checkForInactive = false) =>
        OnStartsAndEnds(() => Calendar.IsRunning(type.Id) != checkForInactive);

    public IConditionCheck SpawnSkinMerchantCondition(IReadOnlyList<EventType> skinSaleEvents) =>
        OnStartsAndEnds(() => skinSaleEvents.Any(type => Calendar.IsRunning(type.Id) && AreMet(type)));

    /// <summary>The event runs, and the player may take part.</summary>
    /// <param name="and">Must hold, too.</param>
    public IConditionCheck IsEventOpenCondition(EventType type, params IValue<bool>[] and) =>
        ConditionList.All([IsEventActiveCondition(type), AreEventRequirementsMetCondition(type), .. and]);

    EventCondition OnStartsAndEnds(Func<bool> isTrue) =>
        new EventCondition(events, isTrue).On<EventStartedEvent>().On<EventEndedEvent>();

    /// <summary>By the records of the player's test group, which may have come after the question.</summary>
    bool AreMet(EventType type) => tools.Get<IBalancingDataService>().Current.Events[type.Id].Requirements
        .AreMet(tools.Get<IPlayerFacts>());
}
