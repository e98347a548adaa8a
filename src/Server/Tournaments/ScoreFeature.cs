/*
 * Keeps the points of contestants while a tournament runs and settles them when it ends. Add
 * stores a new total, has Groups find a group and sends letters for thresholds; Ranking reads the
 * same scores page by page. The first points schedule the job that calls End, which ranks each
 * group, moves real contestants to their next league, sends the results and deletes the scores.
 * Contestants decides whether an id means a player or a guild, so the steps are the same for both.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Inbox;

namespace Kestrel.Tidewood.Server.Tournaments;

/// <summary>A tournament from the first point to the results, the same for all three series.</summary>
sealed class ScoreFeature(
    DesignData design, Clock clock, Calendar calendar, Schedule schedule, InboxFeature inbox, ScoreTable scores,
    Groups groups, Contestants contestants) : Feature, IEventPoints
{
    const string EndJob = "endTournament";
    const int PageSize = 50;

    /// <summary>
    /// Tournament.Of gives null for a run of another kind of event, and OfType drops those.
    /// </summary>
    IEnumerable<Tournament> AllRunning =>
        calendar.Running.Select(run => Tournament.Of(design, run)).OfType<Tournament>();

    public Tournament? Running(TournamentKind kind) => AllRunning.FirstOrDefault(each => each.Type.Kind == kind);

    public Tournament RequireRunning(int runId) =>
        Tournament.Of(design, calendar.RequireRunning(runId)) ?? throw new Refused(StatusCode.InvalidEventId);

    /// <summary>Sends a letter for each threshold that is passed, and returns the new total.</summary>
    public EventPointsParam Add(Tournament tournament, long contestant, long points)
    {
        var before = ScoreOf(tournament, contestant);
        // The sum is limited before the cast: 2,147,483,000 + 1,000 becomes 2,147,483,647 instead
        // of a negative number.
        var after = SetPoints(tournament, before, (int)Math.Min(int.MaxValue, before.Points + points));
        // Must follow SetPoints, because the new total decides whether the contestant is ranked.
        // Groups stores its own copy with the group id; the score held here lacks a new id, so
        // storing it again would lose the group.
        groups.Of(tournament, after);
        var league = tournament.League(after.League);
        // A query, not a list: it is run again for each threshold passed. Guild members in
        // probation are left out.
        var recipients = contestants.Of(tournament.Type).RecipientsOf(contestant).Where(each => each.IsPaid);
        var reached = league.ThresholdsReached(after.Points);
        // With 2 thresholds reached before and 4 after, letters go out for the indexes 2 and 3. A
        // gain that passes none sends nothing.
        for (var index = league.ThresholdsReached(before.Points); index < reached; index++)
            foreach (var recipient in recipients)
                inbox.Send(recipient.Player, TournamentLetters.Threshold(tournament, after.League, index));
        return ToParam(tournament, after);
    }

    /// <summary>For sample worlds: enough to be ranked, without the letters of the thresholds.</summary>
    public void GiveHeadStart(Tournament tournament, long contestant)
    {
        // Replaces the points rather than adding to them. Thresholds of 100, 200 and 600 give 900
        // / 3 = 300; the divisor stays 3 even if a league has fewer. Add later compares with this
        // total, so thresholds below it get no letter afterwards.
        var score = ScoreOf(tournament, contestant);
        var steps = tournament.League(score.League).Threshold.Take(3);
        SetPoints(tournament, score, steps.Sum(step => step.TournamentPointsRequired) / 3);
    }

    public IEnumerable<EventPointsParam> PointsOf(Player player) =>
        from tournament in AllRunning
        let contestant = contestants.Of(tournament.Type).IdOf(player)
        where contestant is not null
        select ToParam(tournament, ScoreOf(tournament, contestant.Value));

    /// <summary>
    /// A run that was moved needs its job at the new end, which the first points had set to the old
    /// one.
    /// </summary>
    public override void OnFact(Player player, Fact fact)
    {
        if (fact is EventMoved { Run: var run } && Tournament.Of(design, run) is not null)
            schedule.Set(EndJob, run.Id, run.End);
    }

    [Command(CommandCode.EventRankingInfo)]
    EventRankingInfoResponse Ranking(Player player, EventRankingInfoRequest request)
    {
        var tournament = RequireRunning(request.EventId);
        if (request.Offset < 0)
            throw new Refused(StatusCode.InvalidData);
        // Outside a guild there is nobody to rank, so the answer carries only the event's id.
        if (contestants.Of(tournament.Type).IdOf(player) is not { } contestant)
            return new() { EventId = request.EventId };

        var score = ScoreOf(tournament, contestant);
        // Looking can change state: a contestant with enough points but no group yet is put into
        // one here. Without enough points the list stays empty.
        var lines = groups.Of(tournament, score) is { } group ? groups.Ranking(tournament, group) : [];
        // Offset counts lines, not pages: 50 yields the ranks 51 to 100, and one beyond the end
        // yields an empty page.
        return new()
        {
            EventId = request.EventId,
            Points = ToParam(tournament, score),
            Ranking = new()
            {
                EventId = request.EventId, Level = score.League, PageSize = PageSize,
                Position = { lines.Skip(request.Offset).Take(PageSize) },
            },
        };
    }

    /// <summary>The scores go in the same step as the letters come, so nothing is paid twice.</summary>
    [Job(EndJob)]
    void End(long runId)
    {
        // A disabled run sends no results and moves nobody, but its scores are still deleted
        // below.
        if (Tournament.Of(design, calendar.Find((int)runId)) is { Run.IsDisabled: false } tournament)
        {
            // Designers may have made the run longer.
            if (tournament.Run.End > clock.Now)
            {
                schedule.Set(EndJob, runId, tournament.Run.End);
                return;
            }
            // Gives a group to those who have enough points but none yet, such as after a head
            // start; the others drop out. ToList completes this for everyone before the first
            // results go out, or a contestant could still join a group already settled.
            var ranked = scores.In(tournament).Select(score => groups.Of(tournament, score)).OfType<Group>();
            foreach (var group in ranked.DistinctBy(group => group.Id).ToList())
                SendResults(tournament, group);
        }
        scores.Delete(runId);
    }

    void SendResults(Tournament tournament, Group group)
    {
        var ranked = contestants.Of(tournament.Type);
        var ranking = groups.Ranking(tournament, group);
        var league = tournament.League(group.League).LeagueOrderId;
        // Keeps the real contestants only; rivals get no new league here. Their lines still count
        // for the rank, so a guild behind one rival is second, and the letter shows the whole
        // ranking.
        foreach (var line in ranking.IntersectBy(scores.In(group).Select(score => score.Contestant), line => line.Id))
        {
            var next = tournament.Type.LevelAfter(league, line.Rank);
            ranked.SetLeague(line.Id, tournament.Type, next);
            var letter = TournamentLetters.Result(tournament, league, line.Rank, next, ranking);
            // Newcomers read the same result, but the attachments are removed from their copy.
            foreach (var (player, isPaid) in ranked.RecipientsOf(line.Id))
                inbox.Send(player, isPaid ? letter : letter with { Attachments = [] });
        }
    }

    /// <summary>
    /// A contestant without a score gets a new one in their current league. It is not stored until
    /// SetPoints, and from then on its league stays fixed for this run.
    /// </summary>
    Score ScoreOf(Tournament tournament, long contestant) => scores.Find(tournament, contestant)
        ?? new(contestant, contestants.Of(tournament.Type).LeagueOf(contestant, tournament.Type));

    Score SetPoints(Tournament tournament, Score score, int points)
    {
        // Zero means these are the first points, so the end is scheduled now. Without the job,
        // nobody would get results and the scores would remain.
        if (score.Points == 0)
            schedule.Set(EndJob, tournament.Run.Id, tournament.Run.End);
        // The record is copied, so callers must go on with the returned score; theirs still has
        // the old points.
        scores.Store(tournament, score = score with { Points = points });
        return score;
    }

    static EventPointsParam ToParam(Tournament tournament, Score score) =>
        new() { EventId = tournament.Run.Id, Level = score.League, Points = score.Points };
}
