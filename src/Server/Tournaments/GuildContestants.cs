using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Tournaments;

sealed class GuildContestants(GuildStore guilds) : IContestants
{
    public IReadOnlyList<Candidate> Candidates => [];

    public long? IdOf(Player player) => guilds.Of(player)?.Id;

    public RankingParam? Describe(long id) => guilds.Exists(id) ? new() { Id = id } : null;

    public LeagueState LeaguesOf(long id) => guilds[id].Get<LeagueState>();

    public void SetLeague(long id, TournamentType series, int level) => LeaguesOf(id).Levels[series.Id] = level;

    public IEnumerable<Recipient> RecipientsOf(long id) => [];
}
