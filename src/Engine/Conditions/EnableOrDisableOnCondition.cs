using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Conditions;

public enum ActionOnCondition { DoNothing, Enable, Disable, Destroy }

/// <summary>By default the target is shown exactly while the condition holds.</summary>
public sealed record ActionToTarget(
    SceneObject Target,
    ActionOnCondition DoWhenTrue = ActionOnCondition.Enable,
    ActionOnCondition DoWhenFalse = ActionOnCondition.Disable);

/// <summary>
/// Switches or destroys objects by a condition. Put it above its targets: it only listens while it is enabled.
/// </summary>
public sealed class EnableOrDisableOnCondition(IValue<bool> condition, params ActionToTarget[] actions)
    : ConditionComponent(condition)
{
    /// <summary>Shows one object exactly while the condition holds.</summary>
    public EnableOrDisableOnCondition(IValue<bool> condition, SceneObject target)
        : this(condition, new ActionToTarget(target)) { }

    protected override void RunActions(bool isConditionTrue)
    {
        foreach (var (target, whenTrue, whenFalse) in actions)
        {
            var action = isConditionTrue ? whenTrue : whenFalse;
            if (target.IsDestroyed || action == ActionOnCondition.DoNothing) continue;
            if (action == ActionOnCondition.Destroy) target.Destroy();
            else target.Active = action == ActionOnCondition.Enable;
        }
    }
}
