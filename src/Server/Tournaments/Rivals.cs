using Kestrel.Tidewood.Server.Core;
using static Kestrel.Tidewood.Design.TimeUnits;

namespace Kestrel.Tidewood.Server.Tournaments;

/// <summary>
/// The simulated members of a group. Their points follow from the time alone, so they cost nothing while nobody looks.
/// </summary>
static class Rivals
{
    const double Weakest = .2, Strongest = 2;

    /// <summary>By so many levels chance may move a candidate closer to the founder of a group.</summary>
    const int LevelSpread = 8;

    /// <summary>
    /// Candidates of about that level. Every group gets the whole range of strengths, more of them weak than strong,
    /// so that none is much easier to win than another.
    /// </summary>
    public static List<Rival> Draw(IEnumerable<Candidate> candidates, int level, int count, long seed)
    {
        var random = new PlayerRandom { State = (ulong)seed };
        var chosen = candidates.OrderBy(each => Math.Abs(each.Level - level) + LevelSpread * random.NextDouble())
            .Take(count).ToArray();
        var rivals = chosen.OrderBy(_ => random.Next()).Select((each, place) => new Rival(each.Id, Math.Round(
            double.Lerp(Weakest, Strongest, Math.Pow((place + random.NextDouble()) / chosen.Length, 1.5)), 3)))
            .ToArray();
        random.Shuffle(rivals);
        return [.. rivals];
    }

    /// <summary>They earn during their own playing hours, and have good days and bad ones.</summary>
    public static int PointsAt(int time, Tournament tournament, Group group, Rival rival, Candidate habits)
    {
        var form = new PlayerRandom { State = (ulong)(group.Id << 32 | rival.Id) };
        var until = Math.Min(time, tournament.Run.End);
        var days = 0.0;
        for (long day = tournament.Run.Start; day < until; day += Day)
            days += habits.DaysPlayed((int)day, (int)Math.Min(day + Day, until)) * (.5 + form.NextDouble());
        return (int)(days * rival.Strength * tournament.League(group.League).RivalPointsPerDay);
    }
}
