/*
 * Holds the first four lessons: harvest, windmill, market and bakery. `AddTo` chains them by
 * conditions, and each lesson is a method that awaits its steps in order and answers true at the
 * end. Most steps pass through `TeachAsync`, which sets what Odile talks about and rebuilds
 * whatever the step turns out to lack. The topic lives in the one `AdviceGiver` of the running
 * lesson, so it has to be set before the player is led.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>
/// Odile leads a newcomer from the first ripe wheat to the first loaf of bread. Each step looks where the player is, so
/// a lesson that was interrupted goes on from there.
/// </summary>
static class FirstMinutes
{
    /// <summary>
    /// The lesson that completes the tutorial. A new last lesson must move this number, or the
    /// tutorial would end too early.
    /// </summary>
    const int Last = 4;
    /// <summary>
    /// Upper limit for the wait in `SellAsync`, which then lets the lesson end without a sale.
    /// </summary>
    const double LongestSaleSeconds = 240;

    public static void AddTo(GameSetup game)
    {
        var stage = game.Stage;
        // The first list says when a lesson may start, the second when it is no longer needed.
        // Lesson 1 can start at once and is obsolete from level 2; the others follow their
        // predecessor and are obsolete from level 3.
        Add(1, "harvest", HarvestAsync, ConditionList.All(), FromLevel(stage, 2));
        Add(2, "windmill", BuildWindmillAsync, After(stage, 1), FromLevel(stage, 3));
        // Needs level 2 besides lesson 2, so it may have to wait after the windmill.
        Add(3, "market", SellAsync, ConditionList.All(After(stage, 2), FromLevel(stage, 2)), FromLevel(stage, 3));
        Add(4, "bakery", BakeAsync, After(stage, 3), FromLevel(stage, 3));

        void Add(
            int id, string name, Func<GuidanceController, Task<bool>> teachAsync,
            ConditionList when, ConditionList until) =>
            game.Lesson(new(id, new(name, tutorial =>
            {
                // Sent at the start of a run, so a lesson that is interrupted and begun again
                // reports twice.
                tutorial.SendEarlyGameEventTrackingAction(id, "lesson", name);
                return teachAsync(tutorial);
            }))
            {
                StartingConditions = when, ObsolescenceConditions = until, CompletesTutorial = id == Last,
            });
    }

    static async Task<bool> HarvestAsync(GuidanceController tutorial)
    {
        var design = tutorial.Design;
        // Wheat and rent are collected before the quest begins, and the sowing comes after it.
        await CollectAsync(tutorial, "ripe", design.BuildingGroups["field"]);
        await CollectAsync(tutorial, "rent", design.BuildingGroups["house"]);
        await BeginQuestAsync(tutorial, "theLastFerry");
        await TeachAsync(tutorial, new("sow"),
            () => tutorial.LeadToProduceAsync(design.Recipes["wheat"], stackSize: 2));
        return true;
    }

    static async Task<bool> BuildWindmillAsync(GuidanceController tutorial)
    {
        var design = tutorial.Design;
        var (wheat, flour) = (design.Recipes["wheat"], design.Recipes["flour"]);
        await BuildAsync(tutorial, new("windmill"), design.BuildingGroups["windmill"]);
        // The wheat named here is what the quest is finished with. The mill has to stand first, as
        // the next quest needs flour from it.
        await TeachAsync(tutorial, new("harvest"),
            () => tutorial.LeadToFinishQuestAsync(design.Quests["theLastFerry"], wheat, stackSize: 2));
        await BeginQuestAsync(tutorial, "somethingThatTurns");
        await TeachAsync(tutorial, new("flour"), () => tutorial.LeadToProduceAsync(flour, stackSize: 2));
        // Sowing comes while the flour is being ground, so the fields don't lie idle during the
        // wait.
        await TeachAsync(tutorial, new("meanwhile"), () => tutorial.LeadToProduceAsync(wheat, stackSize: 2));
        await TeachAsync(tutorial, new("ground"),
            () => tutorial.LeadToFinishQuestAsync(design.Quests["somethingThatTurns"], flour, stackSize: 2));
        return true;
    }

    static async Task<bool> SellAsync(GuidanceController tutorial)
    {
        var sold = tutorial.OrderBoardItemFulfilledCondition();
        await BeginQuestAsync(tutorial, "openForBusiness");
        // Taken after the quest has begun, so time spent on its opening doesn't count. If the
        // clock then stands at 100, the lesson gives up once it has passed 340.
        var end = tutorial.Stage.Loop.Now + LongestSaleSeconds;
        // Who has sold the first order before finds another one, which may take longer than a lesson should.
        await TeachAsync(tutorial, new("market"),
            () => tutorial.LeadToSellAsync(until: () => sold.IsTrue || tutorial.Stage.Loop.Now > end));
        return true;
    }

    static async Task<bool> BakeAsync(GuidanceController tutorial)
    {
        var design = tutorial.Design;
        // Asks for two houses in all before the bakery.
        await BuildAsync(tutorial, new("house"), design.BuildingGroups["house"], count: 2);
        await BuildAsync(tutorial, new("bakery"), design.BuildingGroups["bakery"]);
        // Someone who comes back with bread in stock has done this step already.
        if (tutorial.Get<IPlayerInventoryService>().GetAmount(design.Resources["bread"].Item) == 0)
            await TeachAsync(tutorial, new("bread"), () => tutorial.LeadToProduceAsync(design.Recipes["bread"]));
        return true;
    }

    static Task CollectAsync(GuidanceController tutorial, string text, BuildingGroupType group)
    {
        // Sets the topic itself, because collecting doesn't go through `TeachAsync`.
        AdviceOf(tutorial).Topic = new(text);
        return tutorial.LeadToCollectAsync(group);
    }

    static Task BeginQuestAsync(GuidanceController tutorial, string quest)
    {
        // Clears the last words before the quest takes over. It also forgets what was said, so the
        // same advice can be given again later.
        AdviceOf(tutorial).FallSilent();
        return tutorial.BeginQuestAsync(tutorial.Design.Quests[quest]);
    }

    static Task BuildAsync(GuidanceController tutorial, Advice topic, BuildingGroupType group, int count = 1) =>
        TeachAsync(tutorial, topic, () => tutorial.LeadToBuildAsync(group, count));

    /// <summary>Whoever lacks a building that it takes, such as a demolished one, builds that first.</summary>
    /// <param name="leadAsync">Answers what is gone; null once the player has arrived.</param>
    static async Task TeachAsync(GuidanceController tutorial, Advice topic, Func<Task<BuildingGroupType?>> leadAsync)
    {
        // Setting the topic says nothing yet. It is spoken when a step without advice of its own
        // is shown.
        AdviceOf(tutorial).Topic = topic;
        // Tries the step again after each rebuilt building, until nothing is missing. If the
        // windmill is gone during the flour step, it is built first and the flour step then starts
        // over.
        while (await leadAsync() is { } gone)
        {
            await BuildAsync(tutorial, new("gone", gone.NameKey()), gone);
            // `BuildAsync` comes back through this method and leaves its own topic behind, so the
            // step's topic must be set again.
            AdviceOf(tutorial).Topic = topic;
        }
    }

    /// <summary>
    /// Creates the speaker on first use and finds the same one afterwards. A second one wouldn't
    /// know what has been said.
    /// </summary>
    static AdviceGiver AdviceOf(GuidanceController tutorial) =>
        tutorial.Find<AdviceGiver>() ?? tutorial.Add(new AdviceGiver(tutorial));

    static ConditionList After(Stage stage, int lesson) =>
        ConditionList.All(new FinishedTutorialGuidanceCondition(stage, lesson));

    static ConditionList FromLevel(Stage stage, int level) =>
        ConditionList.All(new PlayerLevelCondition(stage.Tools, level));
}
