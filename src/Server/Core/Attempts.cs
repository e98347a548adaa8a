namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// Counts tries by key, for a quarter of an hour. In memory: a refusal undoes what is stored. Keys say what is tried,
/// as features share the counter.
/// </summary>
sealed class Attempts(Clock clock)
{
    const int Seconds = 15 * 60;

    readonly Dictionary<object, (int Count, int End)> taken = [];
    int nextSweep;

    public void Forget(object key) => taken.Remove(key);

    public bool Take(object key, int limit)
    {
        Sweep();
        if (!taken.TryGetValue(key, out var used) || used.End <= clock.Now)
            used = (0, clock.Now + Seconds);
        if (used.Count >= limit)
            return false;
        taken[key] = used with { Count = used.Count + 1 };
        return true;
    }

    public void GiveBack(object key)
    {
        if (taken.TryGetValue(key, out var used))
            taken[key] = used with { Count = Math.Max(0, used.Count - 1) };
    }

    void Sweep()
    {
        if (clock.Now < nextSweep)
            return;
        nextSweep = clock.Now + Seconds;
        foreach (var (key, _) in taken.Where(entry => entry.Value.End <= clock.Now))
            taken.Remove(key);
    }
}
