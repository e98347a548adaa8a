using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Input;

/// <summary>The listeners of one phase of the input actions. The newest is called first.</summary>
public sealed class InputListener
{
    readonly Dictionary<InputAction, Action<InputEvent>[]> listeners = [];
    readonly Action<InputAction> changed;

    internal InputListener(Action<InputAction> changed) => this.changed = changed;

    /// <summary>Listens until the result is disposed.</summary>
    public IDisposable Add(InputAction action, Action<InputEvent> callback)
    {
        listeners[action] = [callback, .. Of(action)];
        changed(action);
        return new DisposeAction(() => Remove(action, callback));
    }

    public void Remove(InputAction action, Action<InputEvent> callback)
    {
        var known = Of(action);
        var index = Array.IndexOf(known, callback);
        if (index < 0) return;
        listeners[action] = [.. known[..index], .. known[(index + 1)..]];
        changed(action);
    }

    public int GetListenersCount(InputAction action) => Of(action).Length;

    /// <summary>A listener removed by an earlier callback is not called.</summary>
    internal void Call(InputEvent input)
    {
        foreach (var callback in Of(input.Action))
            if (Of(input.Action).Contains(callback)) Guard.Run(callback, call => call(input));
    }

    Action<InputEvent>[] Of(InputAction action) => listeners.GetValueOrDefault(action, []);
}
