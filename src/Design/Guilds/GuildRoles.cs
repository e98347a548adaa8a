namespace Kestrel.Tidewood.Design.Guilds;

/// <summary>The right that it takes to change a member of a role; null where there is no such change.</summary>
public static class GuildRoles
{
    public static GuildAction? KickAction(this GuildRole role) => role switch
    {
        GuildRole.Member => GuildAction.KickMember,
        GuildRole.Deputy => GuildAction.KickDeputy,
        GuildRole.CoLeader => GuildAction.KickCoLeader,
        GuildRole.Leader => GuildAction.KickLeader,
        _ => null,
    };

    /// <summary>To the next higher role.</summary>
    public static GuildAction? PromoteAction(this GuildRole role) => role switch
    {
        GuildRole.Member => GuildAction.PromoteMember,
        GuildRole.Deputy => GuildAction.PromoteDeputy,
        GuildRole.CoLeader => GuildAction.PromoteCoLeader,
        _ => null,
    };

    /// <summary>To the next lower role.</summary>
    public static GuildAction? DemoteAction(this GuildRole role) => role switch
    {
        GuildRole.Deputy => GuildAction.DemoteDeputy,
        GuildRole.CoLeader => GuildAction.DemoteCoLeader,
        GuildRole.Leader => GuildAction.DemoteLeader,
        _ => null,
    };
}
