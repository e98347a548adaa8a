namespace Kestrel.Tidewood.Game.Profile.Leaderboards;

/// <summary>The stretch of a board that is held in memory. It slides along as pages are added at either end.</summary>
sealed class LeaderboardWindow
{
    public const int SingleRequestSize = 100;

    const int MaxDataCount = 2 * SingleRequestSize;

    /// <summary>In ascending rank. Each change makes a new list.</summary>
    public IReadOnlyList<LeaderboardEntryCellViewData> Rows { get; set; } = [];

    /// <summary>How many entries the whole board has.</summary>
    public int MaxRankingSize { get; set; }

    public bool DoesDataIncludeRank1 => Rows is [{ Rank: 1 }, ..];

    int LastRank => Rows is [.., var last] ? last.Rank : 0;

    /// <param name="isDownward">Towards the higher ranks.</param>
    public bool IsMoreDataAvailableInScrollDirection(bool isDownward) =>
        isDownward ? LastRank < MaxRankingSize : !DoesDataIncludeRank1;

    public int GetStartRankToRequest(bool isDownward, int lastVisibleRank) =>
        Math.Max(1, isDownward ? Math.Min(LastRank + 1, MaxRankingSize) : lastVisibleRank - SingleRequestSize);

    /// <summary>-1 if it isn't held.</summary>
    public int IndexOfRank(int rank) => Rows.ToList().FindIndex(row => row.Rank == rank);

    /// <summary>False if the page doesn't touch the rows, and so has replaced them.</summary>
    public bool AddNewData(IReadOnlyList<LeaderboardEntryCellViewData> page, bool isInFront)
    {
        var surplus = Rows.Count + page.Count > MaxDataCount ? page.Count : 0;
        List<LeaderboardEntryCellViewData> kept = [.. isInFront ? Rows.SkipLast(surplus) : Rows.Skip(surplus)];
        if (kept is [] || page is [] || page[0].Rank > kept[^1].Rank + 1 || page[^1].Rank < kept[0].Rank - 1)
        {
            Rows = page;
            return false;
        }
        Rows = isInFront
            ? [.. page.Where(row => row.Rank < kept[0].Rank), .. kept]
            : [.. kept, .. page.Where(row => row.Rank > kept[^1].Rank)];
        return true;
    }
}
