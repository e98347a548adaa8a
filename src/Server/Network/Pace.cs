using System.Collections.Concurrent;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>
/// Slows down whoever asks for far more than anybody can play: each change is written to the host's disk, and many are
/// told to a whole guild.
/// </summary>
sealed class Pace(ServerOptions options)
{
    /// <summary>
    /// Each request takes so much of its player's time. What isn't used is saved for busy moments: a game that starts
    /// asks some thirty times at once.
    /// </summary>
    static readonly TimeSpan Each = TimeSpan.FromSeconds(.1), MostSaved = 500 * Each;

    readonly long start = options.Time.GetTimestamp();

    /// <summary>Until when players have used up their time. A new connection brings them none.</summary>
    readonly ConcurrentDictionary<long, TimeSpan> usedUntil = [];

    /// <summary>Call before each request, and wait.</summary>
    public async Task Keep(long player)
    {
        var now = options.Time.GetElapsedTime(start);
        var earliest = now - MostSaved;
        var until = usedUntil.AddOrUpdate(
            player, earliest + Each, (_, used) => (used > earliest ? used : earliest) + Each);
        if (until > now)
            await Task.Delay(until - now, options.Time);
    }
}
