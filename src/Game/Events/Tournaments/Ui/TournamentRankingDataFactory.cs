/*
 * Turns the ranking lines of a tournament into the entries that
 * TournamentRankingScrollerController shows. GetTournamentRankingEntryData finds the tournament
 * and its league, makes an entry of each line, and on request puts a heading before the first
 * place of each prize group. Headings are placed by position and not by comparing ranks, so the
 * lines must come in order of rank, from 1 and without gaps. If the tournament or league is
 * missing, an error is logged and the list is empty.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Ui;

/// <summary>One line of a ranking: a player or guild, or the heading of the places that get the same prizes.</summary>
public sealed record TournamentRankingEntryData
{
    public int Rank { get; init; }
    public long Id { get; init; }
    public string Name { get; init; } = "";
    public long Points { get; init; }
    public string CountryCode { get; init; } = "";
    public CustomizableProfilePictureData CustomizableProfilePictureData { get; init; }
    public PromotionType PromotionType { get; init; }

    /// <summary>The line of the player, or of the player's guild.</summary>
    public bool IsForOwnPlayer { get; init; }

    /// <summary>
    /// Tells the two uses of this record apart. The factory fills only the two properties below for
    /// a heading and leaves the others at their defaults, and the list picks its cell by this flag.
    /// </summary>
    public bool IsRewardGroupEntry { get; init; }
    public LocalizerParams? RewardGroupTitle { get; init; }
    public IReadOnlyList<ItemTransaction> RewardGroupRewards { get; init; } = [];
}

public sealed class TournamentRankingDataFactory(Toolbox tools)
{
    /// <summary>
    /// How many groups have a translated title: indices 0 to 4 use the keys tournament.prizes.1 to
    /// tournament.prizes.5.
    /// </summary>
    const int RewardGroupTitles = 5;

    /// <summary>Promotion wins where the zones overlap.</summary>
    public static PromotionType GetPromotionType(
        int rank, int amountOfPromotions, int amountOfDemotions, int maxRank) =>
        rank <= amountOfPromotions ? PromotionType.Promoted
        : amountOfDemotions > 0 && rank > maxRank - amountOfDemotions ? PromotionType.Demoted
        : PromotionType.Unchanged;

    /// <summary>
    /// Returns a new list that the caller may change. The league decides both the promotion zones
    /// and the prize groups, so it must be the one that the lines were ranked in.
    /// </summary>
    public List<TournamentRankingEntryData> GetTournamentRankingEntryData(
        IEnumerable<RankingParam> rankingParams, Id<TournamentType> tournamentBalancingId, int leagueId,
        bool addRewardGroupRankingEntries)
    {
        var id = tournamentBalancingId.Value;
        if (tools.Get<IBalancingDataService>().Current.Tournaments.Find(tournamentBalancingId) is not { } tournament)
            return Nothing($"Did not find tournament balancing for id {id}");
        if (tournament.FindLeague(leagueId) is not { } league)
            return Nothing($"Did not find tournament league for in tournament id {id}, leagueId {leagueId}");
        var entries = rankingParams.Select(line => GetDefaultRankingEntryData(line, tournament.Kind, league)).ToList();
        if (!addRewardGroupRankingEntries) return entries;
        // StartRank - 1 is the place in the list without headings, and index adds the headings
        // already put in before it. Groups that start at ranks 1, 2 and 4 go to positions 0, 2 and
        // 5: heading, 1, heading, 2, 3, heading, 4. This holds only while the groups are sorted by
        // StartRank. A group that starts beyond the last line gets its heading at the end, and a
        // negative position is left out.
        foreach (var (index, group) in league.Ranking.Index())
            if (group.StartRank - 1 + index is >= 0 and var position)
                entries.Insert(Math.Min(position, entries.Count), GetRewardGroupRankingEntryData(group, index));
        return entries;
    }

    static List<TournamentRankingEntryData> Nothing(string error)
    {
        Log.Error<TournamentRankingDataFactory>(error);
        return [];
    }

    /// <summary>
    /// From the sixth group on there is no translated title: an error is logged and the heading
    /// reads RewardGroup_6 and so on, but its prizes still show.
    /// </summary>
    static TournamentRankingEntryData GetRewardGroupRankingEntryData(TournamentRanking group, int index)
    {
        var hasTitle = index < RewardGroupTitles;
        if (!hasTitle)
            Log.Error<TournamentRankingDataFactory>($"Did not find ranking reward group title for index {index}");
        return new()
        {
            IsRewardGroupEntry = true, RewardGroupRewards = group.RankReward,
            RewardGroupTitle = hasTitle
                ? LocalizerParams.CreateText($"tournament.prizes.{index + 1}")
                : LocalizerParams.CreateUnlocalizedPlainText($"RewardGroup_{index + 1}"),
        };
    }

    /// <summary>
    /// The zones are measured against the league's FinalGroupSize, not the number of lines
    /// received. With 5 promotions, 5 demotions and a size of 50, rank 5 is promoted, rank 45
    /// unchanged and rank 46 demoted.
    /// </summary>
    TournamentRankingEntryData GetDefaultRankingEntryData(
        RankingParam line, TournamentKind kind, TournamentLeague league)
    {
        var isPlayer = kind == TournamentKind.Player;
        // Line ids are player ids in a player tournament and guild ids otherwise, so the own id
        // has to be of the same sort. Without a guild, -1 takes its place.
        var ownId = isPlayer
            ? tools.Get<IPlayerService>().PlayerId.Current
            : tools.Get<IGuildService>().CurrentGuild?.GuildId ?? -1;
        return new()
        {
            Rank = line.Rank, Id = line.Id, Name = line.Name, Points = line.Points, CountryCode = line.CountryCode,
            IsForOwnPlayer = line.Id == ownId,
            CustomizableProfilePictureData = isPlayer ? new(line.Visual) : new(line.GuildVisualParam),
            PromotionType =
                GetPromotionType(line.Rank, league.AmountPromotions, league.AmountDemotions, league.FinalGroupSize),
        };
    }
}
