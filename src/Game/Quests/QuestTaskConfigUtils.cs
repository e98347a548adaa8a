/*
 * Puts quest tasks into words and plays the guidance that shows how to do them. A description is
 * either a sentence written for one building group or the text of the configuration, filled with
 * values that depend on the kind of task. Guidances are found by name: features offer them through
 * QuestGuidance, and a content check reports configurations that name one nobody offers. Playing
 * one brings the player home from a visit first, then hands the guidance its quest, its target and
 * the amount still missing.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Design.Quests.QuestTaskKind;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary>Puts tasks into words, and shows the player how to do them.</summary>
public interface IQuestTaskConfigUtils
{
    LocalizerParams GetTaskDescription(QuestTaskConfig config, QuestTask task);

    /// <summary>Whether the guidance that it names exists.</summary>
    bool HasGuidance(QuestTaskConfig config);

    /// <summary>Ends with the guidance.</summary>
    /// <param name="done">How much of the task's amount counts already.</param>
    Task PlayTaskGuidanceAsync(int questId, QuestTask task, QuestTaskConfig config, long done);
}

public static class QuestGuidanceSetup
{
    /// <summary>Offers a guidance to the tasks whose configuration has its name as guidanceReference.</summary>
    public static void QuestGuidance(this GameSetup game, Guidance guidance) => game.Add(guidance);

    /// <summary>
    /// The names are collected when the check runs, not when it is registered, so guidances added
    /// in between count as well.
    /// </summary>
    internal static void CheckGuidances(this GameSetup game) => game.ContentCheck((design, report) =>
    {
        var offered = game.All<Guidance>().Select(guidance => guidance.Name).ToHashSet();
        foreach (var config in design.QuestTaskConfigs)
        {
            // Who only has to listen needs no help.
            var needsNone = config.Goal.Kind == AutoComplete && config.GuidanceReference == "";
            // A task that completes by itself is let off only while it names no guidance. If it
            // names one, that has to be on offer as for any other task.
            report.If(!needsNone && !offered.Contains(config.GuidanceReference),
                config, nameof(config.GuidanceReference), config.GuidanceReference == ""
                    ? "every task can be shown to the player, so name what \"Show me\" plays"
                    : $"no feature offers the guidance \"{config.GuidanceReference}\"");
        }
    });
}

sealed class QuestTaskConfigUtils(IEnumerable<Guidance> guidances) : GameService, IQuestTaskConfigUtils
{
    /// <summary>
    /// A sentence of the group's own goes first and gets the amount alone. Otherwise the
    /// configuration decides whether its text gets just the amount or the values that Placeholders
    /// picks for the kind of task.
    /// </summary>
    public LocalizerParams GetTaskDescription(QuestTaskConfig config, QuestTask task) =>
        OwnSentence(task) is { } sentence
            ? CreateText(sentence, task.Amount)
            : CreateText(config.DescriptionLocaKey,
                config.ForceUseAmountAsOnlyDescPlaceholder ? [task.Amount] : Placeholders(task));

    public bool HasGuidance(QuestTaskConfig config) => GuidanceOf(config) is not null;

    public async Task PlayTaskGuidanceAsync(int questId, QuestTask task, QuestTaskConfig config, long done)
    {
        // Looked up before anything else, so that nobody is taken home from a visit for a guidance
        // that doesn't exist.
        if (GuidanceOf(config) is not { } guidance)
        {
            Log.Error<QuestTaskConfigUtils>($"Guidance reference for {config.Goal.Kind} is null");
            return;
        }
        // A toast opens quests on a visit, too, but what they ask for is at home.
        if (Get<IVisitOtherPlayerService>() is { IsVisitingAnotherPlayer: true } visit)
            await visit.ReturnToOwnArchipelagoAsync();
        // What is given away may have been there before.
        if (task is { Kind: GiveResource, Item: { } gift }) done += Get<IPlayerInventoryService>().GetAmount(gift);
        // The amount is what is still missing, and never less than zero. For a gift of 10 with 2
        // counted and 5 in the inventory, done is 7 and the guidance asks for 3; with 12 in the
        // inventory it would be -4 and becomes 0. The target id is that of the item, or else of
        // the design record that the task names, or else 0.
        await Get<IGuidanceService>().ShowGuidanceAsync(guidance, controller => controller.Add(new QuestGuidanceInput
        {
            QuestId = questId,
            TargetInventoryId = task.Item?.Id ?? task.BalancingId?.Id ?? 0,
            TargetInventoryGroupId = task.Item?.Group.Value ?? 0,
            TargetAmount = (int)Math.Max(0, task.Amount - done),
        }));
    }

    /// <summary>Most buildings have one of their own: "Build a windmill" doesn't read like a form.</summary>
    string? OwnSentence(QuestTask task) =>
        task.Kind is HaveBuildingOfGroup or ConstructBuildingOfGroup
        && task.Subject(Design.BuildingGroups) is { } group && $"buildTask.{group.Name}" is var key
        && Get<ILocalizationService>().Language.Current.Find(key) is not null
            ? key
            : null;

    /// <summary>
    /// Null if nobody offers that name; if several guidances share it, the first one is played.
    /// </summary>
    Guidance? GuidanceOf(QuestTaskConfig config) =>
        guidances.FirstOrDefault(guidance => guidance.Name == config.GuidanceReference);

    /// <summary>
    /// The first arm that fits wins, and the order within an array is the order in which the text
    /// receives its values: collecting from a group gives name and amount, having one gives amount
    /// and name. ReachThreshold without a subject takes the bare amount early on, so only one with
    /// a subject gets as far as ThresholdNumber. Where a needed recipe, group or item can't be
    /// found, the arm doesn't match, and the task ends up with no values at all.
    /// </summary>
    LocalizerParams[] Placeholders(QuestTask task) => task.Kind switch
    {
        ReachPlayerLevel or FulfillOrder or CompleteDailyQuests or HelpFulfillOrder or SendShips or SendPlanes
            or CatchFish or GreetNpcs or CompleteCruiseMissions => [task.Amount],
        HaveExpansions or HaveAnyBuilding => [task.Amount, IslandPlace(task.Subject(Design.BuildingGrounds))],
        StartProduction or ReachThreshold when !task.Goal.HasSubject => [task.Amount],
        StartProduction when task.Subject(Design.Recipes) is { } recipe => [CreateText(recipe.NameKey())],
        CollectProductionFromBuildingGroup or StartProductionInBuildingGroup when GroupName(task) is { } group =>
            [group, task.Amount],
        HaveBuildingOfGroup or HaveBuildingLevelOfGroup when GroupName(task) is { } group => [task.Amount, group],
        ConstructBuildingOfGroup when GroupName(task) is { } group => [group],
        CollectResource or EarnResource or SpendResource when task.Item is null => [task.Amount],
        CollectResource or SpendResource when ItemName(task) is { } item => [item, AmountBeside(task)],
        BuyDealsForResource when ItemName(task) is { } item => [task.Amount, item],
        HaveHappiness when Design.BuildingGrounds.FirstOrDefault(each => each.Happiness == task.Item) is { } ground =>
            [task.Amount, IslandPlace(Design.BuildingGrounds.Find(ground.IslandTypeId))],
        CompleteQuests when task.BalancingId is { } named && Design.FindQuest(named) is { } quest =>
            [CreateText(quest.TitleLocalizationKey)],
        ReachThreshold => [ThresholdNumber(task.Subject(Design.ThresholdEvents), task.Amount)],
        _ => [],
    };

    /// <summary>
    /// An unknown island still fills its place in the array, so that the text gets both of its
    /// values.
    /// </summary>
    LocalizerParams IslandPlace(BuildingGroundType? island) =>
        island is null ? CreateUnlocalizedPlainText("") : Get<IPlayerService>().IslandPlace(island.Id);

    /// <summary>Goods such as flour can't be counted within a sentence, and a single one needs no number.</summary>
    static LocalizerParams AmountBeside(QuestTask task) =>
        task.Amount == 1 ? CreateUnlocalizedPlainText("") : CreateText("questBook.amount", task.Amount);

    /// <summary>
    /// Null makes the arms of Placeholders that need the name fail, and the match goes on to those
    /// below.
    /// </summary>
    LocalizerParams? GroupName(QuestTask task) =>
        task.Subject(Design.BuildingGroups) is { } group ? CreateText(group.NameKey()) : null;

    LocalizerParams? ItemName(QuestTask task) =>
        task.Item is { } id && Design.Items.Find(id) is { } item ? CreateText(Design.NameKey(item)) : null;

    /// <summary>The prize that so many points reach, not counting one that everybody gets for nothing.</summary>
    int ThresholdNumber(ThresholdEventType? ladder, int points)
    {
        if (ladder is null) return 0;
        var events = Get<IEventService>();
        // While such an event runs, its state tells which bracket the player is in. Both lookups
        // have to succeed for that; otherwise the bracket is predicted from facts about the
        // player, so the task can be described before the event, too.
        var known = events.TryGetActiveEventWithMatchingThresholdsByBalancingId(ladder.Id, out var running)
            && events.TryGetEventThresholdByServerId(running.EventId, out var state)
                ? ladder.FindBracket(state.LevelBracketId)
                : null;
        if ((known ?? ladder.PredictBracket(each => each.AreMet(Get<IPlayerFacts>()))) is not { } bracket) return 0;
        // If the points reach four steps in a bracket with a free reward, the text speaks of prize
        // 3; without a free reward it speaks of prize 4.
        return bracket.StepsReached(points) - (ladder.DoesLevelBracketHaveFreeReward(bracket.LevelBracketId) ? 1 : 0);
    }
}
