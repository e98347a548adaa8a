using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>The ways that lessons lead the player, over and over: to build something, and to make something.</summary>
static class Signposts
{
    extension(GuidanceController guidance)
    {
        /// <summary>A control of this kind that is on the screen, if it shows what is wanted.</summary>
        public Signpost Control(UiElementType type) => guidance.FindElements(type).FirstOrDefault()?.UiRect;

        public Signpost Control<TData>(UiElementType type, Func<TData, bool> isWanted) =>
            guidance.FindElement(type, isWanted)?.UiRect;

        public Entity FindBuilding(BuildingGroupType group, BuildingState states = BuildingState.All) =>
            guidance.Buildings.FirstOrDefault(building => building.IsOf(group.Id) && building.IsIn(states));

        /// <summary>From the build menu to so many buildings that stand and work.</summary>
        /// <param name="isPlacingEnough">Whether the last one may still be under construction.</param>
        public Task LeadToBuildAsync(BuildingGroupType group, int count = 1, bool isPlacingEnough = false)
        {
            var building = guidance.FindFirstLevelBuildingBalancingAssetInGroupAction(group.Id);
            var way = new WayToBuild(guidance, building, isStored: false);
            Dictionary<InventoryItemData, WayToMake?> sources = [];
            return guidance.LeadAsync(
                until: () => Count(
                    isPlacingEnough ? BuildingState.All : ~BuildingState.ConstructionOrUpgradeFinishedOrNot) >= count,
                () => guidance.FindBuilding(group, BuildingState.ConstructionFinished),
                () => Count(BuildingState.All) >= count ? default
                    : guidance.FindMissing(building) is { } cost ? GetIt(cost)
                    : way.Next());

            int Count(BuildingState states) =>
                guidance.Buildings.Count(each => each.IsOf(group.Id) && each.IsIn(states));

            // Who has spent the money or sold the goods on the way gets them anew: from the rent, or from their makers.
            Signpost GetIt(ItemTransaction cost)
            {
                if (!sources.TryGetValue(cost.Item, out var source))
                    sources[cost.Item] = source = guidance.CanResourceBeProducedCondition(cost.Item) is { } recipe
                        ? new WayToMake(guidance, recipe, (int)cost.Amount)
                        : null;
                return source?.Next() ?? default;
            }
        }

        /// <summary>The first part of a building's price that the player doesn't have.</summary>
        public ItemTransaction? FindMissing(BuildingType building)
        {
            var inventory = guidance.Get<IPlayerInventoryService>();
            foreach (var cost in building.ConstructionStates.Costs)
                if (inventory.GetAmount(cost.Item) < cost.Amount) return cost;
            return null;
        }

        /// <summary>To what a building has ready, if there is something.</summary>
        public Task LeadToCollectAsync(BuildingGroupType group)
        {
            var building = guidance.FindBuilding(group, BuildingState.Collectable);
            return guidance.LeadAsync(until: () => !building.IsIn(BuildingState.Collectable), () => building);
        }

        /// <summary>From an idle building to one that makes this.</summary>
        public Task LeadToProduceAsync(RecipeType recipe, int stackSize = 1) => guidance.LeadAsync(
            until: () => guidance.HasBuildingProducingRecipeCondition(recipe.Id)
                || guidance.HasBuildingProducingRecipeCondition(recipe.Id, shouldFindFinishedProduction: true),
            new WayToMake(guidance, recipe, stackSize).Next);

        /// <summary>Until the player has so much of what a recipe makes.</summary>
        public Task LeadToHaveAsync(RecipeType recipe, int amount) => guidance.LeadAsync(
            until: () => guidance.Get<IPlayerInventoryService>().GetAmount(recipe.Reward[0].Item) >= amount,
            new WayToMake(guidance, recipe, amount).Next);

        /// <summary>
        /// Through all that it takes to collect a quest's reward from its giver or in the quest book.
        /// </summary>
        /// <param name="recipe">What the quest asks for.</param>
        public Task LeadToFinishQuestAsync(
            StoryQuestType quest, RecipeType recipe, int stackSize) => guidance.LeadAsync(
            until: () => guidance.StateOf(quest) is null,
            () => guidance.StateOf(quest) == QuestStateType.Completed ? guidance.GiverOf(quest) : default,
            () => guidance.StateOf(quest) == QuestStateType.Completed
                ? guidance.Control(UiElementType.QuestHudButton)
                : default,
            new WayToMake(guidance, recipe, stackSize).Next);

        /// <summary>Starts a quest that the book offers, with what its giver says.</summary>
        public async Task BeginQuestAsync(StoryQuestType quest)
        {
            if (guidance.StateOf(quest) == QuestStateType.InProgressNew)
                await guidance.InteractWithQuestAction(quest.Id.Value, shouldOpenQuestDetails: false, default);
        }

        public Entity FindOrderBoard(Id<OrderboardSlotType> board) =>
            guidance.Get<Engine.Entities.World>().With<OrderBoardBuildingTag>().With<WorldPosition>()
                .FirstOrDefault(place => place.Get<OrderBoardBuildingTag>().Board == board);

        /// <summary>The person on the island, or the card in the open quest book.</summary>
        Signpost GiverOf(StoryQuestType quest)
        {
            var card = guidance.Control<QuestCellViewData>(
                UiElementType.QuestScrollerItem, shown => shown.QuestId == quest.Id.Value);
            return card.IsThere
                ? card
                : guidance.Get<Engine.Entities.World>().With<QuestGiverCharacter>().With<WorldPosition>()
                    .FirstOrDefault(giver => giver.Get<QuestGiverCharacter>().QuestId == quest.Id.Value);
        }

        QuestStateType? StateOf(StoryQuestType quest) =>
            guidance.Get<IQuestService>().DefaultQuests.TryGetQuestParam(quest.Id.Value, out var state)
                ? state.State
                : null;

        /// <summary>Odile says something, and stays until the next words or the end.</summary>
        public void Say(string text) => Guard.InBackground(() => guidance.ShowTutorialWidgetAction(
            new(new(guidance.Design.Characters["odile"].Id), $"tutorial.{text}")));
    }
}
