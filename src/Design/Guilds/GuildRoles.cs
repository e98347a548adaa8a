namespace Kestrel.Tidewood.Design.Guilds;

/// <summary>The right that it takes to change a member of a role; null where there is no such change.</summary>
public static class GuildRoles
{
    public static GuildAction? KickAction(this GuildRoleEnum role) => role switch
    {
        GuildRoleEnum.Member => GuildAction.KickMember,
        GuildRoleEnum.Deputy => GuildAction.KickDeputy,
        GuildRoleEnum.CoLeader => GuildAction.KickCoLeader,
        GuildRoleEnum.Leader => GuildAction.KickLeader,
        _ => null,
    };

    /// <summary>To the next higher role.</summary>
    public static GuildAction? PromoteAction(this GuildRoleEnum role) => role switch
    {
        GuildRoleEnum.Member => GuildAction.PromoteMember,
        GuildRoleEnum.Deputy => GuildAction.PromoteDeputy,
        GuildRoleEnum.CoLeader => GuildAction.PromoteCoLeader,
        _ => null,
    };

    /// <summary>To the next lower role.</summary>
    public static GuildAction? DemoteAction(this GuildRoleEnum role) => role switch
    {
        GuildRoleEnum.Deputy => GuildAction.DemoteDeputy,
        GuildRoleEnum.CoLeader => GuildAction.DemoteCoLeader,
        GuildRoleEnum.Leader => GuildAction.DemoteLeader,
        _ => null,
    };
}
