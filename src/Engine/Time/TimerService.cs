using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Pooling;

namespace Kestrel.Tidewood.Engine.Time;

public interface ITimer
{
    /// <summary>Server time in whole seconds.</summary>
    int EndTimestamp { get; }

    string Name { get; }

    void CallbackAfterTimerIsDone();
}

public sealed class DefaultTimer(Action? callback, int endTimestamp, string name) : ITimer
{
    public int EndTimestamp { get; set; } = endTimestamp;

    public string Name => name;

    public void CallbackAfterTimerIsDone() => callback?.Invoke();

    public override string ToString() => $"{name}: EndTimestamp: {EndTimestamp}";
}

/// <summary>Fires each timer once, within a second after the server clock has reached its end.</summary>
public interface ITimerService
{
    void ScheduleTimer(ITimer timer);

    /// <summary>Call after changing a timer's end.</summary>
    void UpdateScheduledTimer(ITimer timer);

    void CancelTimer(ITimer timer);

    /// <summary>Lets it fire at that time, or cancels it if there is none.</summary>
    void SetTimer(DefaultTimer timer, int? endTimestamp)
    {
        timer.EndTimestamp = endTimestamp ?? 0;
        if (endTimestamp is null) CancelTimer(timer);
        else UpdateScheduledTimer(timer);
    }
}

public sealed class TimerService(ITimeService time, IUpdateService updates, ICollectionPoolingService pools)
    : ITimerService, IUpdateCallback
{
    readonly List<ITimer> timers = [];

    public void ScheduleTimer(ITimer timer)
    {
        if (timers.Contains(timer)) return;
        if (timers.Count == 0) updates.AddUpdateCallback(this, UpdateType.EverySecond);
        timers.Add(timer);
    }

    public void UpdateScheduledTimer(ITimer timer)
    {
        CancelTimer(timer);
        ScheduleTimer(timer);
    }

    public void CancelTimer(ITimer timer)
    {
        if (timers.Remove(timer) && timers.Count == 0) updates.RemoveUpdateCall(this);
    }

    /// <summary>A callback may schedule and cancel. A timer that it cancels or puts off doesn't fire now.</summary>
    public void OnUpdate(float deltaTime)
    {
        var now = time.CurrentUtcTimestampInt;
        var due = pools.GetOrCreateList<ITimer>();
        foreach (var timer in timers)
            if (timer.EndTimestamp <= now) InsertByEnd(due, timer);
        foreach (var timer in due)
        {
            if (timer.EndTimestamp > now || !timers.Contains(timer)) continue;
            CancelTimer(timer);
            Guard.Run(timer, ended => ended.CallbackAfterTimerIsDone());
        }
        pools.Recycle(due);
    }

    /// <summary>Timers that end in the same second keep their order.</summary>
    static void InsertByEnd(List<ITimer> sorted, ITimer timer) =>
        sorted.Insert(sorted.FindLastIndex(other => other.EndTimestamp <= timer.EndTimestamp) + 1, timer);
}
