/*
 * Turns OrderPointsEarned facts into points of the running players' tournament. OnFact and the
 * head start ask OpenTo first, which leaves out simulated people and players who don't meet the
 * event's requirements; the cheat command goes around it. Points from orders and from the cheat
 * meet in Add, which reports them as a fact and passes them to ScoreFeature.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Quests.OrderBoards;

namespace Kestrel.Tidewood.Server.Tournaments;

/// <summary>Orders earn points in the players' tournament, the more the happier their islands are.</summary>
sealed class PlayerTournamentFeature(DesignData design, RequirementChecker requirements, ScoreFeature scores) : Feature
{
    public override IEnumerable<SetUpStep<Player>> PlayerSetUp =>
        design.Start.TakesPartInEvents ? [new("tournament head start", GiveHeadStart)] : [];

    public override void OnFact(Player player, Fact fact)
    {
        // The type is tested first, so other facts cost no search for a tournament.
        if (fact is not OrderPointsEarned order || OpenTo(player) is not { } tournament)
            return;
        // The amounts are read when the order's points arrive, so resources gained later don't
        // raise points already earned.
        var happiness = tournament.Type.HappinessResourcesToConsider.Sum(item => player.Inventory.GetAmount(item));
        Add(player, tournament, Happiness.TournamentPoints(order.Points, happiness));
    }

    [Command(CommandCode.AddPlayerTournamentPointsCheat)]
    AddPlayerTournamentPointsCheatResponse AddAny(Player player, AddPlayerTournamentPointsCheatRequest request)
    {
        // The run comes from the request instead of OpenTo, so the event's requirements are not
        // checked here. A guild's series is refused because Add passes on a player's id.
        var tournament = scores.RequireRunning(request.EventId);
        if (tournament.Type.Kind != TournamentKind.Player)
            throw new Refused(StatusCode.InvalidEventId);
        if (request.Points < 1)
            throw new Refused(StatusCode.InvalidData);
        return new() { EventId = request.EventId, Points = Add(player, tournament, request.Points) };
    }

    /// <summary>
    /// The fact carries the points of this one gain, while the returned value holds the new total.
    /// </summary>
    EventPointsParam Add(Player player, Tournament tournament, long points)
    {
        player.Report(new TournamentPointsEarned(points));
        return scores.Add(tournament, player.Id, points);
    }

    void GiveHeadStart(Player player)
    {
        // Goes to ScoreFeature directly and not through Add, so no TournamentPointsEarned is
        // reported for it.
        if (OpenTo(player) is { } tournament)
            scores.GiveHeadStart(tournament, player.Id);
    }

    /// <summary>Simulated people take part as rivals only.</summary>
    Tournament? OpenTo(Player player) =>
        player.Profile.Neighbour is null && scores.Running(TournamentKind.Player) is { } tournament
        && requirements.Meets(player, design.Events[tournament.Run.Event].Requirements)
            ? tournament
            : null;
}
