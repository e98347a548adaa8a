/*
 * Turns the work of a guild into tournament points. AddPoints looks up the running tournament of a
 * kind, applies boosters and leaves the storing and the letters to ScoreFeature, while questions
 * about leagues go to LeagueFeature. The cheat command names its run itself and adds its points
 * without boosters.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;

namespace Kestrel.Tidewood.Server.Tournaments;

/// <summary>Projects and cruise missions earn points for a guild.</summary>
sealed class GuildTournamentFeature(DesignData design, GuildRoster roster, ScoreFeature scores, LeagueFeature leagues)
    : Feature, IGuildTournaments, IGuildContent
{
    /// <summary>After a sample world's player has joined their guild.</summary>
    public override HookOrder Order => HookOrder.Goals;

    public override IEnumerable<SetUpStep<Player>> PlayerSetUp =>
        design.Start.GuildLanguage is not null ? [new("guild tournament head start", GiveHeadStart)] : [];

    public bool IsRunning(TournamentKind kind) => scores.Running(kind) is not null;

    public int? EndTimeOf(TournamentKind kind) => scores.Running(kind)?.Run.End;

    /// <summary>
    /// Callers need not check whether a tournament is running: without one, or with less than one
    /// point, the call does nothing.
    /// </summary>
    public void AddPoints(Guild guild, TournamentKind kind, long basePoints)
    {
        if (basePoints < 1 || scores.Running(kind) is not { } tournament)
            return;
        // Boosters count for the Guild kind alone. Points of another kind are calculated with 0
        // boosters, whatever the guild has in its inventory.
        var boosters = kind == TournamentKind.Guild ? guild.Inventory.GetAmount(design.Guild.TournamentBooster) : 0;
        scores.Add(tournament, guild.Id, TournamentBooster.Points(basePoints, boosters));
    }

    public IEnumerable<LeagueParam> LeaguesOf(Guild guild) => leagues.LeaguesOf(guild);

    public void AddToJoinAnswer(Guild guild, JoinGuildResponse answer) => answer.League.Add(LeaguesOf(guild));

    /// <summary>For the cruise ship's tournament, too.</summary>
    [Command(CommandCode.AddGuildProjectTournamentPointsCheat)]
    AddGuildProjectTournamentPointsCheatResponse AddAny(
        Player player, AddGuildProjectTournamentPointsCheatRequest request)
    {
        // Refuses a run that is no tournament. The next check then refuses the players' series,
        // because the id passed to Add below is a guild's and would be taken for a player's there.
        var tournament = scores.RequireRunning(request.EventId);
        if (tournament.Type.Kind == TournamentKind.Player)
            throw new Refused(StatusCode.InvalidEventId);
        if (request.Points < 1)
            throw new Refused(StatusCode.InvalidData);
        var guild = roster.Require(player);
        return new() { EventId = request.EventId, Points = scores.Add(tournament, guild.Id, request.Points) };
    }

    void GiveHeadStart(Player player)
    {
        // The guild must be known by now, which is why Order places this feature after the
        // joining. Simulated players are left out.
        if (player.Profile is { Neighbour: null, GuildId: { } guild }
            && scores.Running(TournamentKind.Guild) is { } tournament)
            scores.GiveHeadStart(tournament, guild);
    }
}
