/*
 * Derives the remaining time from the end timestamp and the current time on each update, rather
 * than adding up frame times, so errors don't accumulate.
 */
using Kestrel.Tidewood.Engine.Time;

namespace Kestrel.Tidewood.Engine.Entities.Timers;

/// <summary>Counts timers down and marks those that have ended.</summary>
[RunsIn(SystemGroup.Movement)]
public sealed class TickTimerSystem : GameSystem
{
    Query Running => World.With<TimerData>().With<TimerRemainingTime>().Without<TimerFinishedTag>();

    protected override void OnCreated() => Require(Running);

    protected override void Update(float delta)
    {
        var now = Get<ITimeService>().CurrentUtcTimestampDouble;
        foreach (var timer in Running)
        {
            var remaining = timer.Get<TimerData>().EndTimestamp - now;
            timer.Set(new TimerRemainingTime(Math.Max(0, remaining)));
            // The tag is set at playback; from then on Running skips the timer, whose remaining
            // time stays 0.
            if (remaining <= 0) World.EndSimulation.Set<TimerFinishedTag>(timer);
        }
    }
}
