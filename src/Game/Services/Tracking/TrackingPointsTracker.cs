/*
 * Walks through a list of marks with one pending timer at a time. StartTracking schedules the
 * first mark, and each callback reports its mark and schedules the next until the list ends.
 */
using System.Globalization;
using Kestrel.Tidewood.Engine.Time;
using ITimer = Kestrel.Tidewood.Engine.Time.ITimer;

namespace Kestrel.Tidewood.Game.Services.Tracking;

/// <summary>Calls back at marks of play time, with the mark in minutes: "5", or "1_5" for 90 seconds.</summary>
sealed class TrackingPointsTracker(string name, ITimeService time, ITimerService timers) : ITimer
{
    const float SecondsToMinutes = 1f / 60;

    int[] times = [];
    Action<string> action = null!;
    int next;

    public int EndTimestamp { get; private set; }
    public string Name => name;

    /// <param name="marks">Seconds from now, ascending.</param>
    public void StartTracking(int[] marks, Action<string> reached)
    {
        times = marks;
        action = reached;
        next = 0;
        ScheduleNext(after: 0);
    }

    public void CallbackAfterTimerIsDone()
    {
        var mark = times[next++];
        action((mark * SecondsToMinutes).ToString("G7", CultureInfo.InvariantCulture).Replace('.', '_'));
        ScheduleNext(after: mark);
    }

    void ScheduleNext(int after)
    {
        if (next == times.Length) return;
        // Marks count from the start, so the wait is the distance from the previous one: after 60,
        // the mark 120 is due 60 seconds from now.
        EndTimestamp = time.CurrentUtcTimestampInt + times[next] - after;
        timers.ScheduleTimer(this);
    }
}
