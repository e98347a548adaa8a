/*
 * Checks that each tournament belongs to one event, that its leagues are in order and that they
 * have enough thresholds, then passes each league to CheckLeague for its points, group size and
 * prizes.
 */
using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Every league can be played, and every place has a prize.</summary>
static class TournamentCheck
{
    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var series in design.Tournaments)
        {
            report.If(design.Events.Count(type => design.TournamentOf(type) == series) != 1,
                series, nameof(series.Name), "exactly one event must name this tournament");
            // The id must be the position plus one: ids 1, 3 fail at index 1, where 2 is expected.
            report.If(series.League.Count == 0 || series.League.Where((each, i) => each.LeagueOrderId != i + 1).Any(),
                series, nameof(series.League), "leagues are numbered 1, 2, 3 …");
            report.If(series.League.Any(each => each.Threshold.Count < series.GetRankedAtThreshold),
                series, nameof(series.GetRankedAtThreshold), "a league has fewer thresholds than that");
            foreach (var league in series.League) CheckLeague(league, report);
        }
    }

    static void CheckLeague(TournamentLeague league, ContentReport report)
    {
        // The 0 in front makes the first threshold need more than 0 points. Thresholds 100, 100
        // give the pairs (0, 100) and (100, 100), and the second is reported.
        var points = league.Threshold.Select(threshold => threshold.TournamentPointsRequired).Prepend(0).ToList();
        report.If(points.Zip(points.Skip(1)).Any(pair => pair.First >= pair.Second),
            league, nameof(league.Threshold), "each threshold needs more points than the one before");
        report.If(league.InitialGroupSize < 1 || league.InitialGroupSize > league.FinalGroupSize,
            league, nameof(league.InitialGroupSize), "a group starts with 1 to finalGroupSize members");
        // Both ends of a range count: 1–3 with 3–5 covers rank 3 twice, and 1–3 with 5–8 leaves
        // out rank 4. Max keeps Range from throwing on a negative size.
        report.If(Enumerable.Range(1, Math.Max(0, league.FinalGroupSize)).Any(rank =>
                league.Ranking.Count(each => each.StartRank <= rank && rank <= each.EndRank) != 1),
            league, nameof(league.Ranking), "each place belongs to exactly one group of prizes");
    }
}
