using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.CruiseShip;

/// <summary>A guild's missions of its latest cruise: the open ones, and those that its members have ended.</summary>
sealed class CruiseState : IGuildState
{
    public const int CycleLength = TimeUnits.Day;

    public static string Domain => "cruise";

    /// <summary>Room for a full guild that ends all the missions it may, on every day of a cruise.</summary>
    public static int MaxSize => 256 << 10;

    public int RunId { get; set; }
    public int CycleStart { get; set; }
    public int LastId { get; set; }

    /// <summary>In this cycle.</summary>
    public int Discards { get; set; }

    public List<Mission> Missions { get; init; } = [];

    public Mission? Find(int id) => Missions.Find(mission => mission.Id == id);

    public Mission? HeldBy(long member) =>
        Missions.Find(mission => mission.Member == member && mission.State == GuildMissionState.GuildMissionPicked);

    /// <summary>Completed, given up and failed ones count alike.</summary>
    public int EndedTodayBy(long member) => Missions.Count(mission => mission.Member == member
        && mission.State != GuildMissionState.GuildMissionPicked && mission.EndTime >= CycleStart);

    public IEnumerable<GuildCruiseShipMissionParam> ToParams() => Missions.Select(mission => mission.ToParam());
}

sealed class Mission
{
    public int Id { get; init; }
    public Id<CruiseShipMissionType> Type { get; init; }
    public GuildMissionState State { get; set; }

    /// <summary>It can't be picked before.</summary>
    public int StartTime { get; set; }

    /// <summary>Its deadline, or when it was completed or given up.</summary>
    public int EndTime { get; set; }

    /// <summary>0 while it is free.</summary>
    public long Member { get; set; }

    /// <summary>The guild has its points, though the member may still have to take the reward.</summary>
    public bool IsCounted { get; set; }

    internal bool IsFree => State == GuildMissionState.GuildMissionFree;

    public GuildCruiseShipMissionParam ToParam() => new()
    {
        Id = Id, MissionId = Type.Value, State = State, StartTime = StartTime, EndTime = EndTime,
        AssignedMemberId = Member,
    };
}
