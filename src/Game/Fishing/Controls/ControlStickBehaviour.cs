/*
 * Turns pointer events on a round panel into the ControlStickInput kept on an entity of the world.
 * Clicks and drags change only the field; Update copies it to the entity and then clears the tap,
 * so a tap is published once while the direction stays as long as the drag lasts.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Fishing.Controls;

/// <summary>Steers the ship while it is dragged. A plain click on it counts as one on the water below.</summary>
sealed class ControlStickBehaviour : Panel, IClickable, IDraggable, IUpdated
{
    const float Diameter = 228;

    readonly Panel knob = new()
    {
        Width = 96, Height = 96, Align = Align.Center, Style = Plates.Button(Palette.Orange), Active = false,
    };

    ControlStickInput input;
    Entity singleton;

    public ControlStickBehaviour()
    {
        Width = Diameter;
        Height = Diameter;
        Style = Plates.Badge with { Colors = Palette.White.WithAlpha(90) };
        Children = [new IconView("compass", 108), knob];
    }

    public void OnClick(PointerEvent pointer) =>
        input = input with { PerformedTap = true, TappedScreenPosition = pointer.Position };

    public bool OnDragBegin(PointerEvent pointer)
    {
        knob.Active = true;
        OnDrag(pointer);
        return true;
    }

    public void OnDrag(PointerEvent pointer)
    {
        const float Radius = Diameter / 2;
        var offset = FromWindow(pointer.Position) - Size / 2;
        // Dividing by at least the radius caps the length at 1 and avoids a division by zero in
        // the centre: 57 pixels off give .5, 200 pixels give 1.
        var stick = offset / Math.Max(Radius, offset.Length());
        knob.Position = new(stick * Radius, 0);
        // Window y grows downwards, the stick's y means forward, hence the sign.
        input = input with { IsPressing = true, StickDirection = new(stick.X, -stick.Y) };
    }

    public void OnDragEnd(PointerEvent pointer) => Release();

    public void Update(float delta)
    {
        singleton.Set(input);
        input = input with { PerformedTap = false, TappedScreenPosition = default };
    }

    protected override void OnCreated() => singleton = Get<Engine.Entities.World>().Create().Set<ControlStickInput>();

    protected override void OnDisabled() => Release();

    protected override void OnDestroyed() => singleton.Destroy();

    void Release()
    {
        knob.Active = false;
        knob.Position = default;
        // Written at once instead of at the next Update, so that a stick that is switched off in
        // mid-drag leaves no direction behind.
        singleton.Set(input = default);
    }
}
