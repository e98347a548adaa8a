using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.CruiseShip;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Guilds;

namespace Kestrel.Tidewood.Server.Neighbours.Life;

/// <summary>
/// Simulated members take a cruise mission now and then, and complete most. They make no goods, so they get no quest.
/// </summary>
sealed class CruiseHabit(
    DesignData design, Players players, GuildRoster roster, MissionPool pool, RequirementChecker requirements)
    : Feature, IGuildHabit
{
    const int PickInterval = 48 * 3600;

    /// <summary>Members who pick as soon as a cycle begins, and missions that are left to the real ones.</summary>
    const int EarlyPicks = 2, Reserve = 3;

    /// <summary>Of the missions that are still held at their deadline.</summary>
    const double SuccessShare = .7;

    public void Play(GuildRound round)
    {
        // Nobody gets the gifts of a tournament that they can't take part in yet.
        if (!round.RealMembers.Any(member => requirements.Meets(member, pool.Event?.Requirements))
            || pool.Of(round.Guild) is not { } state)
            return;
        var busy = round.Neighbours.Count(each => state.HeldBy(each.Id) != null || state.EndedTodayBy(each.Id) > 0);
        foreach (var neighbour in round.Neighbours.OrderBy(_ => round.Random.Next()))
            if (state.HeldBy(neighbour.Id) is { } held)
                Work(round, held);
            else if ((busy < EarlyPicks || round.Happens(PickInterval)) && TryPick(round, state, neighbour))
                busy++;
    }

    void Work(GuildRound round, Mission mission)
    {
        if (round.Happens(design.CruiseShipMissions[mission.Type].CompletionTime)
            || (pool.HasLapsed(mission) && round.Random.NextDouble() < SuccessShare))
            pool.End(round.Guild, mission, GuildMissionState.GuildMissionSuccess);
        else if (pool.HasLapsed(mission))
            pool.End(round.Guild, mission, GuildMissionState.GuildMissionFail);
    }

    bool TryPick(GuildRound round, CruiseState state, Neighbour neighbour)
    {
        var player = players.Peek(neighbour.Id)!;
        var offered = state.Missions.FindAll(mission => mission.IsFree && mission.StartTime <= round.Now);
        var fitting = offered.FindAll(mission =>
            requirements.Meets(player, design.CruiseShipMissions[mission.Type].Requirements));
        if (offered.Count <= Reserve || fitting.Count == 0 || roster.IsInProbation(player)
            || state.EndedTodayBy(player.Id) >= pool.DailyLimit(round.Guild))
            return false;
        pool.Assign(fitting[round.Random.Next(fitting.Count)], player.Id);
        return true;
    }
}
