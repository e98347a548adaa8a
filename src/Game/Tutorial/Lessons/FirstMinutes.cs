using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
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
    const int Last = 4;
    const double LongestSaleSeconds = 240;
    const double FarewellSeconds = 8;

    public static void AddTo(GameSetup game)
    {
        var stage = game.Stage;
        Add(1, "harvest", HarvestAsync, ConditionList.All(), FromLevel(stage, 2));
        Add(2, "windmill", BuildWindmillAsync, After(stage, 1), FromLevel(stage, 3));
        Add(3, "market", SellAsync, ConditionList.All(After(stage, 2), FromLevel(stage, 2)), FromLevel(stage, 3));
        Add(4, "bakery", BakeAsync, After(stage, 3), FromLevel(stage, 3));

        void Add(
            int id, string name, Func<GuidanceController, Task<bool>> teachAsync, ConditionList when, ConditionList until) =>
            game.Lesson(new(id, new(name, tutorial =>
            {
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
        tutorial.Say("ripe");
        await tutorial.LeadToCollectAsync(design.BuildingGroups["field"]);
        tutorial.Say("rent");
        await tutorial.LeadToCollectAsync(design.BuildingGroups["house"]);
        tutorial.HideTutorialWidgetAction();
        await tutorial.BeginQuestAsync(design.Quests["theLastFerry"]);
        await TeachAsync(tutorial, "sow", () => tutorial.LeadToProduceAsync(design.Recipes["wheat"], stackSize: 2));
        return true;
    }

    static async Task<bool> BuildWindmillAsync(GuidanceController tutorial)
    {
        var design = tutorial.Design;
        var (wheat, flour) = (design.Recipes["wheat"], design.Recipes["flour"]);
        await BuildAsync(tutorial, "windmill", design.BuildingGroups["windmill"]);
        await TeachAsync(tutorial, "harvest",
            () => tutorial.LeadToFinishQuestAsync(design.Quests["theLastFerry"], wheat, stackSize: 2));
        tutorial.HideTutorialWidgetAction();
        await tutorial.BeginQuestAsync(design.Quests["somethingThatTurns"]);
        await TeachAsync(tutorial, "flour", () => tutorial.LeadToProduceAsync(flour, stackSize: 2));
        await TeachAsync(tutorial, "meanwhile", () => tutorial.LeadToProduceAsync(wheat, stackSize: 2));
        await TeachAsync(tutorial, "ground",
            () => tutorial.LeadToFinishQuestAsync(design.Quests["somethingThatTurns"], flour, stackSize: 2));
        return true;
    }

    static async Task<bool> SellAsync(GuidanceController tutorial)
    {
        var sold = tutorial.OrderBoardItemFulfilledCondition();
        await tutorial.BeginQuestAsync(tutorial.Design.Quests["openForBusiness"]);
        var end = tutorial.Stage.Loop.Now + LongestSaleSeconds;
        // Who has sold the first order before finds another one, which may take longer than a lesson should.
        await TeachAsync(tutorial, "market",
            () => tutorial.LeadToSellAsync(until: () => sold.IsTrue || tutorial.Stage.Loop.Now > end));
        return true;
    }

    static async Task<bool> BakeAsync(GuidanceController tutorial)
    {
        var design = tutorial.Design;
        await BuildAsync(tutorial, "house", design.BuildingGroups["house"], count: 2);
        var bakery = design.BuildingGroups["bakery"];
        await TeachAsync(tutorial, "bakery",
            () => tutorial.LeadToHaveAsync(design.Recipes["flour"], amount: 2, wantedFor: bakery));
        await BuildAsync(tutorial, "bakery", bakery);
        await TeachAsync(tutorial, "bread", () => tutorial.LeadToProduceAsync(design.Recipes["bread"]));
        tutorial.Say("farewell");
        await tutorial.DelayAsync(FarewellSeconds);
        return true;
    }

    static async Task BuildAsync(GuidanceController tutorial, string text, BuildingGroupType group, int count = 1)
    {
        var building = tutorial.FindFirstLevelBuildingBalancingAssetInGroupAction(group.Id);
        await TeachAsync(tutorial, tutorial.FindMissing(building) is null ? text : "missing",
            () => tutorial.LeadToBuildAsync(group, count, isPlacingEnough: true));
        await TeachAsync(tutorial, $"unveil-{group.Name}", () => tutorial.LeadToBuildAsync(group, count));
    }

    /// <summary>Whoever has demolished what it takes is asked to build that anew, and then goes on.</summary>
    /// <param name="leadAsync">Answers what is gone; null once the player has arrived.</param>
    static async Task TeachAsync(GuidanceController tutorial, string text, Func<Task<BuildingGroupType?>> leadAsync)
    {
        tutorial.Say(text);
        while (await leadAsync() is { } gone)
        {
            await BuildAsync(tutorial, "gone", gone);
            tutorial.Say(text);
        }
    }

    static ConditionList After(Stage stage, int lesson) =>
        ConditionList.All(new FinishedTutorialGuidanceCondition(stage, lesson));

    static ConditionList FromLevel(Stage stage, int level) =>
        ConditionList.All(new PlayerLevelCondition(stage.Tools, level));
}
