namespace Kestrel.Tidewood.Design.Events;

/// <summary>Finds a series by its event, and the other way round.</summary>
public static class TournamentRecords
{
    public static TournamentType TournamentOf(this DesignData design, TournamentKind kind) =>
        design.Tournaments.First(tournament => tournament.Kind == kind);

    /// <summary>Null for an event of another kind.</summary>
    public static TournamentType? TournamentOf(this DesignData design, EventType type) =>
        type is { Kind: EventKind.Tournament, EventTypeId: { } id } ? design.Tournaments.Find(new(id.Id)) : null;

    public static EventType EventOf(this DesignData design, TournamentType tournament) =>
        design.Events.First(type => design.TournamentOf(type)?.Id == tournament.Id);
}

public static class ThresholdRewardIndexFinder
{
    /// <summary>Of the first threshold that needs these points or more; their count if none does.</summary>
    public static int GetThresholdRewardIndex(
        this DesignData design, int eventBalancingId, int league, int thresholdRequirement)
    {
        var tournament = design.Events.Find(new(eventBalancingId)) is { } type ? design.TournamentOf(type) : null;
        return (tournament?.FindLeague(league)?.Threshold ?? [])
            .TakeWhile(threshold => threshold.TournamentPointsRequired < thresholdRequirement).Count();
    }
}

/// <summary>Each booster that a guild holds adds one percent to its points.</summary>
public static class TournamentBooster
{
    public static double Factor(long boosters) => boosters / 100.0;

    public static long Points(long points, long boosters) =>
        (long)Math.Round((1 + Factor(boosters)) * points, MidpointRounding.AwayFromZero);
}
