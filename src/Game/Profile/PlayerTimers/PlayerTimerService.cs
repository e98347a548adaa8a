/*
 * Stores the player's cooldowns and announces when a running one ends. Two lists share the same
 * timer objects: one holds all records for queries, the other those not yet over. A single
 * scheduled timer is aimed at the earliest end among the running ones. Whatever changes the
 * running list must call UpdateNextTimer afterwards, or the next end is missed or comes at the
 * wrong time.
 */
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile.PlayerTimers;

sealed class PlayerTimerService : GameService, IPlayerTimerService
{
    readonly List<PlayerTimerParam> timers = [];

    /// <summary>Those whose end is still to be announced.</summary>
    readonly List<PlayerTimerParam> running = [];

    readonly DefaultTimer nextTimer;

    public PlayerTimerService() => nextTimer = new(HandleTimerReached, 0, nameof(PlayerTimerService));

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    public void SetTimers(IEnumerable<PlayerTimerParam>? newTimers)
    {
        timers.Clear();
        // Cloned because UpdateTimerData writes new end times into these objects, which would
        // otherwise change the caller's message. Null leaves the list empty.
        timers.AddRange(newTimers?.Select(timer => timer.Clone()) ?? []);
        running.Clear();
        running.AddRange(timers.Where(timer => timer.EndTime > Now));
        UpdateNextTimer();
    }

    public bool IsTimerAvailable(int timerId) => GetTimerRemaining(timerId) <= 0;

    /// <summary>
    /// The subtraction comes before the fallback, so a missing record gives 0 instead of minus the
    /// current time. An end of 1000 gives 60 at 940 and -10 at 1010.
    /// </summary>
    public int GetTimerRemaining(int timerId) => timers.Find(timer => timer.TimerId == timerId)?.EndTime - Now ?? 0;

    public void UpdateTimerData(int timerId, int timerEndTime)
    {
        if (!timers.Exists(timer => timer.TimerId == timerId)) timers.Add(new() { TimerId = timerId });
        // Removed first, so that a restarted timer isn't listed twice. If the new end isn't in the
        // future, it stays out and no event follows.
        running.RemoveAll(timer => timer.TimerId == timerId);
        foreach (var timer in timers.Where(timer => timer.TimerId == timerId))
        {
            timer.EndTime = timerEndTime;
            if (timerEndTime > Now) running.Add(timer);
        }
        UpdateNextTimer();
    }

    void UpdateNextTimer()
    {
        var service = Get<ITimerService>();
        service.CancelTimer(nextTimer);
        if (running.Count == 0) return;
        nextTimer.EndTimestamp = running.Min(timer => timer.EndTime);
        service.ScheduleTimer(nextTimer);
    }

    /// <summary>Announces every timer that has ended since the last tick: a listener waits for its own.</summary>
    void HandleTimerReached()
    {
        var now = Now;
        // The ids are copied and the ended timers taken out before any event is sent. A listener
        // may thus restart its timer during the event without disturbing the loop or having the
        // restart removed.
        int[] reached = [.. running.Where(timer => timer.EndTime <= now).Select(timer => timer.TimerId).Distinct()];
        running.RemoveAll(timer => timer.EndTime <= now);
        foreach (var timerId in reached) Events.SendEvent(new PlayerTimerReachedEvent(timerId));
        UpdateNextTimer();
    }
}
