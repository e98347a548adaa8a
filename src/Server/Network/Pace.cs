using System.Collections.Concurrent;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>
/// Slows down whoever asks for far more than anybody can play: each change is written to the host's disk, and many are
/// told to a whole guild.
/// </summary>
sealed class Pace(ServerOptions options)
{
    /// <summary>
    /// Each request takes so many milliseconds of its player's time. What isn't used is saved for busy moments: a game
    /// that starts asks some thirty times at once.
    /// </summary>
    const int Each = 100, MostSaved = 500 * Each;

    /// <summary>
    /// A game asks one thing after another, and never waits so long. But somebody may open one connection after another,
    /// and those that wait mustn't pile up.
    /// </summary>
    const int LongestWait = 10 * Each;

    readonly long start = options.Time.GetTimestamp();

    /// <summary>
    /// Until when players have used up their time. A new connection brings them none. Each household counts by itself,
    /// so that nobody is slowed down by whoever has got their former computer.
    /// </summary>
    readonly ConcurrentDictionary<Caller, long> usedUntil = [];

    long nextSweep;

    /// <summary>Call before each request, and wait. The host may do anything.</summary>
    public async Task Keep(Caller caller)
    {
        if (caller is not { Player: not null, Home: not null })
            return;
        var now = (long)options.Time.GetElapsedTime(start).TotalMilliseconds;
        Sweep(now);
        var (earliest, latest) = (now - MostSaved + Each, now + LongestWait);
        var until = usedUntil.AddOrUpdate(caller, earliest, (_, used) => Math.Clamp(used + Each, earliest, latest));
        if (until > now)
            await Task.Delay(TimeSpan.FromMilliseconds(until - now), options.Time);
    }

    /// <summary>Forgets who has saved all that can be saved: they are like newcomers.</summary>
    void Sweep(long now)
    {
        if (now < nextSweep)
            return;
        nextSweep = now + MostSaved;
        foreach (var entry in usedUntil.Where(entry => entry.Value <= now - MostSaved))
            usedUntil.TryRemove(entry);
    }
}
