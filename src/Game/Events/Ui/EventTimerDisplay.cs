/*
 * Two countdowns around a TimerDisplayHolder, one for a given event and one for the next event of
 * a kind. Both look up the end time when they are enabled and stop the holder when they are
 * disabled, so a hidden countdown doesn't go on ticking.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Ui.Displays;

namespace Kestrel.Tidewood.Game.Events.Ui;

/// <summary>Counts down to the end of one event.</summary>
public sealed class EventTimerDisplay : UiNode
{
    readonly TimerDisplayHolder timer = new();
    EventType? shown;

    public EventTimerDisplay(EventType? eventToDisplayTimerFor = null)
    {
        shown = eventToDisplayTimerFor;
        Children = [timer];
    }

    /// <summary>
    /// May be called before the node is enabled: the event is then just remembered, and OnEnabled
    /// starts the countdown.
    /// </summary>
    public void UpdateEventToDisplayTimerFor(EventType type)
    {
        shown = type;
        if (IsEnabled) StartEventTimerUpdates();
    }

    public void StartEventTimerUpdates()
    {
        // With no event set or no active run, the holder keeps what it shows.
        if (shown is not null && Get<IEventService>().TryGetActiveEventByBalancingId(shown.Id, out var run))
            timer.UpdateTimerDisplay(run.EndTime);
    }

    protected override void OnEnabled() => StartEventTimerUpdates();

    protected override void OnDisabled() => timer.StopTimerUpdates();
}

/// <summary>Counts down to the end of the first event of a kind that hasn't ended.</summary>
public sealed class EventByTypeTimerDisplay(EventKind kind) : UiNode
{
    readonly TimerDisplayHolder timer = new() { WarnsFrom = 0 };

    protected override void OnCreated() => Add(timer);

    /// <summary>
    /// An end time of 0 is passed on when no event of the kind is scheduled.
    /// </summary>
    protected override void OnEnabled() => timer.UpdateTimerDisplay(
        Get<IEventService>().TryGetNextScheduledEvent(kind, out var next) ? next.EndTime : 0);

    protected override void OnDisabled() => timer.StopTimerUpdates();
}
