namespace Kestrel.Tidewood.Design.Events;

/// <summary>How far a player is in a season. Each track is claimed in order, and judged by itself.</summary>
/// <param name="LastFree">The points of the last threshold whose free reward was claimed.</param>
/// <param name="LastPremium">The same for the track of the pass.</param>
public readonly record struct SeasonStanding(long Points, int LastFree, int LastPremium, bool HasPass)
{
    /// <summary>In place of points: no threshold.</summary>
    public const int None = -1;

    public bool HasReached(SeasonThreshold threshold) => Points >= threshold.RequiredPoints;

    public bool IsFreeUnclaimed(SeasonThreshold threshold) => threshold.RequiredPoints > LastFree;

    /// <summary>False without the pass, and for the vault, which is paid out when the season ends.</summary>
    public bool IsPremiumUnclaimed(SeasonThreshold threshold) =>
        HasPass && threshold is { IsVaultLevel: false, ThresholdPassReward.Count: > 0 }
        && threshold.RequiredPoints > LastPremium;

    public bool HasUnclaimed(SeasonThreshold threshold) => IsFreeUnclaimed(threshold) || IsPremiumUnclaimed(threshold);

    /// <summary>All that is reached and not claimed.</summary>
    public IEnumerable<ItemTransaction> Claimable(SeasonFestivalType season)
    {
        var reached = season.Threshold.Where(HasReached).ToList();
        return reached.Where(IsFreeUnclaimed).Select(threshold => threshold.ThresholdReward).OfType<ItemTransaction>()
            .Concat(reached.Where(IsPremiumUnclaimed).SelectMany(threshold => threshold.ThresholdPassReward));
    }
}

public static class Seasons
{
    /// <summary>Null for an event of another kind.</summary>
    public static SeasonFestivalType? SeasonOf(this DesignData design, EventType? type) =>
        type is { Kind: EventKind.SeasonFestival, EventTypeId: { } season }
            ? design.SeasonFestivals.Find(new(season.Id))
            : null;
}
