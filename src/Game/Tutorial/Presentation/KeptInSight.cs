using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Tutorial.Presentation;

/// <summary>
/// What nobody's words may cover: the building in the player's hand, the panel of a selected one, whatever an arrow
/// points at, or the badge that shows the way there, and if there is room also that building, and what waits to be
/// collected or unveiled.
/// </summary>
static class KeptInSight
{
    /// <summary>In tiles: from the ground to the top of an arrow, and what a sign needs over a roof.</summary>
    const float HeightWithArrow = 5, SignHeight = .6f;

    /// <summary>In layout units: the buttons under a held building, and a selected building's panel.</summary>
    const float PlacingButtons = 100, Panel = 360;

    /// <summary>Rectangles in layout units.</summary>
    /// <param name="board">Holds the tutorial's arrows.</param>
    public static List<Rect> Find(UiNode board)
    {
        List<Rect> found = [];
        var tools = board.Stage.Tools;
        var window = tools.Get<UiRoot>();
        var world = tools.Get<Engine.Entities.World>();
        found.AddRange(FindHeld(tools));
        if (found is [] && tools.Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.BuildingSelectedMode))
            found.Add(new(0, window.Size.Y - Panel, window.Size.X, Panel));
        foreach (var pointer in world.With<TutorialPointerTarget>())
        {
            if (pointer.Get<TutorialPointerTarget>().Thing is { Exists: true } thing)
                found.Add(PlaceOf(thing, HeightWithArrow, tools));
            if (pointer.TryGet<OffScreenIndicator>(out var badge) && badge.IsShowing)
                found.Add(badge.Button.WindowBounds * (1 / window.Unit));
        }
        foreach (var pointer in board.All<UiFloatingArrowBehaviour>())
        {
            if (pointer.Target is not { IsEnabled: true } control) continue;
            found.Add(pointer.Reach);
            found.Add(control.WindowBounds * (1 / window.Unit));
        }
        return found;
    }

    /// <summary>The building in the player's hand, and the buttons under it.</summary>
    public static IEnumerable<Rect> FindHeld(Toolbox tools)
    {
        if (tools.Get<IBuildingPlacement>().Held.Current is not { Exists: true } held) yield break;
        var place = PlaceOf(held, HeightOf(held), tools);
        yield return place with { Height = place.Height + PlacingButtons };
        // Near the window's edge they step aside.
        if (tools.Get<IUiElementRegistryService>().TryGetRegisteredUiElementsByUiElementType(
            UiElementType.ConfirmPlacementButton, out var buttons) && buttons[0].UiRect.Parent is UiNode row)
            yield return row.WindowBounds * (1 / tools.Get<UiRoot>().Unit);
    }

    /// <summary>
    /// What should be seen, too, the most important first: what lies under a sign that an arrow points at, a selected
    /// building, whose panel says it all if need be, and what others say, and what waits to be collected or unveiled.
    /// </summary>
    /// <param name="board">Holds the tutorial's arrows.</param>
    public static List<Rect> FindWishes(UiNode board)
    {
        List<Rect> found = [];
        var tools = board.Stage.Tools;
        var signs = tools.Get<Engine.Entities.World>().With<WorldSign>();
        foreach (var pointer in board.All<UiFloatingArrowBehaviour>())
            foreach (var thing in signs)
                if (thing.Get<WorldSign>().Node == pointer.Target) found.Add(PlaceOf(thing, HeightOf(thing), tools));
        var buildings = tools.Get<Engine.Entities.World>().With<Building>();
        foreach (var selected in buildings.With<InteractableObjectSelectedTag>())
            found.Add(PlaceOf(selected, HeightOf(selected), tools));
        foreach (var speaker in signs)
            if (speaker.Get<WorldSign>() is { IsInFront: true, Height: > 0, Node: { IsEnabled: true } words })
                found.Add(words.WindowBounds * (1 / tools.Get<UiRoot>().Unit));
        foreach (var building in buildings.With<WorldSign>())
            if (building.Get<WorldSign>().Node is ReadySign { IsEnabled: true, IsEmpty: false })
                found.Add(PlaceOf(building, HeightOf(building) + SignHeight, tools));
        return found;
    }

    /// <summary>None while it has no view.</summary>
    public static float HeightOf(Entity thing) =>
        thing.TryGet<SpawnedView>(out var view) && view.Link.Object.Find<Collider>() is { } body
            ? body.WorldBounds.Size.Y
            : 0;

    /// <summary>The ground on which it stands, and what rises over its middle.</summary>
    static Rect PlaceOf(Entity thing, float height, Toolbox tools)
    {
        var (width, depth) = thing.Has<Building>() && thing.Has<GridTransform>()
            ? (thing.Footprint.Width, thing.Footprint.Height)
            : (1, 1);
        var middle = thing.Get<WorldPosition>().Value;
        Span<Vector3> outline =
        [
            new(-width / 2f, 0, -depth / 2f), new(width / 2f, 0, -depth / 2f),
            new(-width / 2f, 0, depth / 2f), new(width / 2f, 0, depth / 2f), new(0, height, 0),
        ];
        var (least, most) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var point in outline)
        {
            var seen = tools.Get<WorldCamera>().ToWindow(middle + point).Point / tools.Get<UiRoot>().Unit;
            (least, most) = (Vector2.Min(least, seen), Vector2.Max(most, seen));
        }
        return new(least, most - least);
    }
}
