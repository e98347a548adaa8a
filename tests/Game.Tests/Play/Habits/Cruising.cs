using Kestrel.Tidewood.Game.Events.CruiseShip;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Takes a mission of the cruise ship, and brings its result back.</summary>
sealed class Cruising : IHabit
{
    int visit;

    public bool Act(Islander player)
    {
        var cruise = player.Get<ICruiseShipService>();
        if (!player.Get<ICruiseShipTournamentService>().TryGetActiveTournamentPointDefinition(out _) || !player.Get<IGuildService>().IsPlayerInGuild) return false;
        if (cruise.HasCompletedMission())
        {
            player.Do(cruise.CompleteMissionAsync);
            return true;
        }
        if (visit == player.Visits) return false;
        visit = player.Visits;
        player.Do(cruise.OpenCruiseShipMissionDialogAsync);
        var (completed, limit, _) = cruise.GetCompletedMissionAmountAndMissionLimit();
        if (cruise.HasActiveMission() || completed >= limit) return false;
        var now = (int)player.Now.ToUnixTimeSeconds();
        var mission = cruise.GetPickableMissions().FirstOrDefault(mission => mission.StartTime <= now);
        if (mission is null) return false;
        player.Do(() => cruise.PickMissionAsync(mission.Id, buyMission: false));
        return true;
    }
}
