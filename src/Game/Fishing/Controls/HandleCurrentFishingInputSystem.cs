/*
 * Gathers input events in a private field and publishes them once per update on an entity of its
 * own. The listeners live from OnStarted to OnStopped, that is while a fishing mode is on, and
 * write only to the field. Update lays the stick over it, sets the entity and clears what counts
 * for one frame, while a held touch and the movement stay until their own events end them.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Island;

namespace Kestrel.Tidewood.Game.Fishing.Controls;

/// <summary>Gathers pointer, keys and stick into the frame's <see cref="CurrentFishingInput"/>.</summary>
[RunsIn(SystemGroup.Input, Place.First)]
sealed class HandleCurrentFishingInputSystem : GameSystem
{
    const float TapDuration = .35f;

    readonly List<Hit> hits = [];
    IDisposable[] listeners = [];
    Entity current;
    CurrentFishingInput input;
    float tapSeconds;

    IInputService Input => Get<IInputService>();

    protected override void OnCreated()
    {
        current = World.Create().Set<CurrentFishingInput>();
        Require(World.AnyFishingMode);
    }

    protected override void OnStarted() => listeners =
    [
        Input.InputStarted.Add(FishingInput.MoveShipByTouch, touch => BeginTouch(touch.Value)),
        Input.InputPerformed.Add(FishingInput.MoveShipByTouch, touch => MoveTouch(touch.Value)),
        Input.InputCanceled.Add(FishingInput.MoveShipByTouch, _ => EndTouch(Input.PointerPosition)),
        Input.InputPerformed.Add(FishingInput.ShipMovement, keys => input = input with { MovementInput = keys.Value }),
        Input.InputCanceled.Add(FishingInput.ShipMovement, _ => input = input with { MovementInput = default }),
        Input.InputPerformed.Add(FishingInput.ToggleFishingLine, Cast),
        Input.InputPerformed.Add(FishingInput.ToggleFishingLineByKey, Cast),
        Input.InputPerformed.Add(FishingInput.ReelFish, Reel),
        Input.InputPerformed.Add(FishingInput.ReelFishByKey, Reel),
    ];

    protected override void Update(float delta)
    {
        if (input.MoveShipByTouch) tapSeconds += delta;
        // Without a stick in the world the default applies, and the pointer and the keys count
        // alone.
        var stick = World.With<ControlStickInput>().First?.Get<ControlStickInput>() ?? default;
        // The stick goes into the published copy only, never into the field, so nothing of it
        // lingers when it is let go. A tap on it counts as touch and tap together, at the place of
        // the click.
        current.Set(input with
        {
            MoveShipByTouch = stick.PerformedTap || input.MoveShipByTouch,
            MoveShipByTap = stick.PerformedTap || input.MoveShipByTap,
            IsUsingControlStick = stick.IsPressing,
            TouchedScreenPosition = stick.PerformedTap ? stick.TappedScreenPosition : input.TouchedScreenPosition,
            MovementInput = stick.IsPressing ? stick.StickDirection : input.MovementInput,
        });
        // Cleared only after publishing: a press between two updates is seen in the next one and
        // gone in the one after.
        input = input with { MoveShipByTap = false, IsCastingLine = false, IsReelingFish = false };
    }

    protected override void OnStopped()
    {
        // Otherwise the next start would add a second set, and events would still arrive outside
        // the fishing modes.
        foreach (var listener in listeners) listener.Dispose();
        current.Set(input = default);
    }

    void Cast(InputEvent _) => input = input with { IsCastingLine = true };

    void Reel(InputEvent _) => input = input with { IsReelingFish = true };

    void BeginTouch(Vector2 point)
    {
        tapSeconds = 0;
        // A press that begins on something interactable leaves the flag off, and MoveTouch then
        // ignores the whole drag.
        if (IsOpenWater(point)) input = input with { MoveShipByTouch = true, TouchedScreenPosition = point };
    }

    void MoveTouch(Vector2 point)
    {
        if (input.MoveShipByTouch) input = input with { TouchedScreenPosition = point };
    }

    void EndTouch(Vector2 point)
    {
        input = input with { MoveShipByTouch = false };
        // At 60 frames a second, a touch held on water for 20 frames (.33 s) is still a tap, one
        // of 22 frames (.37 s) is not.
        if (tapSeconds < TapDuration && !Input.IsPointerOverUi && IsOpenWater(point))
            input = input with { MoveShipByTap = true, TouchedScreenPosition = point };
    }

    bool IsOpenWater(Vector2 point) =>
        Get<Colliders>().Pick(Get<WorldCamera>().RayThrough(point), IslandLayers.Interactable, hits) is [];
}
