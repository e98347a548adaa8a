namespace Kestrel.Tidewood.Design.Island;

/// <summary>Happy islanders work for less and win more points; unhappy ones do the opposite.</summary>
public static class Happiness
{
    /// <summary>1 at 0, towards 0 above, towards 6 below.</summary>
    public static double CostFactor(long happiness) => Math.Round(
        happiness >= 0 ? 1 / (0.017 * happiness + 1) : 10.5 / (0.014 * happiness - 2.1) + 6,
        3, MidpointRounding.AwayFromZero);

    public static double GetTournamentPointsFactor(long happiness) =>
        happiness <= 0 ? 1 / (1 - 0.017 * happiness) : 6 - 10.5 / (2.1 + 0.014 * happiness);

    public static long TournamentPoints(long points, long happiness) => points == 0
        ? 0
        : Math.Max(1, (long)Math.Round(points * GetTournamentPointsFactor(happiness), MidpointRounding.AwayFromZero));
}
