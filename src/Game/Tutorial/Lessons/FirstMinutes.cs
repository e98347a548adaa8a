using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>
/// Odile leads a newcomer from the first ripe wheat to the first loaf of bread. Each step looks where the player is, so
/// a lesson that was interrupted goes on from there.
/// </summary>
static class FirstMinutes
{
    const int Last = 4, FirstOrderAmount = 4;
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
        tutorial.Say("sow");
        await tutorial.LeadToProduceAsync(design.Recipes["wheat"], stackSize: 2);
        return true;
    }

    static async Task<bool> BuildWindmillAsync(GuidanceController tutorial)
    {
        var design = tutorial.Design;
        tutorial.Say("windmill");
        await BuildAsync(tutorial, design.BuildingGroups["windmill"]);
        tutorial.Say("harvest");
        await tutorial.LeadToFinishQuestAsync(design.Quests["theLastFerry"], design.Recipes["wheat"], stackSize: 2);
        tutorial.HideTutorialWidgetAction();
        await tutorial.BeginQuestAsync(design.Quests["somethingThatTurns"]);
        tutorial.Say("flour");
        await tutorial.LeadToProduceAsync(design.Recipes["flour"], stackSize: 2);
        tutorial.Say("meanwhile");
        await tutorial.LeadToProduceAsync(design.Recipes["wheat"], stackSize: 2);
        tutorial.Say("ground");
        await tutorial.LeadToFinishQuestAsync(
            design.Quests["somethingThatTurns"], design.Recipes["flour"], stackSize: 2);
        return true;
    }

    static async Task<bool> SellAsync(GuidanceController tutorial)
    {
        var sold = tutorial.OrderBoardItemFulfilledCondition();
        var design = tutorial.Design;
        await tutorial.BeginQuestAsync(design.Quests["openForBusiness"]);
        tutorial.Say("market");
        var wheat = new WayToMake(tutorial, design.Recipes["wheat"], FirstOrderAmount);
        var end = tutorial.Stage.Loop.Now + LongestSaleSeconds;
        await tutorial.LeadAsync(
            until: () => sold.IsTrue,
            // Who has sold the first order before finds another one, which may take longer than a lesson should.
            isLost: _ => tutorial.Stage.Loop.Now > end,
            () => HasWheat() ? default : wheat.Next(),
            () => FirstOrder() is { IsSelected: true } ? tutorial.Control(UiElementType.FulfillOrderButton) : default,
            () => FirstOrder(),
            () => tutorial.FindOrderBoard(OrderboardSlotType.Market));
        return true;

        bool HasWheat() =>
            tutorial.Get<IPlayerInventoryService>().GetAmount(design.Resources["wheat"].Item) >= FirstOrderAmount;

        OrderSelectionEntry? FirstOrder() =>
            tutorial.Control(UiElementType.MarketFirstOrderButton).Control as OrderSelectionEntry;
    }

    static async Task<bool> BakeAsync(GuidanceController tutorial)
    {
        var design = tutorial.Design;
        tutorial.Say("house");
        await BuildAsync(tutorial, design.BuildingGroups["house"], count: 2);
        tutorial.Say("bakery");
        await tutorial.LeadToHaveAsync(design.Recipes["flour"], amount: 2);
        await BuildAsync(tutorial, design.BuildingGroups["bakery"]);
        tutorial.Say("bread");
        await tutorial.LeadToProduceAsync(design.Recipes["bread"]);
        tutorial.Say("farewell");
        await tutorial.DelayAsync(FarewellSeconds);
        return true;
    }

    static async Task BuildAsync(GuidanceController tutorial, BuildingGroupType group, int count = 1)
    {
        var building = tutorial.FindFirstLevelBuildingBalancingAssetInGroupAction(group.Id);
        if (tutorial.FindMissing(building) is not null) tutorial.Say("missing");
        await tutorial.LeadToBuildAsync(group, count, isPlacingEnough: true);
        tutorial.Say($"unveil-{group.Name}");
        await tutorial.LeadToBuildAsync(group, count);
    }

    static ConditionList After(Stage stage, int lesson) =>
        ConditionList.All(new FinishedTutorialGuidanceCondition(stage, lesson));

    static ConditionList FromLevel(Stage stage, int level) =>
        ConditionList.All(new PlayerLevelCondition(stage.Tools, level));
}
