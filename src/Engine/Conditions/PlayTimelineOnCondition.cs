using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Engine.Conditions;

/// <summary>Plays one of two timelines on each of its players, by a condition.</summary>
public sealed class PlayTimelineOnCondition(
    IValue<bool> condition, params PlayTimelineOnCondition.ActionToTarget[] actions) : ConditionComponent(condition)
{
    public sealed record ActionToTarget(TimelinePlayer Target, Timeline DoWhenTrue, Timeline DoWhenFalse);

    /// <summary>Nothing plays before the first evaluation.</summary>
    protected override void OnCreated()
    {
        foreach (var action in actions) action.Target.Timeline = null;
    }

    protected override void RunActions(bool isConditionTrue)
    {
        foreach (var (target, whenTrue, whenFalse) in actions)
        {
            var timeline = isConditionTrue ? whenTrue : whenFalse;

            if (target.IsDestroyed || target.Timeline == timeline) continue;
            target.Timeline = timeline;
            target.Play();
        }
    }
}
