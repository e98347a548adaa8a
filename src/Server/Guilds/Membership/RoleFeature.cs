using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

/// <summary>Promotes and demotes by one step, and kicks. Each takes the right for the member's present role.</summary>
sealed class RoleFeature(
    Players players, GuildRoster roster, MembershipFeature membership, LeadershipFeature leadership) : Feature
{
    [Command(CommandCode.AssignPlayerToGuildRole)]
    AssignPlayerToGuildRoleResponse Assign(Player player, AssignPlayerToGuildRoleRequest request)
    {
        var guild = roster.Require(player).Named(request.GuildId);
        if (request.PlayerIdToAssign == player.Id || guild.Members.Find(request.PlayerIdToAssign) is not { } member)
            throw new Refused(StatusCode.InvalidPlayerId);
        roster.Require(player, RightFor(member.Role, request.Role));
        if (request.Role == GuildRoleType.CoLeader && guild.Members.With(GuildRoleType.CoLeader) != null)
            throw new Refused(StatusCode.GuildRoleAlreadyAssigned);

        if (request.Role == GuildRoleType.Outsider)
        {
            var kicked = players[member.Player];
            kicked.Push(RoleNews.Of(guild, kicked.Id, request.Role, membership.Remove(guild, kicked, player)));
        }
        else
            leadership.SetRole(guild, member, request.Role, by: player.Id);
        return new();
    }

    static GuildAction RightFor(GuildRoleType present, GuildRoleType wanted)
    {
        if (wanted == present)
            throw new Refused(StatusCode.GuildRoleAlreadyAssigned);
        var role = (GuildRole)present;
        var right = wanted == GuildRoleType.Outsider ? role.KickAction()
            : wanted == present + 1 ? role.PromoteAction()
            : wanted == present - 1 ? role.DemoteAction()
            : null;
        return right ?? throw new Refused(StatusCode.InvalidData);
    }
}
