/*
 * Lets guilds compete through the same IContestants calls as players. The league lives in each
 * guild's LeagueState; until one is stored there, LeagueOf derives it from the level of a
 * simulated guild's type. Candidates offers the simulated guilds as rivals and takes their playing
 * time from the people who founded them.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;
using Kestrel.Tidewood.Server.Neighbours;

namespace Kestrel.Tidewood.Server.Tournaments;

sealed class GuildContestants(
    GuildStore guilds, GuildRoster roster, Neighbourhood neighbourhood, NeighbourGuilds neighbourGuilds) : IContestants
{
    /// <summary>A simulated guild starts a league higher for each level above this one.</summary>
    const int BeginnersLevel = 3;

    /// <summary>A guild earns whenever one of its founders plays.</summary>
    public IReadOnlyList<Candidate> Candidates
    {
        get
        {
            // Built once per read of Candidates and shared by the DaysPlayed functions below.
            // These run later, so a member without an entry here fails only when a guild's points
            // are calculated.
            var people = neighbourhood.All.ToDictionary(neighbour => neighbour.Type.Id);
            return
            [
                .. neighbourGuilds.All.Select(guild => new Candidate(guild.Id, guilds[guild.Id].Profile.Level,
                    (from, to) => guild.Type.Members.Average(member => people[member].DaysPlayed(from, to)))),
            ];
        }
    }

    public long? IdOf(Player player) => guilds.Of(player)?.Id;

    public RankingParam? Describe(long id) => guilds.Find(id)?.Profile is { } profile
        ? new()
        {
            Id = id, Name = profile.Name, Level = profile.Level, GuildVisualParam = profile.ToVisual(),
            CountryCode = profile.Country,
        }
        : null;

    /// <summary>
    /// A simulated guild of type level 5 starts in league 1 + 5 - 3 = 3. Level 1 gives -1, which
    /// LevelIn raises to 1; a guild without such a type starts in 1.
    /// </summary>
    public int LeagueOf(long id, TournamentType series) => guilds[id].Get<LeagueState>()
        .LevelIn(series, start: neighbourGuilds.TypeOf(id) is { } type ? 1 + type.Level - BeginnersLevel : 1);

    public void SetLeague(long id, TournamentType series, int level) =>
        guilds[id].Get<LeagueState>().Levels[series.Id] = level;

    public void SeatRival(long id, TournamentType series, int level)
    {
        if (!neighbourGuilds.HasRealMember(guilds[id]))
            SetLeague(id, series, level);
    }

    public IEnumerable<Recipient> RecipientsOf(long id) =>
        from player in roster.Members(guilds[id])
        where player.Profile.Neighbour is null
        select new Recipient(player.Id, IsPaid: !roster.IsInProbation(player));
}
