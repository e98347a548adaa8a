using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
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

        /// <summary>From the build menu or the shed to so many buildings that stand and work.</summary>
        /// <inheritdoc cref="LeadToProduceAsync"/>
        public async Task<BuildingGroupType?> LeadToBuildAsync(BuildingGroupType group, int count = 1)
        {
            var building = guidance.FindFirstLevelBuildingBalancingAssetInGroupAction(group.Id);
            var stored = guidance.IsAnyBuildingStoredCondition(guidance.Design.Levels.Of(group.Id));
            var way = new WayToBuild(guidance, stored ?? building, isStored: stored is not null);
            // Who has spent the money or sold the goods on the way gets them anew: from the rent, or from their makers.
            var goods = new WayToGet(guidance, building.ConstructionStates.Costs);
            var hasArrived = await guidance.LeadAsync(
                until: () => Count(~BuildingState.ConstructionOrUpgradeFinishedOrNot) >= count,
                isLost: _ => goods.Gone is not null,
                () => new Signpost(null, guidance.FindBuilding(group, BuildingState.ConstructionFinished))
                    .Saying(new("unveil")),
                () => Count(BuildingState.All) >= count ? Signpost.Wait(new("building"))
                    : stored is null && guidance.FindMissing(building) is { } cost
                        ? goods.Next(cost, guidance.Missing("missing", building, cost))
                    : way.Next());
            return hasArrived ? null : goods.Gone;

            int Count(BuildingState states) =>
                guidance.Buildings.Count(each => each.IsOf(group.Id) && each.IsIn(states));
        }

        /// <summary>The first part of a building's price that the player doesn't have.</summary>
        public ItemTransaction? FindMissing(BuildingType building)
        {
            var inventory = guidance.Get<IPlayerInventoryService>();
            foreach (var cost in building.ConstructionStates.Costs)
                if (inventory.GetAmount(cost.Item) < cost.Amount) return cost;
            return null;
        }

        /// <summary>Words about what something still lacks.</summary>
        /// <param name="cost">All that it takes of it.</param>
        public Advice Missing(string text, IItem subject, ItemTransaction cost)
        {
            var design = guidance.Design;
            return new(text, design.NameKey(subject), design.NameKey(design.Items[cost.Item]),
                cost.Amount - guidance.Get<IPlayerInventoryService>().GetAmount(cost.Item));
        }

        /// <summary>To what a building has ready, if there is something.</summary>
        public Task LeadToCollectAsync(BuildingGroupType group)
        {
            var building = guidance.FindBuilding(group, BuildingState.Collectable);
            return guidance.LeadAsync(until: () => !building.IsIn(BuildingState.Collectable), () => building);
        }

        /// <summary>From an idle building to one that makes this.</summary>
        /// <returns>What has to be built anew before the player can arrive; null if they have.</returns>
        public Task<BuildingGroupType?> LeadToProduceAsync(RecipeType recipe, int stackSize = 1) =>
            guidance.LeadToMakeAsync(new(guidance, recipe, stackSize),
                until: () => guidance.HasBuildingProducingRecipeCondition(recipe.Id)
                    || guidance.HasBuildingProducingRecipeCondition(recipe.Id, shouldFindFinishedProduction: true));

        /// <summary>
        /// Through all that it takes to collect a quest's reward from its giver or in the quest book.
        /// </summary>
        /// <param name="recipe">What the quest asks for.</param>
        /// <inheritdoc cref="LeadToProduceAsync"/>
        public Task<BuildingGroupType?> LeadToFinishQuestAsync(StoryQuestType quest, RecipeType recipe, int stackSize)
        {
            var thanks = new Advice($"done-{quest.Name}");
            return guidance.LeadToMakeAsync(new(guidance, recipe, stackSize),
                until: () => guidance.StateOf(quest) is null,
                () => IsDone() ? guidance.GiverOf(quest.Id.Value).Saying(thanks) : default,
                () => IsDone() ? guidance.Control(UiElementType.QuestHudButton).Saying(thanks) : default);

            bool IsDone() => guidance.StateOf(quest) == QuestStateType.Completed;
        }

        async Task<BuildingGroupType?> LeadToMakeAsync(
            WayToMake way, Func<bool> until, params Func<Signpost>[] nearer)
        {
            var hasArrived = await guidance.LeadAsync(
                until, isLost: _ => way.Gone is not null, [.. nearer, () => way.Next()]);
            return hasArrived ? null : way.Gone;
        }

        /// <summary>To the market, with all that one of its notes asks for.</summary>
        /// <inheritdoc cref="LeadToProduceAsync"/>
        public async Task<BuildingGroupType?> LeadToSellAsync(Func<bool> until)
        {
            var goods = new WayToGet(guidance);
            var market = new WayToSell(guidance);
            var hasArrived = await guidance.LeadAsync(
                until,
                isLost: _ => goods.Gone is not null,
                () => market.FindMissing() is { } missing
                    ? goods.Next(missing, guidance.Missing("wanted", guidance.Design.Items[missing.Item], missing))
                    : default,
                () => market.Next());
            return hasArrived ? null : goods.Gone;
        }

        /// <summary>Starts a quest that the book offers, with what its giver says.</summary>
        public async Task BeginQuestAsync(StoryQuestType quest)
        {
            if (guidance.StateOf(quest) == QuestStateType.InProgressNew)
                await guidance.InteractWithQuestAction(quest.Id.Value, shouldOpenQuestDetails: false, default);
        }

        public Entity FindOrderBoard(Id<OrderboardSlotType> board) =>
            guidance.Get<Engine.Entities.World>().With<OrderBoardBuildingTag>().With<WorldPosition>()
                .FirstOrDefault(place => place.Get<OrderBoardBuildingTag>().Board == board);

        /// <summary>Somebody who has a reward for the player, or the quest book.</summary>
        public Signpost FindFinishedQuest()
        {
            var finished = guidance.Get<IQuestService>().DefaultQuests.GetAllQuests()
                .FirstOrDefault(quest => quest.State == QuestStateType.Completed);
            if (finished is null) return default;
            var giver = guidance.GiverOf(finished.QuestId);
            return giver.IsThere ? giver : guidance.Control(UiElementType.QuestHudButton);
        }

        /// <summary>The person on the island, or the card in the open quest book.</summary>
        Signpost GiverOf(int quest)
        {
            var card = guidance.Control<QuestCellViewData>(
                UiElementType.QuestScrollerItem, shown => shown.QuestId == quest);
            return card.IsThere
                ? card
                : guidance.Get<Engine.Entities.World>().With<QuestGiverCharacter>().With<WorldPosition>()
                    .FirstOrDefault(giver => giver.Get<QuestGiverCharacter>().QuestId == quest);
        }

        QuestStateType? StateOf(StoryQuestType quest) =>
            guidance.Get<IQuestService>().DefaultQuests.TryGetQuestParam(quest.Id.Value, out var state)
                ? state.State
                : null;
    }
}
