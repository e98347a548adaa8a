/*
 * Watches how much time the running project has left and is true from the given number of seconds
 * before its end until the end. An evaluation that comes too early sets a timer for the start of
 * that span. The timer and the project event both lead to Reevaluate, which evaluates again and
 * reports the result.
 */
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Guilds.Projects;

namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>True in the last seconds of the running project. A timer tells when they begin.</summary>
sealed class ProjectTimeRemainingCondition(Toolbox tools, IEventsDispatcher events, int remainingTimeInSeconds)
    : AScriptableCondition
{
    DefaultTimer? timer;
    IDisposable? subscription;

    public override bool CanConditionChange() => true;

    public override bool IsConditionTrue()
    {
        var timers = tools.Get<ITimerService>();
        // Without this, a timer set for an earlier end time could still fire after the project was
        // cancelled or replaced.
        if (timer is not null) timers.CancelTimer(timer);
        if (!tools.Get<IGuildProjectManagement>().TryGetRunningProject(out var project)) return false;
        var remaining = project.Activation.EndTime - tools.Get<ITimeService>().CurrentUtcTimestampInt;
        if (remaining < 1) return false;
        if (remaining <= remainingTimeInSeconds) return true;

        timer ??= new(Reevaluate, 0, $"ProjectTimeConditionTimer{remainingTimeInSeconds}");
        // With 3600 seconds asked and an end at 10000, the timer is due at 6400, where exactly
        // 3600 are left and the condition holds.
        timer.EndTimestamp = project.Activation.EndTime - remainingTimeInSeconds;
        timers.UpdateScheduledTimer(timer);
        return false;
    }

    protected override void OnFirstConditionListenerAdded() =>
        subscription = events.AddListener<GuildProjectsUpdatedEvent>(_ => Reevaluate());

    protected override void OnLastConditionListenerRemoved() => subscription?.Dispose();

    void Reevaluate() => ConditionUpdated(IsConditionTrue());
}
