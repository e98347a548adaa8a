using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;
using Kestrel.Tidewood.Server.Neighbours;

namespace Kestrel.Tidewood.Server.Tournaments;

sealed class GuildContestants(
    GuildStore guilds, GuildRoster roster, Neighbourhood neighbourhood, NeighbourGuilds neighbourGuilds) : IContestants
{
    /// <summary>A guild earns whenever one of its founders plays.</summary>
    public IReadOnlyList<Candidate> Candidates
    {
        get
        {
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

    public LeagueState LeaguesOf(long id) => guilds[id].Get<LeagueState>();

    public void SetLeague(long id, TournamentType series, int level) => LeaguesOf(id).Levels[series.Id] = level;

    public IEnumerable<Recipient> RecipientsOf(long id) =>
        from player in roster.Members(guilds[id])
        where player.Profile.Neighbour is null
        select new Recipient(player.Id, IsPaid: !roster.IsInProbation(player));
}
