using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Conditions;

/// <summary>The base of conditions. It is subscribed to its sources only while it has listeners.</summary>
public abstract class AScriptableCondition : IConditionCheck
{
    // Replaced on every change, so that each notification walks a snapshot without allocating one.
    Action<bool>[] listeners = [];

    public bool Current => IsConditionTrue();

    public abstract bool IsConditionTrue();

    public virtual bool CanConditionChange() => false;

    public void AddConditionUpdatedListener(Action<bool> callback)
    {
        if (!CanConditionChange() || listeners.Contains(callback)) return;
        listeners = [.. listeners, callback];
        if (listeners.Length == 1) OnFirstConditionListenerAdded();
    }

    public void RemoveConditionUpdatedListener(Action<bool> callback)
    {
        if (!listeners.Contains(callback)) return;
        listeners = [.. listeners.Where(other => other != callback)];
        if (listeners.Length == 0) OnLastConditionListenerRemoved();
    }

    public IDisposable Watch(Action<bool> listener)
    {
        // A delegate of its own, so that two watches with the same listener end independently.
        Action<bool> callback = isTrue => listener(isTrue);
        AddConditionUpdatedListener(callback);
        Guard.Run(listener, IsConditionTrue(), static (call, isTrue) => call(isTrue));
        return new DisposeAction(() => RemoveConditionUpdatedListener(callback));
    }

    public override string ToString() => GetType().Name;

    protected virtual void OnFirstConditionListenerAdded() { }

    protected virtual void OnLastConditionListenerRemoved() { }

    protected void RemoveAllListeners()
    {
        foreach (var listener in listeners) RemoveConditionUpdatedListener(listener);
    }

    /// <summary>Notifies the listeners, the newest first.</summary>
    protected void ConditionUpdated(bool isConditionTrue)
    {
        var snapshot = listeners;
        for (var i = snapshot.Length - 1; i >= 0; i--)
            Guard.Run(snapshot[i], isConditionTrue, static (call, isTrue) => call(isTrue));
    }
}
