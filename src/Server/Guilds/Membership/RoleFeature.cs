/*
 * Changes the role of one guild member at the wish of another. Assign rules out strangers and the
 * sender, has RightsFor translate the change into rights, requires each of them, and only then
 * touches the guild, so that a refusal leaves everything as it was. A wanted role of Outsider is a
 * kick and runs through MembershipFeature; other roles go to LeadershipFeature.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Inbox;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

/// <summary>Promotes, demotes and kicks. That takes the right for each role on the member's way.</summary>
sealed class RoleFeature(
    Players players, GuildRoster roster, MembershipFeature membership, LeadershipFeature leadership,
    InboxFeature letters) : Feature
{
    [Command(CommandCode.AssignPlayerToGuildRole)]
    AssignPlayerToGuildRoleResponse Assign(Player player, AssignPlayerToGuildRoleRequest request)
    {
        var guild = roster.Require(player).Named(request.GuildId);
        if (request.PlayerIdToAssign == player.Id || guild.Members.Find(request.PlayerIdToAssign) is not { } member)
            throw new Refused(StatusCode.InvalidPlayerId);
        // A null right means that a step on the way has no action at all, which refuses the
        // request as invalid.
        foreach (var right in RightsFor(member.Role, request.Role))
            roster.Require(player, right ?? throw new Refused(StatusCode.InvalidData));
        if (request.Role == GuildRoleType.CoLeader && guild.Members.With(GuildRoleType.CoLeader) != null)
            throw new Refused(StatusCode.GuildRoleAlreadyAssigned);

        if (request.Role == GuildRoleType.Outsider)
        {
            var kicked = players[member.Player];
            // The removal runs while the arguments are evaluated, so the news already carries the
            // buffs it cost.
            kicked.Push(RoleNews.Of(guild, kicked.Id, request.Role, membership.Remove(guild, kicked, player)));
            letters.Send(kicked.Id, Letter.FromTexts("letters.expelled", guild.Profile.Name));
        }
        else
            leadership.SetRole(guild, member, request.Role, by: player.Id);
        return new();
    }

    static IEnumerable<GuildAction?> RightsFor(GuildRoleType present, GuildRoleType wanted)
    {
        if (wanted == present)
            throw new Refused(StatusCode.GuildRoleAlreadyAssigned);
        if (!Enum.IsDefined(wanted))
            throw new Refused(StatusCode.InvalidData);
        var role = (GuildRoleEnum)present;
        var steps = Enumerable.Range(0, Math.Abs(wanted - present));
        // A kick takes one right, whatever the distance. From role 2 to 4, steps are 0 and 1, so
        // the promote actions of 2 and 3 are needed; from 4 to 2, the demote actions of 4 and 3.
        return wanted == GuildRoleType.Outsider ? [role.KickAction()]
            : wanted > present ? steps.Select(step => (role + step).PromoteAction())
            : steps.Select(step => (role - step).DemoteAction());
    }
}
