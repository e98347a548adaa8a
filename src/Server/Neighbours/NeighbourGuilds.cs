using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Neighbours;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;
using Kestrel.Tidewood.Server.Guilds.Membership;
using static Kestrel.Tidewood.Design.TimeUnits;

namespace Kestrel.Tidewood.Server.Neighbours;

/// <summary>A guild that simulated people founded. Real players may have joined it since.</summary>
sealed record NeighbourGuild(long Id, NeighbourGuildType Type, int FoundingTime);

/// <summary>The guilds that a world starts with.</summary>
sealed class NeighbourGuilds(
    ServerOptions options, DesignData design, Clock clock, World world, Players players, GuildStore guilds,
    Neighbourhood neighbourhood, FoundingFeature founding, MembershipFeature membership, GuildLevelFeature levels)
{
    /// <summary>What a member adds to a guild that no real player is in. Elsewhere it is earned by projects.</summary>
    const int ExperiencePerMemberAndDay = 6;

    static readonly GuildRoleType[] Officers = [GuildRoleType.Leader, GuildRoleType.CoLeader, GuildRoleType.Deputy];

    /// <summary>Those that are new to this world are founded with the first question.</summary>
    public IReadOnlyList<NeighbourGuild> All => options.HasNeighbours
        ? [.. design.NeighbourGuilds.Select(type => Find(type) ?? Found(type)).Where(each => guilds.Exists(each.Id))]
        : [];

    /// <summary>Null for a guild that a real player founded.</summary>
    public NeighbourGuildType? TypeOf(long guildId) =>
        design.NeighbourGuilds.FirstOrDefault(type => Find(type)?.Id == guildId);

    public bool HasRealMember(Guild guild) =>
        guild.Members.All.Any(member => players.Peek(member.Player)!.Profile.Neighbour is null);

    /// <summary>Lets the guilds without a real player catch up with the time that has passed.</summary>
    public void Grow()
    {
        foreach (var (id, type, foundingTime) in All)
        {
            var guild = guilds[id];
            var days = (clock.Now - foundingTime) / Day;
            var gain = StartExperience(type) + days * type.Members.Count * ExperiencePerMemberAndDay
                - guild.Inventory.GetAmount(design.Guild.Experience);
            if (gain > 0 && !HasRealMember(guild))
                levels.AddExperience(guild, gain);
        }
    }

    NeighbourGuild? Find(NeighbourGuildType type) =>
        world.Get<NeighbourGuildsState>().Foundings.TryGetValue(type.Id, out var founded)
            ? new(founded.Guild, type, founded.Time)
            : null;

    NeighbourGuild Found(NeighbourGuildType type)
    {
        var emblem = new Emblem(type.Icon.Value, type.Border.Value, type.Pattern.Value, type.Color.Value);
        var guild = founding.Open(Neighbourhood.FreeName(type.Name, name => !founding.IsTaken(name)), new(
            type.Language, (GuildJoinPolicyType)type.JoinPolicy, type.MinJoinLevel, type.Description,
            design.Countries[type.Country].Name, emblem, type.Notice));

        var people = neighbourhood.All.ToDictionary(neighbour => neighbour.Type.Id);
        var founders = type.Members.Select(member => players.Peek(people[member].Id)!)
            .Where(player => player.Profile.GuildId is null);
        foreach (var (rank, player) in founders.Index())
            membership.Enrol(guild, player, rank < Officers.Length ? Officers[rank] : GuildRoleType.Member);
        levels.AddExperience(guild, StartExperience(type));

        world.Get<NeighbourGuildsState>().Foundings[type.Id] = new(guild.Id, clock.Now);
        return new(guild.Id, type, clock.Now);
    }

    /// <summary>A little more than its level takes, and a little different for each.</summary>
    long StartExperience(NeighbourGuildType type) => type.Id.Value * 13 + (
        from level in design.GuildLevels
        where level.Level == type.Level
        from needed in level.Requirements?.CurrentResourceState ?? []
        select needed.Amount).Sum();
}

sealed class NeighbourGuildsState : IWorldState
{
    public static string Domain => "neighbourGuilds";

    public Dictionary<Id<NeighbourGuildType>, Founding> Foundings { get; init; } = [];
}

sealed record Founding(long Guild, int Time);
