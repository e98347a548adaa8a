using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Conditions;

public enum TrueWhen { AllAreTrue, AnyIsTrue, NoneAreTrue }

/// <summary>Combines conditions and other watchable flags. It is a condition itself, so lists can be nested.</summary>
public sealed class ConditionList(TrueWhen trueWhen, params IValue<bool>[] conditions) : AScriptableCondition
{
    IDisposable[]? subscriptions;
    bool lastNotified;

    public static ConditionList All(params IValue<bool>[] conditions) => new(TrueWhen.AllAreTrue, conditions);

    public static ConditionList Any(params IValue<bool>[] conditions) => new(TrueWhen.AnyIsTrue, conditions);

    public static ConditionList None(params IValue<bool>[] conditions) => new(TrueWhen.NoneAreTrue, conditions);

    public IReadOnlyList<IValue<bool>> Conditions => conditions;

    /// <summary>Whether listeners hear only of a changed answer, or of every update of any condition.</summary>
    public bool ShouldCheckOnlyChanges { get; init; } = true;

    public override bool IsConditionTrue() => trueWhen switch
    {
        TrueWhen.AllAreTrue => !AnyIs(false),
        TrueWhen.AnyIsTrue => AnyIs(true),
        TrueWhen.NoneAreTrue => !AnyIs(true),
        _ => throw new ArgumentOutOfRangeException(nameof(trueWhen), trueWhen, null),
    };

    public override bool CanConditionChange() =>
        conditions.Any(condition => condition is not IConditionCheck check || check.CanConditionChange());

    /// <summary>Forgets all listeners, and with them the subscriptions to its conditions.</summary>
    public void Reset() => RemoveAllListeners();

    public override string ToString() =>
        conditions is [] ? "(0) No conditions" : $"({conditions.Length}) {string.Join(", ", Conditions)}";

    protected override void OnFirstConditionListenerAdded()
    {
        lastNotified = IsConditionTrue();
        subscriptions = [.. conditions.Select(condition => condition.Watch(OnConditionUpdated))];
    }

    protected override void OnLastConditionListenerRemoved()
    {
        foreach (var subscription in subscriptions ?? []) subscription.Dispose();
        subscriptions = null;
    }

    void OnConditionUpdated(bool _)
    {
        // Watching calls at once; that is no update.
        if (subscriptions is null) return;
        var isTrue = IsConditionTrue();
        if (ShouldCheckOnlyChanges && isTrue == lastNotified) return;
        lastNotified = isTrue;
        ConditionUpdated(isTrue);
    }

    bool AnyIs(bool answer)
    {
        foreach (var condition in conditions)
            if (condition.Current == answer) return true;
        return false;
    }
}
