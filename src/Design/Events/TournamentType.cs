namespace Kestrel.Tidewood.Design.Events;

public sealed record TournamentType : IRecord<TournamentType>
{
    public Id<TournamentType> Id { get; init; }
    public string Name { get; init; } = "";
    public TournamentKind Kind { get; init; }
    public int LeagueId { get; init; }
    public double FillUpDelayTimeFactor { get; init; }

    /// <summary>Thresholds to reach before a player gets rivals.</summary>
    public int GetRankedAtThreshold { get; init; }

    /// <summary>From the lowest league up.</summary>
    public IReadOnlyList<TournamentLeague> League { get; init; } = [];
}

public sealed record TournamentLeague
{
    public int LeagueOrderId { get; init; }
    public int AmountPromotions { get; init; }
    public int AmountDemotions { get; init; }
    public int InitialGroupSize { get; init; }
    public int FinalGroupSize { get; init; }
    public int MissionLimit { get; init; }
    public IReadOnlyList<TournamentThreshold> Threshold { get; init; } = [];
    public IReadOnlyList<TournamentRanking> Ranking { get; init; } = [];
}

public sealed record TournamentThreshold
{
    public int TournamentPointsRequired { get; init; }
    public ItemAmount? ThresholdReward { get; init; }
}

public sealed record TournamentRanking
{
    public int StartRank { get; init; }
    public int EndRank { get; init; }
    public IReadOnlyList<ItemAmount> RankReward { get; init; } = [];
}

public enum TournamentKind { Guild, Player, CruiseShip }
