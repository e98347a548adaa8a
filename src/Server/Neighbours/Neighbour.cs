using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Neighbours;
using static Kestrel.Tidewood.Design.TimeUnits;

namespace Kestrel.Tidewood.Server.Neighbours;

/// <summary>A simulated person of this world. How far they have come follows from the time alone.</summary>
/// <param name="Id">That of their player.</param>
/// <param name="ArrivalTime">When they came into this world.</param>
sealed record Neighbour(long Id, NeighbourType Type, int ArrivalTime)
{
    /// <summary>The same in every world and after every restart.</summary>
    public int Seed => Type.Id.Value;

    /// <summary>From 0 at the first time, 1 more each day; it grows only during the person's playing hours.</summary>
    public double DaysPlayed(int from, int to) => DaysPlayedUntil(Math.Max(from, to)) - DaysPlayedUntil(from);

    public int LevelAt(DesignData design, int time) => Math.Min((int)ProgressAt(time), design.PlayerLevels.Count);

    /// <summary>At the top it goes on at the pace of the last level.</summary>
    public long ExperienceAt(DesignData design, int time)
    {
        var from = Math.Min(LevelAt(design, time), design.PlayerLevels.Count - 1);
        return Needed(from) + (long)((ProgressAt(time) - from) * (Needed(from + 1) - Needed(from)));

        long Needed(int level) =>
            design.PlayerLevels.FirstOrDefault(each => each.Level == level)?.Needs(design.Constants.Experience) ?? 0;
    }

    /// <summary>The last moment at which they played, up to that time.</summary>
    public int LastSeenAt(int time)
    {
        while (!Type.IsPlayingAt(time))
            time -= time % Hour + 1 + Seed * 37 % (Hour / 2);
        return time;
    }

    /// <summary>The level, with the way to the next as its fraction. Nobody arrives at the very start of one.</summary>
    double ProgressAt(int time) =>
        Type.Level + Seed * 37 % 100 / 101.0 + DaysPlayed(ArrivalTime, time) / Type.DaysPerLevel;

    double DaysPlayedUntil(int time)
    {
        var hours = Type.PlayingHours();
        return time / Day + hours.Average(hour => Math.Clamp((time % Day - hour * Hour) / (double)Hour, 0, 1));
    }
}
