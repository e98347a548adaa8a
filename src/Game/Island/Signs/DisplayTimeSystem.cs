/*
 * Writes the remaining seconds of each timer into its label.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>The label that tells how long the entity's timer still runs.</summary>
public readonly record struct TimerLocalizerView(Localizer Value);

/// <summary>
/// BuildingSignSystem sets the labels, so running after it fills a new one in the same pass.
/// </summary>
[RunsIn(SystemGroup.Views)]
[RunsAfter<BuildingSignSystem>]
sealed class DisplayTimeSystem : GameSystem
{
    int shownSecond;

    Query Timers => World.With<TimerLocalizerView>().With<TimerData>();

    protected override void OnCreated() => Require(Timers);

    protected override void Update(float delta)
    {
        var now = Get<ITimeService>().CurrentUtcTimestampInt;
        // When the second turns, all labels are due; within a second, only those whose label or
        // timer has changed.
        var outdated = now == shownSecond ? Timers.Changed<TimerLocalizerView, TimerData>() : Timers.GetEnumerator();
        shownSecond = now;
        // A timer that ended at 100 shows 0 at 103, not -3.
        foreach (var entity in outdated)
            entity.Get<TimerLocalizerView>().Value.Shows =
                LocalizerParams.CreateDurationTicking(Math.Max(0, entity.Get<TimerData>().EndTimestamp - now));
    }
}
