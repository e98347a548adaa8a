/*
 * Turns the remaining time of each running timer into a progress and hands it to the entity's
 * AnimationStateBridge, then sends a final 1 for timers that have finished.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;

namespace Kestrel.Tidewood.Engine.Motion.States;

/// <summary>Keeps time-scaled animations at the progress of their entity's timer.</summary>
[RunsIn(SystemGroup.Views)]
public sealed class ManuallyUpdateTimelineSystem : GameSystem
{
    Query TimeScaled => World.With<TimeScaledAnimationTag>().With<AnimationStateBridge>();

    protected override void OnCreated() => Require(TimeScaled);

    protected override void Update(float delta)
    {
        foreach (var running in TimeScaled.With<TimerData>().With<TimerRemainingTime>().Without<TimerFinishedTag>())
        {
            // With 3 of 12 seconds left this is .25, so the progress is .75.
            var shareLeft = running.Get<TimerRemainingTime>().Value / running.Get<TimerData>().DurationInSeconds;
            running.Get<AnimationStateBridge>().SetProgressForManualUpdate(1 - shareLeft);
        }
        // The loop above leaves finished timers out, so the exact end comes from here.
        foreach (var ended in TimeScaled.With<TimerFinishedTag>().Changed<TimerFinishedTag>())
            ended.Get<AnimationStateBridge>().SetProgressForManualUpdate(1);
    }
}
