namespace Kestrel.Tidewood.Engine.Scene;

/// <summary>
/// Keeps objects that come and go often. They wait switched off below <paramref name="holder"/>, and come back with
/// their fields and listeners as they were.
/// </summary>
public sealed class Pool<T>(SceneObject holder, Func<T> create) where T : SceneObject
{
    readonly Stack<T> idle = [];

    public T Take(SceneObject parent)
    {
        while (idle.TryPop(out var used))
        {
            if (!used.Exists) continue;
            used.MoveTo(parent);
            used.Active = true;
            return used;
        }
        return parent.Add(create());
    }

    public void Return(T used)
    {
        if (idle.Contains(used)) throw new InvalidOperationException($"{used.Path} was returned before.");
        if (!used.Exists) return;
        used.Active = false;
        used.MoveTo(holder);
        idle.Push(used);
    }
}
