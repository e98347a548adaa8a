/*
 * Answers small questions about missions and their quests from the design data, without state of
 * its own. A mission that the design data lack yields null or no points instead of an exception,
 * so callers can go on with a list that is partly unknown to this client.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.GuildMissionState;

namespace Kestrel.Tidewood.Game.Events.CruiseShip;

public static class CruiseShipMissions
{
    /// <summary>Null if the server names a mission that this client's design data lack.</summary>
    public static CruiseShipMissionType? TypeOf(this DesignData design, GuildCruiseShipMissionParam mission) =>
        design.CruiseShipMissions.Find(new(mission.MissionId));

    /// <summary>What the successful ones among them have earned.</summary>
    public static int PointsOf(this DesignData design, IEnumerable<GuildCruiseShipMissionParam> missions) => missions
        .Where(mission => mission.State == GuildMissionSuccess)
        .Sum(mission => design.TypeOf(mission)?.TournamentPoints ?? 0);

    /// <summary>
    /// A mission that the player gave up or failed counts as ended just like a success, and so uses
    /// up part of the daily limit. Free and picked ones do not count.
    /// </summary>
    internal static bool IsEndedBy(this GuildCruiseShipMissionParam mission, long player) =>
        mission.AssignedMemberId == player
        && mission.State is GuildMissionSuccess or GuildMissionTrash or GuildMissionFail;

    /// <summary>
    /// This relies on the order of the enum's values: whatever comes before Completed is under way.
    /// An overdue quest still passes, since time is not looked at here.
    /// </summary>
    internal static bool IsUnderWay(this QuestParam quest) => quest.State < QuestStateType.Completed;

    /// <summary>The icon of a mission's quest.</summary>
    internal static string? TaskIconOf(this DesignData design, QuestParam quest)
    {
        // A quest carries the id of its mission type, so it can be looked up among the missions.
        // The icon comes from the first task, and a quest without tasks has none.
        if (design.CruiseShipMissions.Find(new(quest.QuestId)) is not { } type || quest.Task is not [var first, ..])
            return null;
        if (type.TryGetQuestTask(first.TaskId) is { } task && design.TryGetQuestTaskConfigData(task) is not null)
            return design.GetTaskIcon(task);
        Log.Error<CruiseShipMissionType>($"No QuestTaskConfigData for task id {first.TaskId} found");
        return null;
    }
}
