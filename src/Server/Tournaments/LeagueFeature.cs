/*
 * Answers which league a player or guild is in for each series, and lets cheat commands change it.
 * Reading and writing both go through Contestants, which picks the player's or the guild's id and
 * state by the kind of series. The three commands differ only in how they name the series; Set
 * does the checks for them.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Profile;

namespace Kestrel.Tidewood.Server.Tournaments;

/// <summary>Tells in which league players and their guilds are.</summary>
sealed class LeagueFeature(DesignData design, Contestants contestants) : Feature, IPlayerLeagues
{
    /// <summary>
    /// IdOf is null for a guild's series while the player is in no guild, so such a player gets the
    /// leagues of the players' series only.
    /// </summary>
    public IEnumerable<LeagueParam> LeaguesOf(Player player) =>
        from series in design.Tournaments
        let id = contestants.Of(series).IdOf(player)
        where id is not null
        select LeagueOf(series, id.Value);

    public IEnumerable<LeagueParam> LeaguesOf(Guild guild) => design.Tournaments
        .Where(series => series.Kind != TournamentKind.Player).Select(series => LeagueOf(series, guild.Id));

    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.League.Add(LeaguesOf(player));

    public override void AddToVisitedState(Player player, OtherPlayerGameStateResponse state)
    {
        // Listed once and searched twice. Find returns null when the visited player has no guild,
        // so both fields then stay without a league.
        var leagues = LeaguesOf(player).ToList();
        state.GuildLeague = leagues.Find(league => league.BalancingId == TournamentType.Guild.Value);
        state.CruiseShipLeague = leagues.Find(league => league.BalancingId == TournamentType.CruiseShip.Value);
    }

    [Command(CommandCode.SetPlayerLeagueCheat)]
    SetPlayerLeagueCheatResponse SetOwn(Player player, SetPlayerLeagueCheatRequest request)
    {
        Set(player, TournamentType.Player, request.League);
        return new();
    }

    [Command(CommandCode.SetGuildLeagueCheat)]
    SetGuildLeagueCheatResponse SetOfGuild(Player player, SetGuildLeagueCheatRequest request)
    {
        Set(player, TournamentType.Guild, request.League);
        return new();
    }

    [Command(CommandCode.SetTournamentLeagueCheat)]
    SetTournamentLeagueCheatResponse SetAny(Player player, SetTournamentLeagueCheatRequest request)
    {
        // A request without a league becomes id 0 here, but Set refuses it in any case because the
        // league itself is null.
        Set(player, new(request.League?.BalancingId ?? 0), request.League);
        return new();
    }

    /// <summary>
    /// A score already stored for a running tournament keeps the league it began with; the new one
    /// counts from the next score that is created.
    /// </summary>
    void Set(Player player, Id<TournamentType> id, LeagueParam? league)
    {
        // LevelIn would clamp a level out of range when reading, so a wrong one is refused here
        // before it is stored.
        if (design.Tournaments.Find(id) is not { } series || league is null || series.FindLeague(league.Level) is null)
            throw new Refused(StatusCode.InvalidData);
        var ranked = contestants.Of(series);
        // The id is evaluated before SetLeague runs, so a player without a guild is refused with
        // nothing changed.
        ranked.SetLeague(ranked.IdOf(player) ?? throw new Refused(StatusCode.NotMemberOfGuild), series, league.Level);
    }

    LeagueParam LeagueOf(TournamentType series, long contestant) =>
        new() { BalancingId = series.Id.Value, Level = contestants.Of(series).LeagueOf(contestant, series) };
}
