/*
 * Declares the island's input actions with their default gestures and keys, and sorts each action
 * into one of two maps. Other code refers to these shared instances to block an action alone or a
 * map as a whole.
 */
using Kestrel.Tidewood.Engine.Input;

namespace Kestrel.Tidewood.Game.World.Input;

/// <summary>What the player can do on the island, and with which keys.</summary>
public static class IslandInput
{
    /// <summary>
    /// These must stay above the maps: static fields are initialized in textual order, and a map
    /// declared first would be given nulls.
    /// </summary>
    public static readonly InputAction
        MoveCamera = new("MoveCamera", new Directions(
            [Key.W, Key.Up], [Key.A, Key.Left], [Key.S, Key.Down], [Key.D, Key.Right])),
        MoveCameraByTouch = new("MoveCameraByTouch", new Drag()),
        Scroll = new("Scroll", new Wheel()),
        PinchZooming = new("PinchZooming", new Pinch()),
        Pointer2Move = new("Pointer2Move", new SecondPointerMove()),
        SelectGridObject = new("SelectGridObject", new Tap()),
        Tap = new("Tap", new Tap()) { OverUi = true },
        BuildingLongTap = new("BuildingLongTap", new Hold(.45f)),
        BuildingLongTapEditMode = new("BuildingLongTapEditMode", new Hold(.3f)),
        MoveBuildingByTouch = new("MoveBuildingByTouch", new Drag());

    public static readonly InputMap
        Common = new("Common", SelectGridObject, Pointer2Move) { IsAlwaysOn = true },
        Navigation = new(
            "Navigation",
            MoveCamera, MoveCameraByTouch, Scroll, PinchZooming,
            Tap, BuildingLongTap, BuildingLongTapEditMode, MoveBuildingByTouch);
}
