/*
 * Keeps one cruise mission going for a guild member past probation while a tournament is active. A
 * call either finishes the completed mission or picks a new one, so a completed one is handed in
 * before the next is taken. FindMission chooses, and CuttingWaitsShort uses it too.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Events.CruiseShip;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Takes one mission of the cruise ship after the other, and brings their results back.</summary>
sealed class Cruising : IHabit
{
    /// <summary>
    /// The visit on which the missions were last requested, so that a new visit asks for them
    /// again.
    /// </summary>
    int visit;

    public bool Act(Islander player)
    {
        var cruise = player.Get<ICruiseShipService>();
        var guild = player.Get<IGuildService>();
        // The order matters: probation is asked about only for a player who is in a guild.
        if (!player.Get<ICruiseShipTournamentService>().TryGetActiveTournamentPointDefinition(out _)
            || !guild.IsPlayerInGuild
            || player.Get<IGuildMemberManagement>()
                .IsMemberInProbation(player.Get<IPlayerService>().PlayerId.Current)) return false;
        // A game that has started anew doesn't know the missions yet.
        if (visit != player.Visits || cruise.CurrentMissions.Count == 0)
            player.Do(cruise.OpenCruiseShipMissionDialogAsync);
        visit = player.Visits;
        // Returns here whatever the request gave; the next mission is left to a later call.
        if (cruise.HasCompletedMission())
        {
            player.Do(cruise.CompleteMissionAsync);
            return true;
        }
        // Stops at the plain limit: with 3 of 3 completed nothing is picked, even if extra
        // missions could be bought.
        var (completed, limit, _) = cruise.GetCompletedMissionAmountAndMissionLimit();
        if (cruise.HasActiveMission() || completed >= limit) return false;
        if (FindMission(player) is not { } mission) return false;
        return player.Do(() =>
            player.Get<IPlayerRequests>().TryAsync(cruise.PickMissionAsync(mission.Id, buyMission: false)));
    }

    /// <summary>
    /// The first mission that has started and whose requirements are met. An unknown type gives
    /// null, which isn't true and so rules the mission out.
    /// </summary>
    public static GuildCruiseShipMissionParam? FindMission(Islander player) =>
        player.Get<ICruiseShipService>().GetPickableMissions().FirstOrDefault(mission =>
            mission.StartTime <= player.Timestamp
            && player.Design.TypeOf(mission)?.Requirements.AreMet(player.Get<IPlayerFacts>()) == true);
}
