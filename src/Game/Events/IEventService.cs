using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>Also sent at login for each event that is running then.</summary>
public sealed record EventStartedEvent(EventParam EventParam) : IGameEvent;

/// <summary>Follows each <see cref="EventStartedEvent"/>, also after a pause.</summary>
public sealed record EventEndedEvent(EventParam EventParam) : IGameEvent;

public sealed record EventSeenEvent(EventParam EventParam) : IGameEvent;

/// <summary>Another threshold of an event's ladder is now the last one collected.</summary>
public sealed record EventThresholdUpdatedEvent : IGameEvent;

/// <summary>
/// The calendar. An event runs from its start time until just before its end time. Each run has a server id;
/// balancing ids name what runs.
/// </summary>
public interface IEventService
{
    /// <summary>Takes over all events; those that it omits are gone.</summary>
    void SetEventStateInformation(
        IReadOnlyList<EventParam> events, IReadOnlyList<EventPointsParam> points,
        IReadOnlyList<EventThresholdParam> thresholds, int nextUpdateTimestamp);

    void SetUpdatedEventInformation(EventParam updated);

    void SetUpdatedEventPointsInformation(EventPointsParam? updated);

    /// <summary>The first page of a tournament's ranking.</summary>
    Task<EventRankingInfoResponse> RequestEventDetailsAsync(int serverEventId);

    Task MarkEventAsSeenAsync(int serverEventId);

    bool TryGetActiveEventByBalancingId(Id<EventType> id, [NotNullWhen(true)] out EventParam? running);

    /// <summary>Whether content of that event is available. Content without an event always is.</summary>
    bool IsRunning(Id<EventType>? id) => id is not { } bound || TryGetActiveEventByBalancingId(bound, out _);

    /// <param name="running">By start time.</param>
    bool TryGetActiveEventsByEventType(EventKind kind, out IReadOnlyList<EventParam> running);

    bool TryGetEventPointsByServerId(int serverEventId, [NotNullWhen(true)] out EventPointsParam? points);

    bool TryGetEventThresholdByServerId(int serverEventId, [NotNullWhen(true)] out EventThresholdParam? threshold);

    /// <summary>The id of the player's bracket. The server fixes it when it is first asked.</summary>
    Task<int> GetThresholdEventLevelBracketsAsync(int serverEventId);

    bool TryGetActiveEventWithMatchingThresholdsByBalancingId(
        Id<ThresholdEventType> id, [NotNullWhen(true)] out EventParam? running);

    /// <summary>The rewards fly up from the pointer.</summary>
    Task DeliverEventThresholdPointsAsync(int serverEventId, int pointsToDeliver);

    /// <summary>Delivers what the player holds. Nothing flies.</summary>
    Task DeliverEventThresholdPointsAsync(int serverEventId);

    bool IsEventParamActive(EventParam run);

    /// <summary>Running and coming ones, by start time.</summary>
    IReadOnlyList<EventParam> GetAllEvents();

    /// <summary>The first of that kind that hasn't ended: it runs, or comes next.</summary>
    bool TryGetNextScheduledEvent(EventKind kind, [NotNullWhen(true)] out EventParam? next);

    bool TryGetEventParamByServerId(int serverEventId, [NotNullWhen(true)] out EventParam? run);
}

public static class EventRecords
{
    /// <summary>Null if the server names an event that this client's design data lack.</summary>
    public static EventType? EventOf(this DesignData design, EventParam run) =>
        design.Events.Find(new(run.BalancingId));
}
