using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Guilds;
using Kestrel.Tidewood.Server.Inbox;
using Kestrel.Tidewood.Server.Quests.Tasks;
using static Kestrel.Tidewood.Protocol.GuildMissionState;

namespace Kestrel.Tidewood.Server.CruiseShip;

/// <summary>A picked mission is played as its member's one cruise quest. The two begin and end together.</summary>
sealed class MissionQuestFeature(
    Schedule schedule, Players players, GuildStore guilds, MissionPool pool, QuestEngine engine, InboxFeature inbox)
    : Feature
{
    const QuestType Type = QuestType.CruiseShipQuest;
    const string LastCallJob = "count completed mission";

    public static Quest? QuestOf(Player player) => player.Quests.OfType(Type).FirstOrDefault();

    public void Begin(Player player, Mission mission)
    {
        pool.Assign(mission, player.Id);
        player.Quests.Quests.RemoveAll(quest => quest.Type == Type);
        var quest = engine.Progress.Create(player, Type, mission.Type.Value, mission.EndTime);
        engine.Progress.Start(player, quest);
        player.Quests.Quests.Add(quest);
        engine.Push(player, [quest]);
        // Just before the tournament's result is made.
        schedule.Set(LastCallJob, player.Id, pool.Run!.End - 1);
    }

    /// <param name="guild">Null if there is none any more.</param>
    public void End(Player player, Guild? guild, GuildMissionState outcome)
    {
        if (guild is not null && (pool.Of(guild) ?? guild.Get<CruiseState>()).HeldBy(player.Id) is { } mission)
            pool.End(guild, mission, outcome);
        if (QuestOf(player) is not { } quest)
            return;
        player.Quests.Quests.Remove(quest);
        if (quest.State == QuestStateType.Finished)
            return;
        quest.State = QuestStateType.Removed;
        engine.Push(player, [quest]);
    }

    public override void OnFact(Player player, Fact fact)
    {
        switch (fact)
        {
            case QuestFinished { Type: Type }:
                End(player, guilds.Of(player), GuildMissionSuccess);
                break;
            case QuestGivenUp { Type: Type }:
                End(player, guilds.Of(player), GuildMissionTrash);
                break;
            case GuildLeft left when QuestOf(player) is { State: QuestStateType.Completed } completed
                && engine.Progress.RecordOf(completed) is { } mission:
                // The guild keeps the points, and the reward that the member hasn't taken yet follows by post.
                inbox.Send(player.Id, Letter.FromTexts("letters.cruise") with { Attachments = mission.Reward });
                End(player, guilds.Find(left.GuildId), GuildMissionSuccess);
                break;
            case GuildLeft left:
                End(player, guilds.Find(left.GuildId), GuildMissionTrash);
                break;
            case EventEnded ended when ended.Event == pool.Event?.Id && QuestOf(player) is { IsUnderWay: true }:
                // Not ended in the pool, where it could count against the first day of the next cruise.
                guilds.Of(player)?.Get<CruiseState>().Missions
                    .RemoveAll(mission => mission.Member == player.Id && mission.State == GuildMissionPicked);
                End(player, guild: null, GuildMissionFail);
                break;
        }
    }

    /// <summary>The member may take the reward later, but the points count now or never.</summary>
    [Job(LastCallJob)]
    void CountCompleted(long member)
    {
        if (players.Find(member) is { } player && QuestOf(player)?.State == QuestStateType.Completed
            && guilds.Of(player) is { } guild && guild.Get<CruiseState>().HeldBy(member) is { } mission)
            pool.Count(guild, mission);
    }
}
