/*
 * Applies one of two configured actions to each target component whenever ConditionComponent
 * reports the condition's answer.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Conditions;

public enum ActionOnConditionTrue { DoNothing, Enable, Disable, RemoveComponent }

/// <summary>Switches or removes components by a condition.</summary>
public sealed class EnableOrDisableComponentOnCondition(IValue<bool> condition, params Component[] targetComponents)
    : ConditionComponent(condition)
{
    public ActionOnConditionTrue WhenTrue { get; init; } = ActionOnConditionTrue.Enable;

    /// <summary>
    /// Left unset this is DoNothing, the zero value, so by default a target is switched on when the
    /// condition holds but not switched off when it fails.
    /// </summary>
    public ActionOnConditionTrue WhenFalse { get; init; }

    protected override void RunActions(bool isConditionTrue)
    {
        var action = isConditionTrue ? WhenTrue : WhenFalse;
        foreach (var target in targetComponents)
        {
            // The array of targets is never trimmed, so one that was destroyed since is skipped
            // here on each run.
            if (target.IsDestroyed || action == ActionOnConditionTrue.DoNothing) continue;
            if (action == ActionOnConditionTrue.RemoveComponent) target.Object.Remove(target);
            else target.IsOn = action == ActionOnConditionTrue.Enable;
        }
    }
}
