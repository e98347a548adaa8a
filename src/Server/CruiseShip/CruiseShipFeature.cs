/*
 * Answers the commands with which guild members list, pick, skip the wait for, fail and discard
 * their guild's missions, plus a cheat that shifts time. Each handler gets the guild from the
 * roster and its CruiseState through PoolOf, then checks the request before it changes anything. A
 * picked mission lives twice, in the guild's state and as a quest of the member who holds it, and
 * both must stay in step. A Refused thrown at any point undoes the whole command.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Guilds;
using Kestrel.Tidewood.Server.Quests.Tasks;

namespace Kestrel.Tidewood.Server.CruiseShip;

/// <summary>What members do with their guild's missions. They complete and give them up as quests.</summary>
sealed class CruiseShipFeature(
    DesignData design, Clock clock, Players players, GuildRoster roster, MissionPool pool, MissionQuestFeature quests,
    QuestEngine engine, RequirementChecker requirements, Cashier cashier) : Feature
{
    [Command(CommandCode.GuildCruiseShipMissionInfo)]
    GuildCruiseShipMissionInfoResponse List(Player player, GuildCruiseShipMissionInfoRequest request)
    {
        var state = PoolOf(roster.Require(player));
        return new() { Mission = { state.ToParams() }, StartTimeOfCycle = state.CycleStart };
    }

    [Command(CommandCode.GuildCruiseShipMissionPick)]
    GuildCruiseShipMissionPickResponse Pick(Player player, GuildCruiseShipMissionPickRequest request)
    {
        var guild = roster.RequireProven(player);
        var state = PoolOf(guild);
        var mission = Offered(state, request.ServerMissionId);
        // The pool is fetched first because the ! on Event relies on PoolOf having refused when
        // nothing is running.
        requirements.Require(player, pool.Event!.Requirements);
        requirements.Require(player, design.CruiseShipMissions[mission.Type].Requirements);
        // A mission still held must end before another begins. If its time is over it is failed
        // here and the pick goes on; otherwise Fail refuses the pick. The count below is taken
        // after that.
        if (state.HeldBy(player.Id) is { } held)
            Fail(player, guild, held);

        // A pick within the limit is free even if offered gems: the client may not have seen the new cycle.
        var beyondLimit = state.EndedTodayBy(player.Id) - pool.DailyLimit(guild);
        // With a limit of 3 and 2 ended today this is -1, so the pick passes. With 3 ended it is
        // 0, which is refused unless BuyMission is set; if the design allows 2 extra, 0 and 1 then
        // pass and 2 is refused.
        if (beyondLimit >= (request.BuyMission ? design.Constants.CruiseTournamentExtraMission : 0))
            throw new Refused(StatusCode.GuildCruiseShipMissionLimitReached);
        if (beyondLimit >= 0)
            PayGems(player, design.Constants.CruiseTournamentExtraMissionCost);
        quests.Begin(player, mission);
        return new() { Mission = { state.ToParams() } };
    }

    /// <summary>One that has started meanwhile costs nothing.</summary>
    [Command(CommandCode.SkipCruiseShipMissionTime)]
    SkipCruiseShipMissionTimeResponse Skip(Player player, SkipCruiseShipMissionTimeRequest request)
    {
        var state = PoolOf(roster.RequireProven(player));
        // Free rather than Offered, which would refuse the very missions that still wait for their
        // start.
        var mission = Free(state, request.MissionId);
        // The price depends on the seconds left, so it is worked out before the start time moves.
        PayGems(player, Prices.Skip(design, mission.StartTime - clock.Now));
        mission.StartTime = Math.Min(mission.StartTime, clock.Now);
        return new() { Mission = { state.ToParams() } };
    }

    [Command(CommandCode.GuildCruiseShipMissionFail)]
    GuildCruiseShipMissionFailResponse ReportFailure(Player player, GuildCruiseShipMissionFailRequest request)
    {
        var guild = roster.Require(player);
        // The id must match too, so a late report about an earlier mission can't fail the one held
        // now.
        if (PoolOf(guild).HeldBy(player.Id) is not { } mission || mission.Id != request.ServerMissionId)
            throw new Refused(StatusCode.InvalidData);
        Fail(player, guild, mission);
        return new() { Mission = mission.ToParam() };
    }

    [Command(CommandCode.GuildCruiseShipMissionDiscard)]
    GuildCruiseShipMissionDiscardResponse Discard(Player player, GuildCruiseShipMissionDiscardRequest request)
    {
        var guild = roster.Require(player, GuildAction.DiscardCruiseTournamentMission);
        var state = PoolOf(guild);
        // Offered also keeps members from discarding a mission that somebody holds or that hasn't
        // started yet.
        pool.Discard(guild, Offered(state, request.ServerMissionId));
        return new() { Mission = { state.ToParams() } };
    }

    /// <summary>Lets that much time pass for all missions of the guild, and for their quests.</summary>
    [Command(CommandCode.ShiftCruiseShipMissionCheat)]
    ShiftCruiseShipMissionCheatResponse Shift(Player player, ShiftCruiseShipMissionCheatRequest request)
    {
        var state = PoolOf(roster.Require(player));
        // A negative shift would push the times into the future. Zero is accepted and changes no
        // time.
        if (request.SecondsShift < 0)
            throw new Refused(StatusCode.InvalidTimeAmount);
        foreach (var mission in state.Missions)
        {
            // Times stop at 0: a start of 100 shifted by 250 becomes 0, not -150.
            mission.StartTime = Math.Max(0, mission.StartTime - request.SecondsShift);
            mission.EndTime = Math.Max(0, mission.EndTime - request.SecondsShift);
            if (mission.State == GuildMissionState.GuildMissionPicked && players.Find(mission.Member) is { } member
                && MissionQuestFeature.QuestOf(member) is { } quest)
            {
                // The quest has its own end time, so it is set to the mission's. The holder may be
                // someone other than the caller, so the change is pushed to them.
                quest.EndTime = mission.EndTime;
                engine.Push(member, [quest]);
            }
        }
        return new()
        {
            Missions = { state.ToParams() },
            Quest = MissionQuestFeature.QuestOf(player) is { } own ? engine.Progress.ToParam(own) : null,
        };
    }

    /// <summary>One that is gone was discarded, or belonged to the cycle before.</summary>
    static Mission Free(CruiseState state, int id) =>
        state.Find(id) is { IsFree: true } mission ? mission : throw new Refused(StatusCode.AlreadyClaimed);

    /// <summary>
    /// The var pattern always matches and only names the result, so the clock alone decides here.
    /// Free runs first: a mission that is taken or gone gives AlreadyClaimed, whatever its start
    /// time.
    /// </summary>
    Mission Offered(CruiseState state, int id) =>
        Free(state, id) is var mission && clock.IsOver(mission.StartTime)
            ? mission
            : throw new Refused(StatusCode.TimerNotReady);

    CruiseState PoolOf(Guild guild) => pool.Of(guild) ?? throw new Refused(StatusCode.EventIsNotRunning);

    /// <summary>Refuses while it runs, and if it was completed in time.</summary>
    void Fail(Player player, Guild guild, Mission held)
    {
        // A completed quest can't be failed even after the end time. A player without a quest
        // passes the second test, so the mission can still be failed once its time is over.
        if (!clock.IsOver(held.EndTime) || MissionQuestFeature.QuestOf(player)?.State == QuestStateType.Completed)
            throw new Refused(StatusCode.QuestTaskNotFinishable);
        quests.End(player, guild, GuildMissionState.GuildMissionFail);
    }

    void PayGems(Player player, long price) => cashier.Pay(player, [new(design.Constants.HardCurrency, price)]);
}
