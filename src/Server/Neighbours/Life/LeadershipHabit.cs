using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds.Membership;

namespace Kestrel.Tidewood.Server.Neighbours.Life;

/// <summary>
/// A simulated member to whom a real player's guild has fallen hands it back as soon as one can take it.
/// </summary>
sealed class LeadershipHabit(NeighbourGuilds guilds, LeadershipFeature leadership, NeighbourActs acts)
    : Feature, IGuildHabit
{
    public void Play(GuildRound round)
    {
        if (round.Leader is { } leader && guilds.TypeOf(round.Guild.Id) is null
            && leadership.ActiveHeir(round.Guild) is { } heir
            && round.RealMembers.Any(member => member.Id == heir.Player))
            acts.Do(leader, new AssignPlayerToGuildRoleRequest
            {
                GuildId = round.Guild.Id, PlayerIdToAssign = heir.Player, Role = GuildRoleType.Leader,
            });
    }
}
