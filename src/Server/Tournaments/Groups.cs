using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Tournaments;

/// <summary>
/// Puts those who have enough points into groups, and ranks them. A group starts small; real contestants of its league
/// join while it has room, and rivals fill it up over time.
/// </summary>
sealed class Groups(Clock clock, ScoreTable scores, Contestants contestants)
{
    /// <summary>Finds one at the first call with enough points; null before.</summary>
    public Group? Of(Tournament tournament, Score score)
    {
        if (score.Group is { } id)
            return scores.GroupById(id);
        if (!tournament.IsRanked(score))
            return null;
        var group = scores.NewestGroup(tournament, score.League) is { } open && HasRoom(tournament, open, score)
            ? open
            : Open(tournament, score);
        scores.Store(tournament, score with { Group = group.Id });
        return group;
    }

    /// <summary>From the first place down. At equal points a real contestant is ahead of a rival.</summary>
    public List<RankingParam> Ranking(Tournament tournament, Group group)
    {
        var ranked = contestants.Of(tournament.Type);
        var real = scores.In(group);
        var simulated = Present(tournament, group, real.Count).Join(
            ranked.Candidates, rival => rival.Id, habits => habits.Id, (rival, habits) =>
                new Score(rival.Id, group.League, Rivals.PointsAt(clock.Now, tournament, group, rival, habits)));

        var lines = new List<RankingParam>();
        foreach (var score in real.Concat(simulated).OrderByDescending(score => score.Points))
            if (ranked.Describe(score.Contestant) is { } line)
                lines.Add(new(line) { Rank = lines.Count + 1, Points = score.Points });
        return lines;
    }

    Group Open(Tournament tournament, Score founder)
    {
        var ranked = contestants.Of(tournament.Type);
        var rivals = Rivals.Draw(
            ranked.Candidates.Where(each => each.Id != founder.Contestant), ranked.Describe(founder.Contestant)!.Level,
            tournament.League(founder.League).FinalGroupSize - 1, (long)tournament.Run.Id << 32 | founder.Contestant);
        foreach (var rival in rivals)
            ranked.SeatRival(rival.Id, tournament.Type, founder.League);
        return scores.AddGroup(tournament, founder.League, clock.Now, rivals);
    }

    /// <summary>A newcomer takes the place of a rival whom nobody has seen yet.</summary>
    bool HasRoom(Tournament tournament, Group group, Score newcomer)
    {
        var real = scores.In(group).Count;
        return real + Present(tournament, group, real).Count() < tournament.League(group.League).FinalGroupSize
            && group.Rivals.All(rival => rival.Id != newcomer.Contestant);
    }

    IEnumerable<Rival> Present(Tournament tournament, Group group, int realMembers)
    {
        var league = tournament.League(group.League);
        var fillUpTime = (tournament.Run.End - group.Opened) * tournament.Type.FillUpDelayTimeFactor;
        var share = fillUpTime > 0 ? Math.Clamp((clock.Now - group.Opened) / fillUpTime, 0, 1) : 1;
        var size = (int)double.Lerp(league.InitialGroupSize, league.FinalGroupSize, share);
        return group.Rivals.Take(Math.Min(size - 1, league.FinalGroupSize - realMembers));
    }
}
