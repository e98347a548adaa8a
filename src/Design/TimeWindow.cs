namespace Kestrel.Tidewood.Design;

/// <summary>When something runs, in seconds of UTC. An end of 0 never comes.</summary>
public readonly record struct TimeWindow(long Start, long End)
{
    public bool HasBegun(long now) => now >= Start;

    /// <summary>For orders, events, offers and timers: free again at the very second of their end.</summary>
    public bool HasEnded(long now) => End != 0 && now >= End;

    public bool Contains(long now) => HasBegun(now) && !HasEnded(now);

    /// <summary>For order boards, whose last second counts.</summary>
    public bool ContainsThroughEnd(long now) => HasBegun(now) && (End == 0 || now <= End);
}
