/*
 * Hands a condition's answer to RunActions when the component is enabled, and again on each update
 * until it is disabled.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Conditions;

/// <summary>Acts on a condition while it is enabled.</summary>
public abstract class ConditionComponent(IValue<bool> condition) : Component
{
    /// <summary>
    /// A plain flag is wrapped in a list of one, which gives it the listener methods used below.
    /// </summary>
    readonly IConditionCheck check = condition as IConditionCheck ?? ConditionList.All(condition);

    public bool ShouldCheckOnEnable { get; init; } = true;

    public bool ShouldCheckWhenChanges { get; init; } = true;

    public override string ToString() => $"{GetType().Name}: {check}";

    protected abstract void RunActions(bool isConditionTrue);

    protected override void OnEnabled()
    {
        if (ShouldCheckOnEnable) RunActions(check.IsConditionTrue());

        // The actions may have switched this component off.
        if (ShouldCheckWhenChanges && IsEnabled) check.AddConditionUpdatedListener(RunActions);
    }

    /// <summary>
    /// Delegates to the same method and target are equal, so this finds the listener added in
    /// OnEnabled; if none was added, nothing happens.
    /// </summary>
    protected override void OnDisabled() => check.RemoveConditionUpdatedListener(RunActions);
}
