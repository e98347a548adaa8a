using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Scene;

/// <summary>The behaviours that receive a start call or per-frame updates.</summary>
sealed class Frames
{
    readonly List<Behaviour> called = [];
    readonly HashSet<Behaviour> known = [];
    readonly Predicate<Behaviour> isDone;

    public Frames() => isDone = IsDone;

    public void Add(Behaviour behaviour)
    {
        if (known.Add(behaviour)) called.Add(behaviour);
    }

    /// <summary>
    /// A behaviour added by a start is started in that frame, one added by an update in the next. Both are updated from
    /// the next.
    /// </summary>
    public void Update(float delta)
    {
        var count = called.Count;
        for (var i = 0; i < called.Count; i++) called[i].Start();
        for (var i = 0; i < count; i++)
            if (called[i] is IUpdated { } updated && called[i].IsInSight) Call(updated, delta);
        called.RemoveAll(isDone);
    }

    static void Call(IUpdated updated, float delta)
    {
        try
        {
            updated.Update(delta);
        }
        catch (Exception exception)
        {
            Log.Exception(updated.GetType(), exception);
        }
    }

    bool IsDone(Behaviour behaviour)
    {
        if (behaviour.IsEnabled && (behaviour is IUpdated || !behaviour.IsStarted)) return false;
        known.Remove(behaviour);
        return true;
    }
}
