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
            return placement.Fits.Current
                ? guidance.Control(UiElementType.ConfirmPlacementButton).Saying(new("place"))
                : new Signpost(null, FindFreePlace(placement) ?? held).Saying(new("noRoom"));
        }
        if (Tab is not Toggle tab) return guidance.Control(UiElementType.HudConstructionDialogButton);
        var isOpen = tab.IsOn;
        if (isOpen && !hasScrolled) Guard.InBackground(ScrollToCardAsync);
        hasScrolled = isOpen;
        return isOpen ? Card : tab;
    }

    /// <summary>
    /// It stays where it is until the building fits, however that is dragged about. Another place is shown only once
    /// the player has let go, and something covers this one.
    /// </summary>
    Entity? FindFreePlace(IBuildingPlacement placement)
    {
        var held = KeptInSight.FindHeld(guidance.Stage.Tools).ToList();
        var window = guidance.Get<UiRoot>();
        if (freePlace.Exists && (guidance.Get<IInputService>().IsPointerPressed
            || !IsCovered(PointOf(freePlace.Get<WorldPosition>().Value))))
            return freePlace;
        var room = placement.FindRoom(point => IsCovered(point) || !window.WindowBounds.Contains(point));
        if (room is var (_, nearest) && IsCovered(PointOf(nearest))) room = placement.FindRoom(IsCovered);
        if (room is not var (place, middle)) return null;
        if (!freePlace.Exists)
        {
            guidance.UndoAtEnd(RemoveFreePlace);
            freePlace = guidance.World.Create();
        }
        return freePlace.Set(new FreePlace(place)).Set(new WorldPosition(middle));

        Vector2 PointOf(Vector3 position) => guidance.Get<WorldCamera>().ToWindow(position).Point;

        // To a place outside the window, a badge leads. A search at each look would make the game stutter.
        bool IsCovered(Vector2 point) => held.Any(rect => rect.Grown(ArrowReach).Contains(point / window.Unit))
            || (window.WindowBounds.Contains(point) && !guidance.IsClear(point));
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
