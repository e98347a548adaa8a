using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Fishing.Controls;

/// <summary>What the player can do at sea, and with which keys.</summary>
public static class FishingInput
{
    public static readonly InputAction
        MoveShipByTouch = new("MoveShipByTouch", new Drag()),
        ShipMovement = new("ShipMovement", IslandInput.MoveCamera.Gesture),
        StartCasting = new("StartCasting", new Press(Key.Space)),
        ToggleFishingLine = new("ToggleFishingLine", new Press(Key.MouseLeft)),
        ToggleFishingLineByKey = new("ToggleFishingLineByKey", new Press(Key.Space)),
        MoveAim = new("MoveAim", IslandInput.MoveCamera.Gesture),
        ReelFish = new("ReelFish", new Press(Key.MouseLeft)) { OverUi = true },
        ReelFishByKey = new("ReelFishByKey", new Press(Key.Space));

    public static readonly InputMap
        Fishing = new("Fishing", MoveShipByTouch, ShipMovement, StartCasting),
        Casting = new("Casting", ToggleFishingLine, ToggleFishingLineByKey, MoveAim),
        Reeling = new("Reeling", ReelFish, ReelFishByKey);
}

/// <summary>On an entity of its own: what the player does at sea in this frame.</summary>
public readonly record struct CurrentFishingInput
{
    /// <summary>The button is held down on open water.</summary>
    public bool MoveShipByTouch { get; init; }

    /// <summary>Open water was clicked.</summary>
    public bool MoveShipByTap { get; init; }

    public bool IsCastingLine { get; init; }
    public bool IsReelingFish { get; init; }
    public bool IsUsingControlStick { get; init; }

    /// <summary>In window pixels: where the button is held, or where the click was.</summary>
    public Vector2 TouchedScreenPosition { get; init; }

    /// <summary>From the stick or the keys: x right, y forward, no longer than 1.</summary>
    public Vector2 MovementInput { get; init; }

    public bool HasAnyMovementInput => MoveShipByTap || MoveShipByTouch || IsUsingControlStick;
}

/// <summary>On an entity of its own: the stick of the HUD in this frame.</summary>
/// <param name="PerformedTap">It was clicked without being dragged.</param>
public readonly record struct ControlStickInput(
    bool IsPressing, Vector2 StickDirection, bool PerformedTap, Vector2 TappedScreenPosition);
