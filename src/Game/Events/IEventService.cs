using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events;

public sealed record EventStartedEvent(EventParam EventParam) : IGameEvent;

public sealed record EventEndedEvent(EventParam EventParam) : IGameEvent;

public sealed record EventSeenEvent(EventParam EventParam) : IGameEvent;

/// <summary>The calendar. An event runs from its start time until just before its end time.</summary>
public interface IEventService
{
    bool TryGetActiveEventByBalancingId(Id<EventType> id, [NotNullWhen(true)] out EventParam? running);

    /// <param name="running">By start time.</param>
    bool TryGetActiveEventsByEventType(EventKind kind, out IReadOnlyList<EventParam> running);

    bool TryGetNextScheduledEvent(EventKind kind, [NotNullWhen(true)] out EventParam? next);
}
