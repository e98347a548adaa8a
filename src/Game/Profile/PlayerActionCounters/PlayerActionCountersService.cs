/*
 * Keeps the daily action counters by id and works out what is left of a limit from the count and
 * the active buffs. One shared timer is aimed at the earliest reset time. When it fires, expired
 * counters are removed, listeners are told, and the timer is aimed at the next reset. Changes to
 * stored counters take the same path of event and timer.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Buffs;

namespace Kestrel.Tidewood.Game.Profile.PlayerActionCounters;

sealed class PlayerActionCountersService : GameService, IPlayerActionCountersService
{
    readonly Dictionary<int, PlayerActionCounterData> counters = [];
    readonly DefaultTimer resetTimer;

    public PlayerActionCountersService() =>
        resetTimer = new(ResetActionCountersAndStartNewCounter, 0, nameof(ResetActionCountersAndStartNewCounter));

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    /// <summary>A stored counter that resets sooner keeps the timer, as a login may leave it unchanged.</summary>
    public void SetDayStartTime(int dayStartTime) =>
        StartResetTimer(counters.Values.Select(counter => counter.ResetTimestamp).Append(dayStartTime).Min());

    /// <summary>
    /// A record equal in id, count and reset time is dropped, so repeated data neither moves the
    /// timer nor raises an event.
    /// </summary>
    public void SetPlayerActionCounter(int id, int count, int resetTimestamp)
    {
        var counter = new PlayerActionCounterData(id, count, resetTimestamp);
        if (counters.TryGetValue(id, out var known) && known == counter) return;
        counters[id] = counter;
        UpdateResetTimer();
        Events.SendEvent(new PlayerActionCountersChangedEvent());
    }

    /// <summary>
    /// A counter that isn't stored reads as a count of 0, which leaves the full limit. With a limit
    /// of 5 and a count of 3, 2 remain; the result goes below 0 if a buff ends after its extra
    /// actions were used.
    /// </summary>
    public int GetRemainingActions(PlayerActionCounterType counter) =>
        counter.Limit(Get<IBuffService>().Active.Current)
        - counters.GetValueOrDefault(counter.Id.Value).CurrentPerformedActionCount;

    public bool IsActionLimitReached(PlayerActionCounterType counter) =>
        counters.ContainsKey(counter.Id.Value) && GetRemainingActions(counter) <= 0;

    public int GetTimeInSecondsUntilNextReset(int playerActionCounterId) =>
        counters.TryGetValue(playerActionCounterId, out var counter) ? counter.ResetTimestamp - Now : 0;

    void ResetActionCountersAndStartNewCounter()
    {
        var now = Now;
        // Removing entries while enumerating is allowed for a Dictionary in current .NET; adding
        // some here would break the loop.
        foreach (var expired in counters.Values.Where(counter => counter.ResetTimestamp <= now))
            counters.Remove(expired.PlayerActionCounterId);
        // Sent after the removal, so that listeners who ask again see the full limit.
        Events.SendEvent(new PlayerActionCountersChangedEvent());
        UpdateResetTimer();
    }

    /// <summary>A reset time in the past fires at the next tick, so that no action stays locked by it.</summary>
    void UpdateResetTimer()
    {
        if (counters.Count > 0) StartResetTimer(counters.Values.Min(counter => counter.ResetTimestamp));
    }

    void StartResetTimer(int end)
    {
        resetTimer.EndTimestamp = end;
        Get<ITimerService>().UpdateScheduledTimer(resetTimer);
    }

    readonly record struct PlayerActionCounterData(
        int PlayerActionCounterId, int CurrentPerformedActionCount, int ResetTimestamp);
}
