using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Brings into sight what the guidance is about to show, and holds it there.</summary>
public static class ScrollingSteps
{
    extension(GuidanceController guidance)
    {
        /// <summary>Scrolls a control to the middle of its list. If it isn't there yet, it waits for it.</summary>
        /// <param name="smoothTime">In seconds.</param>
        public async Task SetScrollPositionAction(
            UiElementType uiElementType = UiElementType.HudConstructionDialogButton, bool affectHorizontal = false,
            bool affectVertical = false, float smoothTime = 0)
        {
            var control = await guidance.AwaitElementAsync(uiElementType);
            var list = control.FindAbove<ScrollView>() ?? throw guidance.Failure(
                $"Could not find a scroll rect in a parent for {control.Path}!");
            await guidance.WaitOneFrameAction(); // A new list has no layout yet.
            if (!(list.Direction == Axis.Horizontal ? affectHorizontal : affectVertical)) return;
            var couldScroll = list.CanScroll;
            list.CanScroll = false; // A touch would stop it halfway.
            try
            {
                await guidance.AttemptAsync(list.ScrollToMiddleAsync(control, smoothTime, Ease.Linear));
            }
            finally
            {
                list.CanScroll |= couldScroll;
            }
        }

        /// <summary>Whether the player can scroll the build menu. At the end of the guidance they can again.</summary>
        public void DisableEnableConstructionScrollRectAction(bool enable)
        {
            var list = guidance.Find<ConstructionBuildingScroller>(UiElementType.ConstructionScroller)
                ?? throw guidance.Failure("Could not find a registered construction scroller!");
            list.CanScroll = enable;
            guidance.UndoAtEnd(() => list.CanScroll = true);
        }

        /// <summary>Afterwards the building has a card to point at.</summary>
        public async Task FocusBuildingInConstructionScrollerAction(Id<BuildingType> targetBuildingId)
        {
            var list = guidance.Find<ConstructionBuildingScroller>(UiElementType.ConstructionScroller);
            if (list is null || !await list.JumpToBuildingAsync(targetBuildingId)) throw guidance.Failure();
            await guidance.WaitOneFrameAction(); // The list fills its cells.
        }

        /// <inheritdoc cref="FocusBuildingInConstructionScrollerAction"/>
        public async Task FocusBuildingInStorageScrollerAction(Id<BuildingType> targetBuildingId)
        {
            var list = guidance.Find<BuildingStorageScroller>(UiElementType.BuildingStorageScroller);
            if (list is null || !await list.JumpToBuildingAsync(targetBuildingId)) throw guidance.Failure();
            await guidance.WaitOneFrameAction(); // The list fills its cells.
        }

        TList? Find<TList>(UiElementType type) where TList : ScrollView =>
            guidance.FindElements(type).Select(element => element.UiRect).OfType<TList>().FirstOrDefault();
    }
}
