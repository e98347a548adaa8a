/*
 * Builds the letters that tell a player or guild of a reached threshold or a final result, with
 * the rewards attached. Both methods choose the message type by the tournament's kind: players
 * have their own, cruise ships theirs, and other kinds get the general guild message. Title and
 * body are separate types that repeat the same ids, so a change to one usually belongs in the
 * other. Nothing is stored or sent here; the caller gets the finished letter.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Inbox;
using static Kestrel.Tidewood.Protocol.InboxMessageType;

namespace Kestrel.Tidewood.Server.Tournaments;

/// <summary>The letters that pay thresholds and results.</summary>
static class TournamentLetters
{
    /// <summary>
    /// The index counts from 0 in the league's thresholds, and one outside that list throws.
    /// </summary>
    public static Letter Threshold(Tournament tournament, int league, int index)
    {
        var (run, host) = (tournament.Run.Id, tournament.Run.Event.Value);
        // League() caps a level above the top, but the letter keeps the level it was given: with 5
        // leagues and level 7, the threshold is that of league 5 while LeagueLevel says 7.
        var threshold = tournament.League(league).Threshold[index];
        // Letters number thresholds from 1, so index 0 becomes id 1.
        var (points, id) = (threshold.TournamentPointsRequired, index + 1);
        var letter = tournament.Type.Kind == TournamentKind.Player
            ? new Letter(PlayerEventThresholdMessage)
            {
                Title = new InboxMessagePlayerEventThresholdTitleParam
                {
                    EventId = run, BalancingId = host, LeagueLevel = league, Threshold = points, ThresholdId = id,
                },
                Body = new InboxMessagePlayerEventThresholdBodyParam
                {
                    EventId = run, BalancingId = host, LeagueLevel = league, Threshold = points, ThresholdId = id,
                },
            }
            : new Letter(IsCruise(tournament) ? GuildEventCruiseShipThresholdMessage : GuildEventThresholdMessage)
            {
                Title = new InboxMessageGuildEventThresholdTitleParam
                {
                    EventId = run, BalancingId = host, LeagueLevel = league, Threshold = points, ThresholdId = id,
                },
                Body = new InboxMessageGuildEventThresholdBodyParam
                {
                    EventId = run, BalancingId = host, LeagueLevel = league, Threshold = points, ThresholdId = id,
                },
            };
        // A threshold without a reward still gives a letter, with no attachments.
        return letter with { Attachments = threshold.ThresholdReward is { } reward ? [reward] : [] };
    }

    /// <summary>
    /// The change of league is signed: going from 3 to 4 gives 1, from 4 to 3 gives -1, and staying
    /// gives 0.
    /// </summary>
    public static Letter Result(
        Tournament tournament, int league, int rank, int nextLeague, IReadOnlyList<RankingParam> ranking)
    {
        var (run, host, end) = (tournament.Run.Id, tournament.Run.Event.Value, tournament.Run.End);
        var letter = tournament.Type.Kind == TournamentKind.Player
            ? new Letter(PlayerEventCompletedMessage)
            {
                Title = new InboxMessagePlayerEventCompletedTitleParam
                {
                    EventId = run, BalancingId = host, LeagueLevel = league,
                },
                Body = new InboxMessagePlayerEventCompletedBodyParam
                {
                    EventId = run, BalancingId = host, LeagueLevel = league, Rank = rank, Ranking = { ranking },
                    PlayerLeagueLevel = nextLeague, PlayerLeagueLevelChange = nextLeague - league, EventEndTime = end,
                },
            }
            : new Letter(IsCruise(tournament) ? GuildEventCruiseShipCompletedMessage : GuildEventCompletedMessage)
            {
                Title = new InboxMessageGuildEventCompletedTitleParam
                {
                    EventId = run, BalancingId = host, LeagueLevel = league,
                },
                Body = new InboxMessageGuildEventCompletedBodyParam
                {
                    EventId = run, BalancingId = host, LeagueLevel = league, Rank = rank, Ranking = { ranking },
                    GuildLeagueLevel = nextLeague, GuildLeagueLevelChange = nextLeague - league, EventEndTime = end,
                },
            };
        // Both ends of a range count, and rewards of overlapping ranges add up: rank 3 matches 1
        // to 3 as well as 3 to 5. A rank outside the ranges gets a letter without attachments.
        var prizes = tournament.League(league).Ranking.Where(each => each.StartRank <= rank && rank <= each.EndRank);
        return letter with { Attachments = [.. prizes.SelectMany(each => each.RankReward)] };
    }

    static bool IsCruise(Tournament tournament) => tournament.Type.Kind == TournamentKind.CruiseShip;
}
