using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Guilds;
using static Kestrel.Tidewood.Protocol.GuildMissionState;

namespace Kestrel.Tidewood.Server.CruiseShip;

/// <summary>Keeps each guild supplied with missions. A pool is brought up to date when somebody looks at it.</summary>
sealed class MissionPool(DesignData design, Clock clock, Calendar calendar, Features features, GuildRoster roster)
{
    /// <summary>Null in a game without a cruise ship.</summary>
    public EventType? Event =>
        design.Tournaments.Find(TournamentType.CruiseShip) is { } series ? design.EventOf(series) : null;

    /// <summary>The cruise that is under way.</summary>
    public EventRun? Run => Event is { } cruise ? calendar.RunOf(cruise.Id) : null;

    IGuildTournaments Series => features.Get<IGuildTournaments>();

    /// <summary>Null while no cruise runs.</summary>
    public CruiseState? Of(Guild guild)
    {
        if (Run is not { } run)
            return null;
        var state = guild.Get<CruiseState>();
        state.Missions.RemoveAll(mission => design.CruiseShipMissions.Find(mission.Type) is null);
        var cycleStart = clock.Now - (clock.Now - run.Start) % CruiseState.CycleLength;
        if (state.RunId != run.Id || state.CycleStart != cycleStart)
        {
            // Held missions outlast even the cruise: a completed one waits for its member, if that is a real one.
            var simulated = roster.Members(guild).Where(member => member.Profile.Neighbour != null)
                .Select(member => member.Id).ToHashSet();
            state.Missions.RemoveAll(mission => mission.IsFree || (state.RunId != run.Id
                && (mission.State != GuildMissionPicked || simulated.Contains(mission.Member))));
            state.RunId = run.Id;
            state.CycleStart = cycleStart;
            state.Discards = 0;
            Fill(guild, cycleStart);
        }
        // A mission whose time ran out is replaced without waiting for its member to report that.
        var lastLapse = state.Missions.Where(HasLapsed).Select(mission => mission.EndTime).DefaultIfEmpty().Max();
        Fill(guild, Math.Max(clock.Now, lastLapse + design.Constants.CruiseShipMissionCooldown));
        return state;
    }

    /// <summary>How many missions a member may end in a cycle without buying one.</summary>
    public int DailyLimit(Guild guild)
    {
        var league = Series.LeaguesOf(guild).First(each => each.BalancingId == TournamentType.CruiseShip.Value);
        return design.Tournaments[TournamentType.CruiseShip].FindLeague(league.Level)?.MissionLimit ?? 0;
    }

    public bool HasLapsed(Mission mission) => mission.State == GuildMissionPicked && mission.EndTime <= clock.Now;

    public void Assign(Mission mission, long member)
    {
        mission.State = GuildMissionPicked;
        mission.Member = member;
        mission.EndTime = clock.Now + design.CruiseShipMissions[mission.Type].CompletionTime;
    }

    /// <summary>A success earns its points. A failure keeps its deadline as its end.</summary>
    public void End(Guild guild, Mission mission, GuildMissionState outcome)
    {
        if (mission.IsCounted)
        {
            // The result of an earlier cruise has it. It mustn't show among the points and missions of this one.
            guild.Get<CruiseState>().Missions.Remove(mission);
            return;
        }
        mission.State = outcome;
        if (outcome != GuildMissionFail)
            mission.EndTime = clock.Now;
        if (outcome == GuildMissionSuccess)
            Count(guild, mission);
        Fill(guild, clock.Now + design.Constants.CruiseShipMissionCooldown);
    }

    /// <summary>Gives the guild the points of a completed mission.</summary>
    public void Count(Guild guild, Mission mission)
    {
        mission.IsCounted = true;
        Series.AddPoints(guild, TournamentKind.CruiseShip, design.CruiseShipMissions[mission.Type].TournamentPoints);
    }

    /// <summary>Each discard of a cycle makes the guild wait longer for the replacement.</summary>
    public void Discard(Guild guild, Mission mission)
    {
        var state = guild.Get<CruiseState>();
        state.Missions.Remove(mission);
        var wait = Math.Min(
            design.Constants.CruiseTournamentMissionDiscardTimer * ++state.Discards,
            design.Constants.CruiseTournamentMissionDiscardTimerMax);
        Fill(guild, clock.Now + wait, unwanted: mission.Type);
    }

    void Fill(Guild guild, int startTime, Id<CruiseShipMissionType>? unwanted = null)
    {
        var state = guild.Get<CruiseState>();
        var seenSince = clock.Now - design.Constants.CruiseShipFilterByLastLoginTimer;
        var members = Math.Max(1, roster.Members(guild).Count(member => member.Profile.LastLogin >= seenSince));
        var open = state.Missions.FindAll(mission =>
            mission.IsFree || (mission.State == GuildMissionPicked && !HasLapsed(mission)));
        while (open.Count < members * design.Constants.CruiseShipMissionRollOutLimitPerPlayer)
        {
            // Nothing is offered twice, or right after it was discarded, while there are others.
            var unused = design.CruiseShipMissions
                .Where(type => type.Id != unwanted && !open.Exists(each => each.Type == type.Id)).ToList();
            var chance = new PlayerRandom { State = (ulong)((guild.Id << 40) + state.CycleStart + state.LastId) };
            if (chance.Pick(unused.Count > 0 ? unused : [.. design.CruiseShipMissions], each => each.Weight)
                is not { } drawn)
                return;
            open.Add(new() { Id = ++state.LastId, Type = drawn.Id, StartTime = startTime });
            state.Missions.Add(open[^1]);
        }
    }
}
