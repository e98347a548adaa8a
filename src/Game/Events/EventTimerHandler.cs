using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;
using ITimer = Kestrel.Tidewood.Engine.Time.ITimer;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>Announces every start and end once, and fetches the event state when the server says so.</summary>
sealed class EventTimerHandler(
    ITimeService time, ITimerService timers, IEventService events, IEventsDispatcher dispatcher, Func<Task> refresh)
{
    const int RetrySeconds = 30;

    /// <summary>The latest records of the runs whose start was announced, and their end not yet.</summary>
    readonly OrderedDictionary<int, EventParam> started = [];

    EventTimer? eventTimer;

    DefaultTimer StateUpdateTimer => field ??= new(() => Guard.InBackground(RefreshAsync), 0, "_eventStateUpdateTimer");

    /// <summary>Announces what has ended and started since the last call, and waits for the next such moment.</summary>
    public void UpdateEventUpdateTimer()
    {
        foreach (var run in started.Values.ToList())
        {
            if (events.TryGetEventParamByServerId(run.EventId, out var known) && events.IsEventParamActive(known))
                continue;
            if (started.Remove(run.EventId)) dispatcher.SendEvent(new EventEndedEvent(known ?? run));
        }
        foreach (var run in events.GetAllEvents().Where(events.IsEventParamActive))
        {
            var isNew = !started.ContainsKey(run.EventId);
            started[run.EventId] = run;
            if (isNew) dispatcher.SendEvent(new EventStartedEvent(run));
        }
        WaitForNextMoment();
    }

    public void UpdateEventStateUpdateTimer(int timestamp)
    {
        if (timestamp <= time.CurrentUtcTimestampInt) return;
        StateUpdateTimer.EndTimestamp = timestamp;
        timers.UpdateScheduledTimer(StateUpdateTimer);
    }

    void WaitForNextMoment()
    {
        if (eventTimer is not null) timers.CancelTimer(eventTimer);
        var now = time.CurrentUtcTimestampInt;
        eventTimer = events.GetAllEvents().Where(run => run.EndTime > now)
            .Select(run => new EventTimer(run, run.StartTime > now ? run.StartTime : run.EndTime, this))
            .MinBy(timer => timer.EndTimestamp);
        if (eventTimer is not null) timers.ScheduleTimer(eventTimer);
    }

    async Task RefreshAsync()
    {
        // Stands if the request fails; an answer sets the server's time instead.
        UpdateEventStateUpdateTimer(time.CurrentUtcTimestampInt + RetrySeconds);
        try
        {
            await refresh();
        }
        catch (Exception trouble) when (trouble.IsUnanswered())
        {
            Log.Debug<EventTimerHandler>(trouble.Message);
        }
    }

    sealed record EventTimer(EventParam EventParam, int EndTimestamp, EventTimerHandler Handler) : ITimer
    {
        public string Name => $"EventTimer-EventId {EventParam.EventId}-BalancingId {EventParam.BalancingId}";

        public void CallbackAfterTimerIsDone() => Handler.UpdateEventUpdateTimer();
    }
}
