/*
 * Joins the achievements that the server reports with the design data, and makes of each a record
 * with the texts, progress, rewards and state that its cell shows. CreateAll runs Create for each
 * one; where the type, the look of the level or its balancing is missing, Skip logs the reason and
 * the entry is left out, so the others still appear. GetAchievementDisplayLevel is also used by
 * the dialog's counter, which keeps the levels there in line with those in the cells.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Achievements;

/// <param name="AchievementLevel">How many levels are done.</param>
sealed record AchievementCellViewData(
    AchievementType Achievement, Gradient BackgroundReference, int AchievementLevel,
    bool IsCompleted, bool CanBeClaimed)
{
    public required LocalizerParams TitleLocalizerParams { get; init; }
    public required LocalizerParams DescriptionLocalizerParams { get; init; }
    public required LocalizerParams ProgressLocalizerParams { get; init; }
    /// <summary>
    /// A fraction in which 1 is full, not a number up to 100.
    /// </summary>
    public required float ProgressPercent { get; init; }
    public required IReadOnlyList<ItemTransaction> Rewards { get; init; }
}

/// <summary>Turns what the server tells of achievements into what their cells show.</summary>
sealed class AchievementCellViewDataFactory(DesignData design, IPlayerService player)
{
    /// <summary>
    /// The server names the level being worked on, which counts once it is finished: level 3 gives
    /// 2 while unfinished, and 3 when finished.
    /// </summary>
    public static int GetAchievementDisplayLevel(AchievementParam param) => param.Level - (param.Finished ? 0 : 1);

    /// <summary>
    /// A claimable level never shows less than its target: with a target of 10, a progress of 8 is
    /// shown as 10, and 12 stays 12. Otherwise the progress is shown as reported.
    /// </summary>
    public static long GetAchievementProgress(AchievementParam param, long target) =>
        param.CanBeClaimed ? Math.Max(target, param.Progress) : param.Progress;

    /// <summary>
    /// OfType drops the nulls of skipped entries. The sort is stable, so entries with equal
    /// SortOrder keep the order in which the server sent them.
    /// </summary>
    public List<AchievementCellViewData> CreateAll(IEnumerable<AchievementParam> achievements) =>
        [.. achievements.Select(Create).OfType<AchievementCellViewData>().OrderBy(cell => cell.Achievement.SortOrder)];

    AchievementCellViewData? Create(AchievementParam param)
    {
        if (!design.Achievements.TryGet(new(param.Id), out var type))
            return Skip($"No achievement balancing available for achievementId {param.Id}");
        var which = $"for achievement {type.Name} (id {param.Id}) level {param.Level}";
        if (AchievementLevelAdditionalData.Of(param.Level) is not { } look)
            return Skip($"No additional achievement level data available {which}");
        if (type.GetAchievementLevelType(param.Level) is not { } level)
            return Skip($"No achievement level balancing available {which}");

        var target = level.GetAchievementTargetAmount(design);
        // Finished alone isn't enough: while a reward waits to be claimed, the cell must still
        // offer it.
        var isCompleted = param is { Finished: true, CanBeClaimed: false };
        // An achievement with fewer than two levels goes by its plain name, others by a title that
        // belongs to the level. Progress of 5 towards 20 gives .25; the cast to float comes before
        // the division, which would otherwise cut it to 0. Claimable or exceeded levels give 1,
        // and the check for a target of 0 avoids dividing by it.
        return new(type, look.BackgroundReference, GetAchievementDisplayLevel(param), isCompleted, param.CanBeClaimed)
        {
            TitleLocalizerParams = type.GetAchievementMaxLevel() < 2 ? CreateText(type.NameKey()) : look.TitleOf(type),
            DescriptionLocalizerParams = CreateText(type.DescriptionKey(), DescriptionPlaceholders(level)),
            ProgressLocalizerParams = param.NotStarted
                ? CreateText("achievement.notStarted")
                : CreateText("displays.progress", GetAchievementProgress(param, target), target),
            ProgressPercent = param.CanBeClaimed || param.Progress > target ? 1
                : target == 0 ? 0 : (float)param.Progress / target,
            Rewards = level.Rewards,
        };
    }

    /// <summary>
    /// Returns null in the type of Create, so that a caller can log and leave in one statement.
    /// </summary>
    static AchievementCellViewData? Skip(string why)
    {
        Log.Error<AchievementCellViewDataFactory>(why);
        return null;
    }

    /// <summary>
    /// The values fill the description's placeholders by position, so their order has to match the
    /// localized text. When an island or building that the text needs can't be found, the list is
    /// empty.
    /// </summary>
    LocalizerParams[] DescriptionPlaceholders(AchievementLevel level)
    {
        var island = design.BuildingGrounds.Find(level.IslandId) is { } ground
            ? player.IslandPlace(ground.Id)
            : null;
        // The order of the arms matters. FulfillOrder without a time falls through to the last arm
        // and gives the amount alone. HaveBuilding first rules out a missing island, then prefers
        // a given sub-balancing id, and looks up the building last.
        return level.AchievementTask switch
        {
            AchievementTask.FulfillOrder when level.Time > 0 => [level.Amount, level.Time / 60],
            AchievementTask.HaveResource =>
                island is null || level.AchievementSubGroup is null ? [] : [level.Amount, island],
            AchievementTask.HaveBuilding when island is null => [],
            AchievementTask.HaveBuilding when level.SubBalancingId is not null => [level.Amount, level.Level, island],
            AchievementTask.HaveBuilding => level.Building(design) is { } wanted ? [wanted.BuildingLevel, island] : [],
            AchievementTask.HaveExpansions => island is null ? [] : [level.Amount, island],
            AchievementTask.ReachLeague => [LeagueLabelConfig.NameOf(level.LeagueId ?? 0)],
            AchievementTask.HaveAchievements => [],
            _ => [level.Amount],
        };
    }
}
