using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>The next step through the build menu: its button, the right tab, the right card, and the place.</summary>
/// <param name="isStored">Whether it waits in the shed, and needn't be built.</param>
sealed class WayToBuild(GuidanceController guidance, BuildingType building, bool isStored)
{
    bool hasScrolled;

    public Signpost Next()
    {
        if (guidance.Get<IBuildingPlacement>().Held.Current is { } held)
        {
            if (!held.IsOf(building.BuildingGroupId)) return default;
            // Where there is no room, it has to be carried elsewhere.
            var confirm = guidance.Control(UiElementType.ConfirmPlacementButton);
            return confirm.Control is Pressable { IsAvailable: false } ? held : confirm;
        }
        if (Tab is not Toggle tab) return guidance.Control(UiElementType.HudConstructionDialogButton);
        var isOpen = tab.IsOn;
        if (isOpen && !hasScrolled) Guard.InBackground(ScrollToCardAsync);
        hasScrolled = isOpen;
        return isOpen ? Card : tab;
    }

    UiNode? Tab => isStored
        ? guidance.FindElement<BuildingStorageTabData>(
            UiElementType.BuildingStorageTab, tab => tab.IsBuildingValidForStorageTab(building))?.UiRect
        : guidance.FindConstructionTab(building.Id);

    UiNode? Card => isStored
        ? guidance.FindBuildingStorageScrollerItem(building.Id)?.UiRect
        : guidance.FindConstructionScrollerItem(building.Id)?.UiRect;

    async Task ScrollToCardAsync()
    {
        await guidance.WaitOneFrameAction(); // A new list has no layout yet.
        var type = isStored ? UiElementType.BuildingStorageScroller : UiElementType.ConstructionScroller;
        var list = guidance.FindElements(type).FirstOrDefault()?.UiRect;
        if (list is BuildingStorageScroller shed) await shed.JumpToBuildingAsync(building.Id);
        if (list is ConstructionBuildingScroller menu) await menu.JumpToBuildingAsync(building.Id);
    }
}
