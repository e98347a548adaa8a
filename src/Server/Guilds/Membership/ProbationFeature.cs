using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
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
        var state = player.Get<ProbationState>();
        var isFirstGuild = !state.HadGuild;
        state.HadGuild = true;
        if (isFounder || (isFirstGuild && isInvited) || IsBeginner(player))
            return 0;
        var tier = NextTier(state);
        var end = clock.Now + tier.ProbationPeriodDuration;
        state.Tier = tier.Tier;
        state.CooldownEnd = end + tier.Cooldown;
        return end;
    }

    /// <summary>How many seconds it will last for a member who changes guilds now.</summary>
    public int AfterChange(Player player) =>
        IsBeginner(player) ? 0 : NextTier(player.Get<ProbationState>()).ProbationPeriodDuration;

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

    bool IsBeginner(Player player) => player.Profile.Level < design.Guild.ProbationActivationLevel;

    ProbationTier NextTier(ProbationState state)
    {
        var reached = clock.Now < state.CooldownEnd ? state.Tier + 1 : 1;
        return design.Guild.ProbationTier.Where(tier => tier.Tier <= reached).MaxBy(tier => tier.Tier)
            ?? new() { ProbationPeriodDuration = design.Guild.ProbationPeriodDuration };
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
