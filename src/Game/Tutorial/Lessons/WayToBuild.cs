using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>The next step through the build menu: its button, the right tab, the right card, and the place.</summary>
/// <param name="isStored">Whether it waits in the shed, and needn't be built.</param>
sealed class WayToBuild(GuidanceController guidance, BuildingType building, bool isStored)
{
    /// <summary>In layout units. Nearer to a button, the arrow would seem to point at that.</summary>
    const float ArrowReach = 100;

    bool hasScrolled;
    Entity freePlace;

    public Signpost Next()
    {
        var placement = guidance.Get<IBuildingPlacement>();
        if (placement.Held.Current is null || placement.Fits.Current) RemoveFreePlace();
        if (placement.Held.Current is { } held)
        {
            if (!held.IsOf(building.BuildingGroupId)) return default;
            if (placement.Fits.Current)
                return guidance.Control(UiElementType.ConfirmPlacementButton).Saying(new("place"));
            return FindFreePlace(placement) is { } place
                ? new Signpost(null, place).Saying(new("noRoom"))
                : new Signpost(null, held).Saying(new("elsewhere"));
        }
        if (Tab is not Toggle tab) return guidance.Control(UiElementType.HudConstructionDialogButton);
        var isOpen = tab.IsOn;
        if (isOpen && !hasScrolled) Guard.InBackground(ScrollToCardAsync);
        hasScrolled = isOpen;
        return isOpen ? Card : tab;
    }

    /// <summary>
    /// It stays where it is until the building fits, however that is dragged about. Another place is shown only once
    /// the player has let go, and this one is covered or out of the window.
    /// </summary>
    Entity? FindFreePlace(IBuildingPlacement placement)
    {
        var held = KeptInSight.FindHeld(guidance.Stage.Tools).ToList();
        if (freePlace.Exists && (guidance.Get<IInputService>().IsPointerPressed
            || !IsCovered(freePlace.Get<WorldPosition>().Value)))
            return freePlace;
        if (placement.FindRoom(IsCovered) is not var (place, middle)) return null;
        if (!freePlace.Exists)
        {
            guidance.UndoAtEnd(RemoveFreePlace);
            freePlace = guidance.World.Create();
        }
        return freePlace.Set(new FreePlace(place)).Set(new WorldPosition(middle));

        bool IsCovered(Vector3 position)
        {
            var point = guidance.Get<WorldCamera>().ToWindow(position).Point / guidance.Get<UiRoot>().Unit;
            return held.Any(rect => rect.Grown(ArrowReach).Contains(point)) || !guidance.IsUncovered(position);
        }
    }

    void RemoveFreePlace()
    {
        if (freePlace.Exists) freePlace.Destroy();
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
