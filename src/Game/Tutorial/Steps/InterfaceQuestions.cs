using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>What the player does with buttons, tabs and dialogs, from the question on.</summary>
public static class InterfaceQuestions
{
    extension(GuidanceController guidance)
    {
        public HeardCondition ButtonClickedCondition(Pressable buttonToClick)
        {
            var condition = new HeardCondition();
            buttonToClick.Clicked += OnClicked;
            guidance.UndoAtEnd(() => buttonToClick.Clicked -= OnClicked);
            return condition;

            void OnClicked() => condition.IsTrue = true;
        }

        /// <summary>Any tap counts, over the interface too.</summary>
        public HeardCondition TapInputCancelledCondition()
        {
            var condition = new HeardCondition();
            var listening = guidance.Get<IInputService>().InputCanceled.Add(
                IslandInput.Tap, _ => condition.IsTrue = true);
            guidance.UndoAtEnd(listening.Dispose);
            return condition;
        }

        /// <param name="buildingId">The first level of a building that the tab lists.</param>
        public HeardCondition ConstructionTabPressedCondition(Id<BuildingType> buildingId) =>
            guidance.Hear<ConstructionTabPressedEvent>((condition, pressed) =>
                condition.IsTrue |= pressed.BuildingIds.Contains(buildingId));

        /// <summary>Also true if the recipe was already chosen when its row was made.</summary>
        public HeardCondition RecipeSelectedCondition(Id<RecipeType> recipeId)
        {
            var condition = guidance.Hear<RecipeSelectedEvent>((condition, selected) =>
                condition.IsTrue |= selected.RecipeId == recipeId);
            condition.IsTrue = guidance.FindElement<ProductionItemViewData>(UiElementType.RecipeScrollerItem,
                item => item.Recipe.Id == recipeId && item.WasSelectedWhenDataWasCreated) is not null;
            return condition;
        }

        /// <summary>Also true if a view of that layer is open already.</summary>
        public HeardCondition UiViewOpenedCondition(UiStackingCategory uiStackingCategory)
        {
            var condition = guidance.Hear<UiStackCategoryIsUseEvent>((condition, opened) =>
                condition.IsTrue |= opened.Category == uiStackingCategory);
            condition.IsTrue = guidance.Get<IUiStackingService>().IsCategoryInUse(uiStackingCategory);
            return condition;
        }

        /// <summary>Also true if no view of that layer is open.</summary>
        public HeardCondition UiViewClosedCondition(UiStackingCategory uiStackingCategory)
        {
            var condition = guidance.Hear<UiStackCategoryNotIsUseAnymoreEvent>((condition, closed) =>
                condition.IsTrue |= closed.Category == uiStackingCategory);
            condition.IsTrue = !guidance.Get<IUiStackingService>().IsCategoryInUse(uiStackingCategory);
            return condition;
        }
    }
}
