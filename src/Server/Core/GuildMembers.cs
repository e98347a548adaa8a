using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>Who belongs to a guild. Each member's profile names the guild in turn.</summary>
sealed class GuildMembers : IGuildState
{
    public static string Domain => "guildMembers";

    /// <summary>In the order of joining.</summary>
    public List<GuildMember> All { get; init; } = [];

    public GuildMember? Find(long player) => All.Find(member => member.Player == player);

    public GuildMember? With(GuildRoleType role) => All.Find(member => member.Role == role);

    public GuildRoleType RoleOf(long player) => Find(player)?.Role ?? GuildRoleType.Outsider;
}

sealed class GuildMember
{
    public long Player { get; init; }
    public GuildRoleType Role { get; set; }
    public int JoinTime { get; init; }

    /// <summary>0 = there was none.</summary>
    public int ProbationEnd { get; set; }

    /// <summary>All that the member has donated to this guild.</summary>
    public long FundContribution { get; set; }
}
