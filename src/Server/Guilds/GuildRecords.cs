using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds.Membership;

namespace Kestrel.Tidewood.Server.Guilds;

/// <summary>A guild and its members as they travel: whole for members, in part for all others.</summary>
sealed class GuildRecords(
    DesignData design, Clock clock, Players players, IClients clients, GuildRoster roster, GuildInbox inbox)
{
    public GuildParam ToParam(Guild guild)
    {
        var profile = guild.Profile;
        return new()
        {
            GuildId = guild.Id, Name = profile.Name, CreationTime = profile.CreationTime, Level = profile.Level,
            Xp = guild.Inventory.GetAmount(design.Guild.Experience),
            MemberCount = guild.Members.All.Count, MemberLimit = roster.MemberLimit(guild),
            Language = profile.Language, JoinPolicy = profile.JoinPolicy, MinJoinLevel = profile.MinJoinLevel,
            Description = profile.Description, InternalNotice = profile.Notice, CountryCode = profile.Country,
            GuildVisualParam = profile.ToVisual(),
        };
    }

    /// <param name="reader">Sees how they may join, which may differ from what holds for others.</param>
    public PublicGuildParam ToPublicParam(Guild guild, Player reader)
    {
        var whole = ToParam(guild);
        return new()
        {
            GuildId = whole.GuildId, Name = whole.Name, CreationTime = whole.CreationTime, Level = whole.Level,
            MemberCount = whole.MemberCount, MemberLimit = whole.MemberLimit, Language = whole.Language,
            JoinPolicy = inbox.PolicyFor(guild, reader.Id), MinJoinLevel = whole.MinJoinLevel,
            Description = whole.Description, CountryCode = whole.CountryCode, GuildVisualParam = whole.GuildVisualParam,
        };
    }

    /// <inheritdoc cref="ToPublicParam"/>
    public GuildSearchParam ToSearchParam(Guild guild, Player reader)
    {
        var whole = ToParam(guild);
        return new()
        {
            GuildId = whole.GuildId, Name = whole.Name, Level = whole.Level, MemberCount = whole.MemberCount,
            MemberLimit = whole.MemberLimit, Language = whole.Language,
            JoinPolicy = inbox.PolicyFor(guild, reader.Id), MinJoinLevel = whole.MinJoinLevel,
            CountryCode = whole.CountryCode, GuildVisualParam = whole.GuildVisualParam,
        };
    }

    public IEnumerable<GuildMemberParam> Members(Guild guild) =>
        from member in guild.Members.All
        let profile = players.Peek(member.Player)!.Profile
        select new GuildMemberParam
        {
            GuildId = guild.Id, PlayerId = member.Player, Role = member.Role, ProbationTime = member.ProbationEnd,
            GuildFundContribution = member.FundContribution, Name = profile.Name, Level = profile.Level,
            Visual = profile.ToVisual(), CountryCode = profile.Country, LastLoginTime = profile.LastLogin,
            Online = clients.IsConnected(member.Player)
                || clock.Now - profile.LastLogin < design.Guild.OnlinePeriodDuration,
        };

    public IEnumerable<PublicGuildMemberParam> PublicMembers(Guild guild) =>
        from member in Members(guild)
        select new PublicGuildMemberParam
        {
            GuildId = member.GuildId, PlayerId = member.PlayerId, Name = member.Name, Level = member.Level,
            Role = member.Role, Visual = member.Visual, CountryCode = member.CountryCode,
        };

    /// <summary>Null outside a guild.</summary>
    public PlayerMemberParam? MembershipOf(Player player) =>
        roster.Of(player) is not { } guild || guild.Members.Find(player.Id) is not { } member ? null : new()
        {
            GuildId = guild.Id, GuildName = guild.Profile.Name, GuildLevel = guild.Profile.Level,
            MemberCount = guild.Members.All.Count, GuildVisualParam = guild.Profile.ToVisual(),
            Role = member.Role, ProbationTime = member.ProbationEnd,
        };
}
