/*
 * Works out the value that an achievement's progress is measured by. Some tasks count facts: After
 * adds to Best, or keeps a run or a list of times in the progress it is given, so calling it twice
 * for one fact would count twice. For the others the fact is only a signal, and Read computes the
 * value afresh from the player's state. Such a task needs a case in both methods, since Read also
 * supplies the starting value at set-up. Results may be lower than before; the caller keeps the
 * highest.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Island;
using Kestrel.Tidewood.Server.Progression;
using Kestrel.Tidewood.Server.Quests;

namespace Kestrel.Tidewood.Server.Achievements;

/// <summary>What each task of an achievement counts.</summary>
sealed class AchievementTasks(DesignData design, Clock clock)
{
    /// <summary>Where the task stands after a fact; null if the fact doesn't concern it.</summary>
    public long? After(Fact fact, Player player, AchievementLevel task, AchievementProgress progress) =>
        (task.AchievementTask, fact) switch
        {
            (AchievementTask.FulfillOrder, OrderFulfilled order) when Names(task, order.Board.Id.Value) =>
                task.Time > 0 ? CountWithin(task.Time, progress.Times) : progress.Best + 1,
            (AchievementTask.SendShip, VehicleSent sent) when Names(task, sent.Board.Id.Value) => progress.Best + 1,
            (AchievementTask.SendConsecutiveFullShips, VehicleSent sent) when Names(task, sent.Board.Id.Value) =>
                progress.Streak = sent.IsFull ? progress.Streak + 1 : 0,
            (AchievementTask.EarnResource, ItemEarned earned) when earned.Item == task.Item =>
                progress.Best + earned.Amount,
            (AchievementTask.CollectProduction, ProductsCollected collected)
                when Names(task, collected.Building.BuildingGroupId.Value) && IsOfKind(collected.Building, task) =>
                progress.Best + 1,
            (AchievementTask.HelpOthers, OrderHelpGiven) => progress.Best + 1,
            (AchievementTask.ActivateRune, RuneActivated rune) when Names(task, rune.Rune.Value) => progress.Best + 1,
            (AchievementTask.ReachLeague, LeagueReached league) => league.Level,
            (AchievementTask.LogInStreak, DayBegun day) => progress.Streak = day.IsInARow ? progress.Streak + 1 : 1,

            (AchievementTask.HaveResource, ItemEarned earned) when earned.Item == task.Item => Read(player, task),
            (AchievementTask.HaveResource, ItemAdjusted changed) when changed.Item == task.Item => Read(player, task),
            (AchievementTask.HaveBuilding, BuildingFinished or BuildingPlaced)
                or (AchievementTask.HaveResearch, ResearchLevelReached)
                or (AchievementTask.HaveExpansions, ExpansionUnlocked or FeatureUnlocked)
                or (AchievementTask.HaveAchievements, AchievementClaimed) => Read(player, task),
            _ => null,
        };

    /// <summary>For tasks that the player's state tells, so that old deeds count; 0 for the others.</summary>
    public long Read(Player player, AchievementLevel task) => task.AchievementTask switch
    {
        AchievementTask.HaveResource when task.Item is { } item => player.Inventory.GetAmount(item),
        AchievementTask.HaveBuilding => CountBuildings(player, task),
        AchievementTask.HaveResearch => player.Get<ResearchState>().Levels.Values.Sum(),
        AchievementTask.HaveExpansions => player.Island.Grounds
            .Where(ground => ground.Type == (task.IslandId ?? ground.Type)).Sum(ground => ground.Expansions.Count),
        AchievementTask.HaveAchievements => player.Get<AchievementState>().Achievements
            .Where(other => !CountsAchievements(other.Key)).Sum(other => other.Value.ClaimedLevels),
        _ => 0,
    };

    /// <summary>
    /// A task that names no id takes them all; otherwise the ids must be equal.
    /// </summary>
    static bool Names(AchievementLevel task, int id) => task.BalancingId is not { } wanted || wanted.Id == id;

    /// <summary>
    /// The kind is looked up in the building's group, so all levels of a building share it. A task
    /// without a kind accepts any building.
    /// </summary>
    bool IsOfKind(BuildingType building, AchievementLevel task) => task.SubBalancingId is not { } kind
        || design.BuildingGroups[building.BuildingGroupId].BuildingSubGroup.Contains(kind);

    /// <summary>
    /// Read leaves these out of its sum, or claiming a level of such an achievement would itself
    /// bring its next level closer. One that the design no longer has yields false here, so its
    /// claimed levels still count.
    /// </summary>
    bool CountsAchievements(Id<AchievementType> achievement) => design.Achievements.Find(achievement)
        is { AchievementLevel: [{ AchievementTask: AchievementTask.HaveAchievements }, ..] };

    int CountWithin(int seconds, List<int> times)
    {
        // Times exactly at the limit stay. For 60 seconds with times 100 and 150, a fact at 160
        // keeps both and returns 3, while one at 170 drops 100 and returns 2.
        times.RemoveAll(time => time < clock.Now - seconds);
        times.Add(clock.Now);
        return times.Count;
    }

    /// <summary>The highest level of the one building that is asked for, or how many of a kind have a level.</summary>
    long CountBuildings(Player player, AchievementLevel task)
    {
        // A building under construction counts one level below its type: one of level 3 as 2, and
        // one of level 1 as 0, so it isn't standing yet. Without an island in the task, each
        // ground is compared with itself and passes.
        var standing =
            from building in player.Island.Buildings
            where building.Ground == (task.IslandId ?? building.Ground)
            let type = design.Buildings[building.Type]
            select (Type: type, Level: type.BuildingLevel - (building.Construction is null ? 0 : 1));
        // With a wanted building, its own level is ignored and its whole group is searched;
        // DefaultIfEmpty gives 0 where Max would throw for a player who has none. Otherwise
        // buildings are counted, from level 1 even if the task's level is 0: levels 0, 1 and 3
        // make 2.
        return task.Building(design) is { } wanted
            ? standing.Where(each => each.Type.BuildingGroupId == wanted.BuildingGroupId)
                .Select(each => each.Level).DefaultIfEmpty().Max()
            : standing.Count(each => each.Level >= Math.Max(1, task.Level) && IsOfKind(each.Type, task));
    }
}
