using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Neighbours;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Tournaments;

/// <summary>Whom a series ranks: players, or guilds.</summary>
interface IContestants
{
    /// <summary>The simulated ones.</summary>
    IReadOnlyList<Candidate> Candidates { get; }

    /// <summary>The id under which the player competes; null for a guild's series outside a guild.</summary>
    long? IdOf(Player player);

    /// <summary>A line of the ranking without rank and points; null for one who no longer exists.</summary>
    RankingParam? Describe(long id);

    int LeagueOf(long id, TournamentType series);

    void SetLeague(long id, TournamentType series, int level);

    /// <summary>Puts a rival into the league of their group, unless that would move a real player.</summary>
    void SeatRival(long id, TournamentType series, int level);

    /// <summary>The real players who get its letters.</summary>
    IEnumerable<Recipient> RecipientsOf(long id);
}

/// <summary>A simulated player or guild.</summary>
/// <param name="DaysPlayed">Between two times. It grows only during their playing hours.</param>
sealed record Candidate(long Id, int Level, Func<int, int, double> DaysPlayed);

/// <param name="IsPaid">Newcomers to a guild hear its results, but get no share.</param>
sealed record Recipient(long Player, bool IsPaid = true);

sealed class LeagueState : IPlayerState, IGuildState
{
    public static string Domain => "leagues";

    public Dictionary<Id<TournamentType>, int> Levels { get; init; } = [];

    /// <param name="start">The league until one is stored.</param>
    public int LevelIn(TournamentType series, int start) =>
        Math.Clamp(Levels.GetValueOrDefault(series.Id, start), 1, series.League.Count);
}

sealed class PlayerContestants(DesignData design, Clock clock, Players players, Neighbourhood neighbourhood)
    : IContestants
{
    /// <summary>A simulated person has risen by a league every so many levels.</summary>
    const int LevelsPerLeague = 4;

    public IReadOnlyList<Candidate> Candidates =>
        [.. neighbourhood.All.Select(each => new Candidate(each.Id, each.LevelAt(design, clock.Now), each.DaysPlayed))];

    public long? IdOf(Player player) => player.Id;

    public RankingParam? Describe(long id) => players.Peek(id)?.Profile is { } profile
        ? new()
        {
            Id = id, Name = profile.Name, Level = profile.Level, Visual = profile.ToVisual(),
            CountryCode = profile.Country,
        }
        : null;

    public int LeagueOf(long id, TournamentType series)
    {
        var player = players.Peek(id)!;
        var start = player.Profile.Neighbour is null ? 1 : player.Profile.Level / LevelsPerLeague;
        return player.Get<LeagueState>().LevelIn(series, start);
    }

    public void SetLeague(long id, TournamentType series, int level)
    {
        var player = players[id];
        if (level > LeagueOf(id, series))
            player.Report(new LeagueReached(level));
        player.Get<LeagueState>().Levels[series.Id] = level;
    }

    public void SeatRival(long id, TournamentType series, int level) =>
        players.Peek(id)?.Get<LeagueState>().Levels[series.Id] = level;

    public IEnumerable<Recipient> RecipientsOf(long id) => [new(id)];
}

/// <summary>The one place where the series differ in whom they rank.</summary>
sealed class Contestants(PlayerContestants players, GuildContestants guilds)
{
    public IContestants Of(TournamentType series) => series.Kind == TournamentKind.Player ? players : guilds;
}
