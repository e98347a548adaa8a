using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Island;
using Kestrel.Tidewood.Server.Progression;
using static Kestrel.Tidewood.Design.Quests.QuestTaskKind;

namespace Kestrel.Tidewood.Server.Quests.Tasks;

/// <summary>What the player's state says about a task, so that old deeds count.</summary>
sealed class TaskReader(DesignData design)
{
    /// <summary>Null for a task that is counted instead.</summary>
    public long? Read(Player player, Quest quest, QuestTask task) => task.Kind switch
    {
        ReachPlayerLevel => player.Profile.Level,
        HaveExpansions => GroundOf(player, task)?.Expansions.Count ?? 0,
        HaveBuildingGround => GroundOf(player, task) is null ? 0 : 1,
        HaveAnyBuilding => player.Island.Buildings.Count(building =>
            building.Ground.Value == task.BalancingId?.Id && FinishedLevel(building) > 0),
        HaveBuildingOfGroup => LevelsInGroup(player, task).Count(level => level > 0),
        HaveBuildingLevelOfGroup => LevelsInGroup(player, task).DefaultIfEmpty().Max(),
        HaveHappiness => task.Item is { } happiness ? player.Inventory.GetAmount(happiness) : 0,
        JoinGuild => player.Profile.GuildId is null ? 0 : 1,
        CompleteQuests when task.BalancingId is { } named => player.Quests.IsFinished(named) ? 1 : 0,
        CompleteQuests => player.Quests.Finished.Count,
        // One that was left over from an earlier day is no part of this day's round.
        CompleteDailyQuests when quest.Type == QuestType.DailyQuest => player.Quests.OfType(QuestType.DailyQuest)
            .Count(other => other.State == QuestStateType.Finished && other.EndTime == quest.EndTime),
        ReachThreshold => player.Get<EventState>().Running
            .Where(part => design.Events.Find(part.Event)?.ThresholdEventId is { } ladder
                && ladder.Value == (task.BalancingId?.Id ?? ladder.Value))
            .Select(part => part.Points).DefaultIfEmpty().Max(),
        AutoComplete => task.Amount,
        ChangePlayerName when DefaultPlayerName.NumberIn(player.Profile.Name) is null => 1,
        TakeSurvey when player.Get<EventState>().Running.Any(part => part.IsSurveyTaken) => 1,
        ChangeIslandName when player.Island.Grounds.Any(ground => ground.Name != "") => 1,

        // Who has done all there is to do would wait for ever.
        ConstructBuildingOfGroup when HasAllBuildings(player, task) => task.Amount,
        UnlockResearch when HasAllResearch(player, task) => task.Amount,
        _ => null,
    };

    /// <summary>Nearly every command moves items, and a look at the island has all of it compared for saving.</summary>
    public static bool MayBeChangedBy(Fact? fact, QuestTask task) =>
        fact is not (ItemEarned or ItemSpent) || task.Kind is not (HaveExpansions or HaveBuildingGround
            or HaveAnyBuilding or HaveBuildingOfGroup or HaveBuildingLevelOfGroup or ConstructBuildingOfGroup);

    static Ground? GroundOf(Player player, QuestTask task) => player.Island.FindGround(new(task.BalancingId?.Id ?? 0));

    /// <summary>0 while it is first built.</summary>
    int FinishedLevel(Building building) =>
        design.Buildings[building.Type].BuildingLevel - (building.Construction is null ? 0 : 1);

    IEnumerable<int> LevelsInGroup(Player player, QuestTask task) => player.Island.Buildings
        .Where(building => design.Buildings[building.Type].BuildingGroupId.Value == task.BalancingId?.Id)
        .Select(FinishedLevel);

    /// <summary>Stored ones count towards the limit, too.</summary>
    bool HasAllBuildings(Player player, QuestTask task) =>
        task.Subject(design.BuildingGroups) is { } group
        && LevelsInGroup(player, task).Count(level => level > 0) + design.Levels.Of(group.Id)
            .Sum(level => player.Inventory.GetAmount(level.Item) + player.Inventory.GetAmount(level.StoredItem))
        >= group.GetMaxAmount(player.Profile.Level);

    bool HasAllResearch(Player player, QuestTask task) => design.Researches
        .Where(line => line.Id.Value == (task.BalancingId?.Id ?? line.Id.Value))
        .All(line => player.Get<ResearchState>().Levels.GetValueOrDefault(line.Id.Value) >= line.MaxAmountOfResearches);
}
