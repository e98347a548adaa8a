using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

/// <summary>The members of the player's guild, their roles and their probation.</summary>
public interface IGuildMemberManagement
{
    /// <summary>False if nothing was sent.</summary>
    Task<bool> KickMemberAsync(long guildId, long playerId);

    Task<bool> AssignRoleToMemberAsync(GuildRoleType newRole, long playerId);

    /// <summary>In the order in which they became known.</summary>
    IReadOnlyList<GuildMemberParam> GetCurrentGuildMembers();

    bool TryGetMemberInfoById(long playerId, [NotNullWhen(true)] out GuildMemberParam? member);

    /// <summary>Takes over a complete list, and tells of each member who differs.</summary>
    void SetCurrentMembers(IReadOnlyList<GuildMemberParam> incoming);

    /// <summary>Newcomers neither ask for help nor give it, and don't donate. Only ask about members.</summary>
    bool IsMemberInProbation(long playerId);

    bool CanPlayerPerformAction(GuildAction action);

    bool CanPlayerPromoteOrDemoteMember(long playerId);

    void UpdateGuildMember(GuildMemberUpdateParam update);

    int GetRemainingProbationTimeInSeconds(long playerId);

    void SetPlayerProbationTimeEnd(int timestamp);
}
