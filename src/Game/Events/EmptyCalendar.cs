/*
 * Answers no to every question about events, for a game that needs an event service but has no
 * calendar.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>No event runs, and none is planned.</summary>
sealed class EmptyCalendar : IEventService
{
    public bool TryGetActiveEventByBalancingId(Id<EventType> id, [NotNullWhen(true)] out EventParam? running)
    {
        running = null;
        return false;
    }

    public bool TryGetActiveEventsByEventType(EventKind kind, out IReadOnlyList<EventParam> running)
    {
        // Empty and not null, because this parameter, unlike the other two, isn't nullable;
        // callers can loop over it regardless of the result.
        running = [];
        return false;
    }

    public bool TryGetNextScheduledEvent(EventKind kind, [NotNullWhen(true)] out EventParam? next)
    {
        next = null;
        return false;
    }
}
