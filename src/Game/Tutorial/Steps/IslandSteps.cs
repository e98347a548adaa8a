using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events.LuckyTreats;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Brings the island into the state that a lesson needs, as if the player had done it.</summary>
public static class IslandSteps
{
    extension(GuidanceController guidance)
    {
        /// <summary>Nothing happens if the building has gone meanwhile.</summary>
        public void SelectBuildingAction(Entity target)
        {
            var selection = guidance.Get<IBuildingSelection>();
            if (target == default) throw guidance.Failure("Tried to select null entity");
            selection.Select(target);
        }

        public void DeselectAllObjectsAction() => guidance.Get<IBuildingSelection>().UnselectBuildings();

        /// <summary>Takes a building of the build menu in hand, and closes the menu.</summary>
        public void SelectConstructionBuildingAction(BuildingScrollerDisplayData entry)
        {
            guidance.Get<IBuildingPlacement>()
                .CreatePreviewBuilding(entry.Building, entry.IslandId, PlaceBuildingType.Construct);
            // Its list of buildings is hidden while it shows the storage; its tabs never are.
            if (guidance.FindElements(UiElementType.ConstructionTab) is [var tab, ..])
                tab.UiRect.FindAbove<View>()?.CompleteWithDefault();
        }

        public void CancelEditModeAction() => guidance.Get<IBuildingPlacement>().CancelEditMode();

        public void FakeTapOnExpansionEntityAction(Entity expansionSign)
        {
            var world = guidance.World;
            if (!expansionSign.Exists) throw guidance.Failure("No entity has been set!");
            if (!expansionSign.Has<BuyableExpansionSignTag>())
                throw guidance.Failure("Expansion entity does not have an expansion sign child entity!");
            var point = guidance.Get<WorldCamera>().ToWindow(expansionSign.Get<WorldPosition>().Value).Point;
            // The frame's real tap is written first, and removes any other.
            world.BeginSimulation.Set(expansionSign, new InteractableInput(point));
        }

        public void MarkBuildingAsSeenAction(Id<BuildingType> buildingIdToMarkAsSeen) =>
            guidance.Get<IBuildingSeenStatusService>().TryMarkBuildingIdAsSeen(buildingIdToMarkAsSeen);

        /// <summary>How many portions it takes to have so much of a product.</summary>
        public int CountPortions(RecipeType maker, ItemTransaction needed) => maker.CountPortions(new(
            needed.Item, needed.Amount - guidance.Get<IPlayerInventoryService>().GetAmount(needed.Item)));

        /// <summary>Sets how many portions are made, if the player is choosing that.</summary>
        public void SetStackSizeAction(int stackSize = 1)
        {
            if (guidance.FindElements(UiElementType.StackSizeSelectionDisplay) is not [var shown, ..]) return;
            if (shown.UiRect is not Stepper stepper) throw guidance.Failure();
            stepper.Value = stackSize;
        }

        /// <summary>Up to which player level the delivery to a board is shown; 0 = never.</summary>
        public void SetBuildingDeliveryAnimationMaximumPlayerLevelAction(
            OrderboardSlotType orderBoard, int levelToSet = 0) =>
            guidance.Get<IDeliveryAnimationLevels>()
                .SetBuildingDeliveryAnimationMaximumPlayerLevel(orderBoard.Id, levelToSet);

        /// <summary>Gives the dog a treat, and waits until the player has seen what he dug up.</summary>
        public async Task UseLuckyTreatAction(Id<ResourceType> luckyTreatToUse)
        {
            if (!await guidance.AttemptAsync(guidance.Get<ILuckyTreatService>().UseLuckyTreatAsync(luckyTreatToUse, 1)))
                throw guidance.Failure();
        }
    }
}
