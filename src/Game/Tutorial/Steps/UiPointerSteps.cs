/*
 * Shows pointers at controls while a guidance runs and can block the rest of the interface. Two
 * steps wait until a control of a given kind exists; the others look among the controls registered
 * now, mostly by the data registered with them, and throw a failure when none matches. Apart from
 * the step for one more pointer, which keeps its own handle, they end in ShowArrow, which
 * registers the undo, scrolls to the control, shows the pointer and then blocks the others if
 * asked. What is shown is taken down through UndoAtEnd, so a lesson needs no clean-up of its own.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>How a pointer stands at its control. By default it is an arrow that finds its own place.</summary>
/// <inheritdoc cref="ITutorialPresentation.ShowUiFloatingPointer"/>
public readonly record struct PointerPlacement(
    Vector2? PositionOffset = null, float? Rotation = null,
    TutorialPointerType TutorialPointerType = TutorialPointerType.Arrow);

/// <summary>
/// Points at controls, and can keep the player from all others, until the guidance ends. A list scrolls to the control,
/// but not to what has no cell yet.
/// </summary>
public static class UiPointerSteps
{
    extension(GuidanceController guidance)
    {
        /// <summary>If there is no such control yet, it waits for it.</summary>
        /// <param name="index">Among those of its kind, from 0.</param>
        public async Task ShowArrowOnUiElementAction(
            UiElementType uiElementType = UiElementType.HudConstructionDialogButton, PointerPlacement pointer = default,
            int index = 0, bool blockEverythingExceptUiElement = true)
        {
            // Zero known controls pass this check, because the wait below can still bring one.
            // Some, but too few, fail at once: with 2 known, index 1 goes on and index 2 throws.
            if (guidance.FindElements(uiElementType) is { Count: > 0 } known && known.Count <= index)
                throw guidance.Failure("Amount of registered ui elements is lower than desired index!");
            var element = await guidance.AwaitElementAsync(uiElementType, index);
            guidance.ShowArrow(element, pointer, blockEverythingExceptUiElement);
        }

        /// <summary>One more pointer, beside the others. It waits for the first control of that kind.</summary>
        public async Task<IDisposable> ShowNonUniqueArrowOnUiElementAction(
            UiElementType uiElementType = UiElementType.HudConstructionDialogButton, PointerPlacement pointer = default,
            bool blockEverythingExceptUiElement = true)
        {
            var element = await guidance.AwaitElementAsync(uiElementType);
            // This step doesn't go through ShowArrow, whose pointer is hidden without saying which
            // one, so it has to scroll to the control itself.
            ScrollView.BringIntoSight(element);
            var arrow = guidance.Get<ITutorialService>().CreateAndShowNonUniqueUiFloatingPointer(
                element, pointer.PositionOffset, pointer.Rotation, pointer.TutorialPointerType);
            // Stays registered even if the caller disposes of the arrow earlier, so Dispose has to
            // bear a second call.
            guidance.UndoAtEnd(arrow.Dispose);
            // The handle was made before this block and covers only the arrow.
            if (blockEverythingExceptUiElement) guidance.BlockAllBut(element);
            return arrow;
        }

        // Null does nothing, so a lesson can call this whether or not it ever got an arrow.
        public void DisposeNonUniqueFloatingArrowAction(IDisposable? floatingArrowReference) =>
            floatingArrowReference?.Dispose();

        // Takes the pointer away before the guidance ends. The undo that ShowArrow registered
        // still runs later, so hiding has to bear being repeated. With removeBlocker false only
        // the pointer goes, and the block stays in force.
        public void HideUiArrowAction(bool removeBlocker = true)
        {
            var tutorial = guidance.Get<ITutorialService>();
            tutorial.HideUiFloatingPointer();
            if (removeBlocker) tutorial.HideUiBlocker();
        }

        /// <summary>Returns the card of the build menu, and what it shows.</summary>
        public (UiNode ConstructionItem, BuildingScrollerDisplayData Data) ShowArrowOnConstructionScrollerItem(
            Id<BuildingType> buildingId, PointerPlacement pointer = default, bool blockOtherUiElements = false)
        {
            // Doesn't wait: the card must be registered by now, so the lesson has to bring the
            // build menu to that point first.
            var item = guidance.FindConstructionScrollerItem(buildingId) ?? throw guidance.Failure(
                $"Could not find a ConstructionScrollerItem for building id {buildingId.Value}!");
            guidance.ShowArrow(item.UiRect, pointer, blockOtherUiElements);
            // The cast and the null-forgiving mark rest on the lookup, which matched this entry by
            // reading its data as BuildingScrollerDisplayData.
            return (item.UiRect, (BuildingScrollerDisplayData)item.Data!);
        }

        /// <param name="buildingId">The first level of a building that the tab lists.</param>
        public void ShowArrowOnConstructionTabAction(Id<BuildingType> buildingId, PointerPlacement pointer = default)
        {
            var tab = guidance.FindConstructionTab(buildingId) ?? throw guidance.Failure(
                $"Could not find a construction tab for building group id {buildingId.Value}!");
            // The caller has no say in the block here, unlike with the cards of the build menu.
            guidance.ShowArrow(tab, pointer, blockOthers: true);
        }

        public void ShowArrowOnBuildingStorageScrollerItem(
            Id<BuildingType> buildingId, PointerPlacement pointer = default, bool blockOtherUiElements = true)
        {
            // Asked first only to tell two failures apart: no storage item is registered at all,
            // or there are some but none for this building. The lookup below would fail in both
            // cases.
            if (guidance.FindElements(UiElementType.BuildingStorageScrollerItem) is [])
                throw guidance.Failure("Could not find a any BuildingStorageScrollerItem registered!");
            var item = guidance.FindBuildingStorageScrollerItem(buildingId) ?? throw guidance.Failure(
                $"Could not find a BuildingStorageScrollerItem for building id {buildingId.Value}!");
            guidance.ShowArrow(item.UiRect, pointer, blockOtherUiElements);
        }

        public void ShowArrowOnQuestScrollerItem(
            int questId, PointerPlacement pointer = default, bool blockOtherUiElements = true)
        {
            var cell = guidance.FindQuestCell(questId)
                ?? throw guidance.Failure($"Could not find QuestScrollerItem for QuestId {questId}!");
            guidance.ShowArrow(cell, pointer, blockOtherUiElements);
        }

        /// <inheritdoc cref="FindingSteps.FindQuestTaskGuidanceButtonUiRect"/>
        public void ShowArrowOnQuestTaskGuidanceButton(
            int taskIndex, PointerPlacement pointer = default, bool blockOtherUiElements = true)
        {
            var button = guidance.FindQuestGuidanceButton(taskIndex)
                ?? throw guidance.Failure($"Could not find a QuestGuidanceButton with task index {taskIndex}!");
            guidance.ShowArrow(button, pointer, blockOtherUiElements);
        }

        public void ShowArrowOnRecipeScrollerItem(Id<RecipeType> recipeId, PointerPlacement pointer = default)
        {
            var item = guidance.FindRecipeScrollerItem(recipeId)
                ?? throw guidance.Failure($"Could not find a RecipeScrollerItem for recipe id {recipeId.Value}!");
            guidance.ShowArrow(item.UiRect, pointer, blockOthers: true);
        }

        /// <param name="orderId">The number of its slot at the market, from 1.</param>
        public void ShowArrowOnOrderEntryAction(int orderId, PointerPlacement pointer = default)
        {
            if (guidance.FindElements(UiElementType.OrderSelectionEntryItem) is [])
                throw guidance.Failure("Could not find any OrderSelectionEntryItems!");
            // Compares the OrderId in each entry's data, not the entry's place in the registry, so
            // orderId 3 finds slot 3 in whatever order the entries were registered.
            var entry = guidance.FindElement<OrderSelectionEntryData>(
                UiElementType.OrderSelectionEntryItem, order => order.OrderId == orderId)
                ?? throw guidance.Failure($"Could not find any OrderSelectionEntryItems with OrderId {orderId}!");
            guidance.ShowArrow(entry.UiRect, pointer, blockOthers: true);
        }

        // Gives the whole entry rather than its node, since ShowArrowOnConstructionScrollerItem
        // also hands out the data. Null means no match, and the caller words the failure.
        internal UiElementRegistryEntryData? FindConstructionScrollerItem(Id<BuildingType> building) =>
            guidance.FindElement<BuildingScrollerDisplayData>(
                UiElementType.ConstructionScrollerItem, item => item.Building.Id == building);

        // An item without display data compares as null, and so matches no building.
        internal UiElementRegistryEntryData? FindBuildingStorageScrollerItem(Id<BuildingType> building) =>
            guidance.FindElement<BuildingStorageItemData>(UiElementType.BuildingStorageScrollerItem,
                item => item.BuildingScrollerDisplayData?.Building.Id == building);

        internal UiElementRegistryEntryData? FindRecipeScrollerItem(Id<RecipeType> recipe) =>
            guidance.FindElement<ProductionItemViewData>(
                UiElementType.RecipeScrollerItem, item => item.Recipe.Id == recipe);

        // The content of the tab decides: it matches as soon as one building in its list has this
        // id. Null if no tab lists it.
        internal UiNode? FindConstructionTab(Id<BuildingType> building) => guidance.FindElement<ConstructionTabData>(
            UiElementType.ConstructionTab, tab => tab.Buildings.Any(listed => listed.Id == building))?.UiRect;

        void ShowArrow(UiNode control, PointerPlacement pointer, bool blockOthers)
        {
            var tutorial = guidance.Get<ITutorialService>();
            // Registered before anything is shown, so that the pointer is hidden at the end even
            // if a later line throws.
            guidance.UndoAtEnd(tutorial.HideUiFloatingPointer);
            // Comes before the pointer, which is then set at a control already brought into sight.
            ScrollView.BringIntoSight(control);
            // Null offset and rotation are passed on as they are. A step called without a
            // placement gets default(PointerPlacement), which skips the constructor and its
            // default values, so the pointer type is then the zero value of the enum.
            tutorial.ShowUiFloatingPointer(
                control, pointer.PositionOffset, pointer.Rotation, pointer.TutorialPointerType);
            if (blockOthers) guidance.BlockAllBut(control);
        }
    }
}
