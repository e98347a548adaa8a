using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Profile;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

/// <summary>Limits a guild's actions to so many a day. A count past its reset time reads as 0.</summary>
sealed class GuildCounterFeature(DesignData design, Clock clock, GuildRoster roster) : Feature
{
    public IEnumerable<GuildActionCounterParam> All(Guild guild) =>
        design.GuildActionCounters.Select(type => ToParam(guild, type));

    /// <summary>Counts one action, or refuses at the limit.</summary>
    public void Count(Guild guild, GuildActionCounterType type)
    {
        var count = Current(guild, type).Count;
        if (count >= type.Counter)
            throw new Refused(StatusCode.GuildActionCounterLimitReached);
        Set(guild, type, count + 1);
    }

    [Command(CommandCode.SetGuildActionCounterCheat)]
    SetGuildActionCounterCheatResponse SetCount(Player player, SetGuildActionCounterCheatRequest request)
    {
        var guild = roster.Require(player);
        if (design.GuildActionCounters.Find(new(request.BalancingId)) is not { } type || request.Counter < 0)
            throw new Refused(StatusCode.InvalidData);
        Set(guild, type, request.Counter);
        return new() { ActionCounter = ToParam(guild, type) };
    }

    ActionCount Current(Guild guild, GuildActionCounterType type) =>
        guild.Get<GuildCounters>().Counts.GetValueOrDefault(type.Id) is { } stored && stored.ResetTime > clock.Now
            ? stored
            : new(0, type.NextReset(clock.Now));

    void Set(Guild guild, GuildActionCounterType type, int count) =>
        guild.Get<GuildCounters>().Counts[type.Id] = Current(guild, type) with { Count = count };

    GuildActionCounterParam ToParam(Guild guild, GuildActionCounterType type)
    {
        var (count, resetTime) = Current(guild, type);
        return new() { ActionCounterId = type.Id.Value, Counter = count, ResetTime = resetTime };
    }
}

sealed class GuildCounters : IGuildState
{
    public static string Domain => "guildCounters";

    public Dictionary<Id<GuildActionCounterType>, ActionCount> Counts { get; init; } = [];
}
