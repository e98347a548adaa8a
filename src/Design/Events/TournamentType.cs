namespace Kestrel.Tidewood.Design.Events;

public sealed record TournamentType : IRecord<TournamentType>
{
    /// <summary>The three series. Their leagues and their events have the same ids.</summary>
    public static readonly Id<TournamentType> Guild = new(1), Player = new(2), CruiseShip = new(33);

    public Id<TournamentType> Id { get; init; }
    public string Name { get; init; } = "";
    public TournamentKind Kind { get; init; }
    public PointsDefinition PointsDefinition { get; init; } = new();

    /// <summary>How many leagues make a tier, which shares one trophy.</summary>
    public int SubLeagueAmount { get; init; } = 3;

    /// <summary>Their sum is the happiness that scales a player's points.</summary>
    public IReadOnlyList<InventoryItemData> HappinessResourcesToConsider { get; init; } = [];

    /// <summary>The share of the time that was left at its opening in which a group grows to its final size.</summary>
    public double FillUpDelayTimeFactor { get; init; }

    /// <summary>Thresholds to reach before a player gets rivals.</summary>
    public int GetRankedAtThreshold { get; init; }

    /// <summary>From the lowest league up.</summary>
    public IReadOnlyList<TournamentLeague> League { get; init; } = [];

    /// <summary>The first league that promotes nobody. Those above it can't be reached.</summary>
    public int TopLeague => Math.Min(League.Count, League.TakeWhile(each => each.AmountPromotions > 0).Count() + 1);

    /// <summary>From 0.</summary>
    public static int TierOf(int level, int subLeagueAmount) =>
        subLeagueAmount == 0 ? 0 : (level - 1) / subLeagueAmount;

    public TournamentLeague? FindLeague(int level) => League.FirstOrDefault(league => league.LeagueOrderId == level);

    /// <summary>The league level, from 1, of the player's next tournament.</summary>
    public int LevelAfter(int level, int rank) =>
        Math.Clamp(level + League[level - 1].LevelChange(rank), 1, League.Count);
}

/// <summary>How a tournament's points are shown. They are no item.</summary>
public sealed record PointsDefinition
{
    public string Icon { get; init; } = "";
    public string TitleKey { get; init; } = "";
    public string DescriptionKey { get; init; } = "";
}

public sealed record TournamentLeague
{
    public int LeagueOrderId { get; init; }
    public int AmountPromotions { get; init; }
    public int AmountDemotions { get; init; }
    public int InitialGroupSize { get; init; }
    public int FinalGroupSize { get; init; }
    public int MissionLimit { get; init; }

    /// <summary>What a middling rival earns in a day.</summary>
    public int RivalPointsPerDay { get; init; }

    public IReadOnlyList<TournamentThreshold> Threshold { get; init; } = [];
    public IReadOnlyList<TournamentRanking> Ranking { get; init; } = [];

    public int ThresholdsReached(long points) => Threshold.Count(each => each.TournamentPointsRequired <= points);

    /// <summary>1 = rises, -1 = falls.</summary>
    public int LevelChange(int rank) =>
        rank <= AmountPromotions ? 1 : rank > FinalGroupSize - AmountDemotions ? -1 : 0;
}

public sealed record TournamentThreshold
{
    public int TournamentPointsRequired { get; init; }
    public ItemTransaction? ThresholdReward { get; init; }
}

public sealed record TournamentRanking
{
    public int StartRank { get; init; }
    public int EndRank { get; init; }
    public IReadOnlyList<ItemTransaction> RankReward { get; init; } = [];
}

public enum TournamentKind { Guild, Player, CruiseShip }
