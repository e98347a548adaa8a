using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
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
        public Signpost Control(UiElementType type) => guidance.Control<object?>(type, _ => true);

        public Signpost Control<TData>(UiElementType type, Func<TData, bool> isWanted)
        {
            guidance.Get<IUiElementRegistryService>().TryGetRegisteredUiElementsByUiElementType(type, out var known);
            return known.FirstOrDefault(entry =>
                entry.UiRect.IsEnabled && entry.Data is TData or null && isWanted((TData)entry.Data!))?.UiRect;
        }

        public Entity FindBuilding(BuildingGroupType group, BuildingState states = BuildingState.All) =>
            guidance.Buildings.FirstOrDefault(building => building.IsOf(group.Id) && building.IsIn(states));

        public bool Has(BuildingGroupType group) => guidance.FindBuilding(group).Exists;

        /// <summary>From the build menu to a building that stands and works.</summary>
        public Task LeadToBuildAsync(BuildingGroupType group)
        {
            return guidance.LeadAsync(
                until: () => guidance.FindBuilding(group, ~BuildingState.ConstructionOrUpgradeFinishedOrNot).Exists,
                () => guidance.FindBuilding(group, BuildingState.ConstructionFinished),
                () => guidance.Has(group) ? default : guidance.Control(UiElementType.ConfirmPlacementButton),
                () => guidance.Has(group) ? default : guidance.Control<BuildingScrollerDisplayData>(
                    UiElementType.ConstructionScrollerItem, card => card.Building.BuildingGroupId == group.Id),
                () => guidance.Has(group) ? default : guidance.Control<ConstructionTabData>(
                    UiElementType.ConstructionTab, tab => tab.Buildings.Any(each => each.BuildingGroupId == group.Id)),
                () => guidance.Has(group) ? default : guidance.Control(UiElementType.HudConstructionDialogButton));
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
            guidance.WayToProduce(recipe, stackSize));

        /// <summary>Through all that it takes to collect a quest's reward from its giver or in the quest book.</summary>
        /// <param name="recipe">What the quest asks for.</param>
        public Task LeadToFinishQuestAsync(StoryQuestType quest, RecipeType recipe, int stackSize) => guidance.LeadAsync(
            until: () => guidance.StateOf(quest) is null,
            [
                () => guidance.StateOf(quest) == QuestStateType.Completed ? guidance.GiverOf(quest) : default,
                () => guidance.StateOf(quest) == QuestStateType.Completed
                    ? guidance.Control(UiElementType.QuestHudButton)
                    : default,
                .. guidance.WayToProduce(recipe, stackSize),
            ]);

        /// <summary>Starts a quest that the book offers, with what its giver says.</summary>
        public async Task BeginQuestAsync(StoryQuestType quest)
        {
            if (guidance.StateOf(quest) == QuestStateType.InProgressNew)
                await guidance.InteractWithQuestAction(quest.Id.Value, shouldOpenQuestDetails: false, default);
        }

        public Entity FindOrderBoard(Id<OrderboardSlotType> board) =>
            guidance.Get<Engine.Entities.World>().With<OrderBoardBuildingTag>().With<WorldPosition>()
                .FirstOrDefault(place => place.Get<OrderBoardBuildingTag>().Board == board);

        Func<Signpost>[] WayToProduce(RecipeType recipe, int stackSize)
        {
            var makers = guidance.Design.BuildingGroups[recipe.BuildingGroupId];
            var isPrepared = false;
            return
            [
                () => guidance.FindBuilding(makers, BuildingState.Collectable),
                StartButton,
                () => guidance.FindBuilding(makers, BuildingState.Idle),
            ];

            Signpost StartButton()
            {
                var card = guidance.Control<ProductionItemViewData>(
                    UiElementType.RecipeScrollerItem, shown => shown.Recipe.Id == recipe.Id);
                if (card.IsThere && !isPrepared) guidance.SetStackSizeAction(stackSize);
                isPrepared = card.IsThere;
                return isPrepared ? guidance.Control(UiElementType.StartProductionButton) : default;
            }
        }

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
