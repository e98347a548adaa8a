/*
 * Works out which control the player should press next to get a building placed, anew on each call
 * of `Next`. It reads the state of the game instead of counting steps, so a closed menu or a
 * dropped building leads back to the fitting step. Stored and new buildings take the same way
 * through different tabs, lists and cards.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Lessons;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

/// <summary>The next step through the build menu: its button, the right tab, the right card, and the place.</summary>
/// <param name="isStored">Whether it waits in the shed, and needn't be built.</param>
sealed class WayToBuild(GuidanceController hint, BuildingType building, bool isStored)
{
    /// <summary>
    /// Whether the open tab has had its scroll. `Next` clears it while the tab is off, so opening
    /// it again scrolls again.
    /// </summary>
    bool hasScrolled;

    public Signpost Next()
    {
        // A building in hand comes before the menu. If it is a different one, there is no step to
        // show.
        if (hint.Get<IBuildingPlacement>().Held.Current is { } held)
            return held.IsOf(building.BuildingGroupId) ? hint.Control(UiElementType.ConfirmPlacementButton) : default;
        if (Tab is not Toggle tab) return hint.Control(UiElementType.HudConstructionDialogButton);
        var isOpen = tab.IsOn;
        // Runs in the background because `Next` must answer at once.
        if (isOpen && !hasScrolled) Guard.InBackground(ScrollToCardAsync);
        hasScrolled = isOpen;
        return isOpen ? Card : tab;
    }

    UiNode? Tab => isStored
        ? hint.FindElement<BuildingStorageTabData>(
            UiElementType.BuildingStorageTab, tab => tab.IsBuildingValidForStorageTab(building))?.UiRect
        : hint.FindConstructionTab(building.Id);

    UiNode? Card => isStored
        ? hint.FindBuildingStorageScrollerItem(building.Id)?.UiRect
        : hint.FindConstructionScrollerItem(building.Id)?.UiRect;

    async Task ScrollToCardAsync()
    {
        await hint.WaitOneFrameAction(); // A new list has no layout yet.
        var type = isStored ? UiElementType.BuildingStorageScroller : UiElementType.ConstructionScroller;
        var list = hint.FindElements(type).FirstOrDefault()?.UiRect;
        if (list is BuildingStorageScroller shed) await shed.JumpToBuildingAsync(building.Id);
        if (list is ConstructionBuildingScroller menu) await menu.JumpToBuildingAsync(building.Id);
    }
}
