namespace Kestrel.Tidewood.Engine.Core;

/// <summary>Marks the small records that features announce changes with. Their names end in "Event".</summary>
public interface IGameEvent;

public interface IEventsDispatcher
{
    /// <summary>Listens until the result is disposed. Adding the same listener twice counts once.</summary>
    IDisposable AddListener<T>(Action<T> listener) where T : IGameEvent;

    void RemoveListener<T>(Action<T> listener) where T : IGameEvent;

    /// <summary>Calls every listener of <typeparamref name="T"/> now, in order of registration.</summary>
    void SendEvent<T>(T gameEvent) where T : IGameEvent;
}

public sealed class EventsDispatcher : IEventsDispatcher
{
    readonly Dictionary<Type, Delegate[]> listeners = [];

    public IDisposable AddListener<T>(Action<T> listener) where T : IGameEvent
    {
        var known = listeners.GetValueOrDefault(typeof(T), []);
        if (!known.Contains(listener)) listeners[typeof(T)] = [.. known, listener];
        return new DisposeAction(() => RemoveListener(listener));
    }

    public void RemoveListener<T>(Action<T> listener) where T : IGameEvent
    {
        if (listeners.TryGetValue(typeof(T), out var known))
            listeners[typeof(T)] = [.. known.Where(other => !other.Equals(listener))];
    }

    public void SendEvent<T>(T gameEvent) where T : IGameEvent
    {
        if (!listeners.TryGetValue(typeof(T), out var snapshot)) return;
        foreach (var listener in snapshot)
            Guard.Run((Action<T>)listener, gameEvent, static (call, sent) => call(sent));
    }
}
