/*
 * Builds the message that tells a player which role a member now has in a guild, with an empty
 * buff list if none are given.
 */
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

static class RoleNews
{
    /// <param name="lostBuffs">Of whoever receives it.</param>
    public static GuildMemberUpdateResponse Of(
        Guild guild, long player, GuildRoleType role, IEnumerable<int>? lostBuffs = null) => new()
        {
            GuildMember = new() { GuildId = guild.Id, PlayerId = player, Role = role },
            RemovedBuffId = { lostBuffs ?? [] },
        };
}
