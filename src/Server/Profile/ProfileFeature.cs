using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>Name, level, picture and country, for the player and for others.</summary>
sealed class ProfileFeature(
    DesignData design, Features features, Players players, GuildStore guilds, ActionCounterFeature counters,
    SocialFeature social) : Feature
{
    public override HookOrder Order => HookOrder.Profile;

    public override IEnumerable<SetUpStep<Player>> PlayerSetUp =>
        [new("level", player => player.Profile.Level = design.Start.Level)];

    public override void AddToGameState(Player player, PlayerGameStateResponse state)
    {
        var profile = player.Profile;
        state.PlayerName = profile.Name;
        state.PlayerLevel = profile.Level;
        state.PlayerShiftLevel = profile.ShiftLevel;
        state.GdprDeletionTime = profile.DeletionTime;
        state.Visual = profile.ToVisual();
    }

    public override void AddToVisitedState(Player player, OtherPlayerGameStateResponse state)
    {
        var profile = player.Profile;
        state.PlayerName = profile.Name;
        state.PlayerLevel = profile.Level;
        state.Visual = profile.ToVisual();
    }

    /// <summary>Anybody may ask, so it holds only what is public.</summary>
    [Command(CommandCode.PlayerProfile)]
    PlayerProfileResponse GetProfile(Player player, PlayerProfileRequest request)
    {
        var other = players.Peek(request.PlayerId) ?? throw new Refused(StatusCode.InvalidPlayerId);
        var profile = other.Profile;
        var guild = guilds.Of(other);
        return new()
        {
            PlayerName = profile.Name,
            PlayerLevel = profile.Level,
            Visual = profile.ToVisual(),
            CountryCode = profile.Country,
            JoinPolicy = features.Get<IInvitationPolicies>().PolicyOf(other, asker: player),
            Social = social.Of(other, asker: player),
            League = { features.Get<IPlayerLeagues>().LeaguesOf(other) },
            GuildId = guild?.Id ?? 0,
            GuildName = guild?.Profile.Name ?? "",
            GuildLevel = guild?.Profile.Level ?? 0,
            GuildRole = guild?.Members.RoleOf(other.Id) ?? GuildRoleType.Outsider,
            GuildVisualParam = guild?.Profile.ToVisual(),
        };
    }

    [Command(CommandCode.ChangePlayerCountryCode)]
    ChangePlayerCountryCodeResponse ChangeCountry(Player player, ChangePlayerCountryCodeRequest request)
    {
        if (!design.Countries.Any(country => country.Name == request.CountryCode))
            throw new Refused(StatusCode.InvalidCountryCode);
        var limit = design.PlayerActionCounters.Find(design.Constants.CountryChangeCounter);
        var counter = limit is null ? null : counters.Count(player, limit);
        player.Profile.Country = request.CountryCode;
        return new() { CountryCode = request.CountryCode, ActionCounter = counter };
    }

    [Command(CommandCode.SetShiftLevelCheat)]
    SetShiftLevelCheatResponse SetShiftLevel(Player player, SetShiftLevelCheatRequest request)
    {
        var level = player.Profile.ShiftLevel = Math.Max(request.ShiftLevel, 1);
        player.Push(new CommunityPageOfferBoughtNotification
        {
            PlayerShiftLevel = level, EvaluatePersonalOffers = true,
        });
        return new() { ShiftLevel = level };
    }
}
