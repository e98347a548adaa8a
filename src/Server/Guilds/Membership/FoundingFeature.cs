using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Disk;
using Kestrel.Tidewood.Server.Profile;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

/// <summary>New guilds. No two have names that differ only in case or in how a letter is encoded.</summary>
sealed class FoundingFeature(
    DesignData design, Database database, Clock clock, GuildStore guilds, Cashier cashier,
    RequirementChecker requirements, GuildRoster roster, GuildSettingsFeature settings, GuildLevelFeature levels,
    GuildIslandFeature island, MembershipFeature membership, LeadershipFeature leadership) : Feature
{
    /// <summary>A guild with its island and first items, but no members yet. It checks nothing.</summary>
    public Guild Open(string name, GuildChoice choice)
    {
        var guild = guilds.Create();
        database.Change($"INSERT INTO guild_name VALUES ({LookAlikes.Fold(name)}, {guild.Id})");
        guild.Profile.Name = name;
        guild.Profile.CreationTime = clock.Now;
        choice.ApplyTo(guild.Profile);
        levels.Open(guild);
        island.Open(guild);
        leadership.Watch(guild);
        return guild;
    }

    public bool IsTaken(string name) => database.Read($"""
        SELECT 1 FROM guild_name WHERE name = {LookAlikes.Fold(name)} OR name GLOB {LookAlikes.PatternOf(name)}
        """, _ => true).Count > 0;

    [Command(CommandCode.CreateGuildCheck)]
    CreateGuildCheckResponse Check(Player player, CreateGuildCheckRequest request)
    {
        Judge(player, request.Name, GuildChoice.Of(request));
        return new();
    }

    [Command(CommandCode.CreateGuild)]
    CreateGuildResponse Create(Player player, CreateGuildRequest request)
    {
        var (name, choice) = Judge(player, request.Name, GuildChoice.Of(request));
        cashier.Pay(player, design.Guild.Cost);
        var arrival = membership.Admit(Open(name, choice), player, GuildRoleType.Leader);
        return new()
        {
            Guild = arrival.Guild,
            GuildMember = { arrival.GuildMember },
            GuildBuilding = { arrival.GuildBuilding },
            GuildProject = { arrival.GuildProject },
            AddedBuffId = { arrival.AddedBuffId },
        };
    }

    /// <summary>Returns name and settings as they are stored, or refuses them.</summary>
    (string Name, GuildChoice Choice) Judge(Player founder, string wanted, GuildChoice choice)
    {
        requirements.Require(founder, design.Guild.Requirements);
        founder.RequireFeature(FeatureUnlockType.Guild);
        if (roster.Of(founder) != null)
            throw new Refused(StatusCode.IsMemberOfGuild);
        if (!roster.May(GuildRoleType.Outsider, GuildAction.CreateGuild))
            throw new Refused(StatusCode.GuildMemberNotAuthorized);

        var pattern = design.Guild.NamePattern;
        var name = NameFeature.Check(wanted, pattern.MinLength, pattern.MaxLength, pattern.Regex);
        if (NameFeature.IsOdile(name))
            throw new Refused(StatusCode.NameBlocked);
        return IsTaken(name) ? throw new Refused(StatusCode.NameInUse) : (name, settings.Check(choice, guild: null));
    }
}
