using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

/// <summary>Newcomers wait before they help or donate, and longer when they change guilds often.</summary>
sealed class ProbationFeature(DesignData design, Clock clock, GuildRoster roster) : Feature
{
    /// <summary>Returns when the probation of a player who joins now ends; 0 if there is none.</summary>
    /// <param name="isInvited">The guild asked the player, not vice versa. It counts for a first guild.</param>
    public int Begin(Player player, bool isFounder, bool isInvited)
    {
        var rules = design.Guild;
        var state = player.Get<ProbationState>();
        var isFirstGuild = !state.HadGuild;
        state.HadGuild = true;
        if (isFounder || (isFirstGuild && isInvited) || player.Profile.Level < rules.ProbationActivationLevel)
            return 0;
        var reached = clock.Now < state.CooldownEnd ? state.Tier + 1 : 1;
        var tier = rules.ProbationTier.Where(tier => tier.Tier <= reached).MaxBy(tier => tier.Tier)
            ?? new() { ProbationPeriodDuration = rules.ProbationPeriodDuration };
        var end = clock.Now + tier.ProbationPeriodDuration;
        state.Tier = tier.Tier;
        state.CooldownEnd = end + tier.Cooldown;
        return end;
    }

    [Command(CommandCode.SetGuildProbationRemainingTimeCheat)]
    SetGuildProbationRemainingTimeCheatResponse SetTimeLeft(
        Player player, SetGuildProbationRemainingTimeCheatRequest request)
    {
        roster.Require(player).Members.Find(player.Id)!.ProbationEnd = clock.EndAfter(request.RemainingSeconds);
        return new();
    }

    [Command(CommandCode.SetGuildProbationRemainingCooldownTimeCheat)]
    SetGuildProbationRemainingCooldownTimeCheatResponse SetCooldownLeft(
        Player player, SetGuildProbationRemainingCooldownTimeCheatRequest request)
    {
        player.Get<ProbationState>().CooldownEnd = clock.EndAfter(request.RemainingSeconds);
        return new();
    }
}

sealed class ProbationState : IPlayerState
{
    public static string Domain => "probation";

    public bool HadGuild { get; set; }

    /// <summary>That of the latest probation.</summary>
    public int Tier { get; set; }

    /// <summary>Joining before this time brings the next tier.</summary>
    public int CooldownEnd { get; set; }
}
