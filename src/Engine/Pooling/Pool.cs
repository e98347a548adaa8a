using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Pooling;

/// <summary>
/// Keeps objects that come and go often. They wait switched off below <paramref name="holder"/>, and come back with
/// their fields and listeners as they were.
/// </summary>
public sealed class Pool<T>(SceneObject holder, Func<T> create, int initialCapacity = 1) : IDisposable
    where T : SceneObject
{
    const int MaxIdle = 10_000;

    readonly Stack<T> idle = new(initialCapacity);

    /// <summary>Runs on every take, before the object reaches its parent.</summary>
    public Action<T>? OnGetItem { get; init; }

    public Action<T>? OnReleaseItem { get; init; }

    public T Take(SceneObject parent)
    {
        var item = TakeIdle() ?? create();
        OnGetItem?.Invoke(item);
        item.MoveTo(parent);
        item.Active = true;
        return item;
    }

    public void Return(T used)
    {
        if (!used.Exists) return;
        if (used.Parent == holder && idle.Contains(used))
            throw new InvalidOperationException($"{used.Path} was returned before.");
        used.Active = false;
        if (holder.Exists) used.MoveTo(holder);
        OnReleaseItem?.Invoke(used);
        if (holder.Exists && idle.Count < MaxIdle) idle.Push(used);
        else used.Destroy();
    }

    /// <summary>Destroys the idle objects. Those in use are left alone.</summary>
    public void Dispose()
    {
        while (idle.TryPop(out var item)) item.Destroy();
    }

    T? TakeIdle()
    {
        while (idle.TryPop(out var item))
            if (item.Exists) return item;
        return null;
    }
}
