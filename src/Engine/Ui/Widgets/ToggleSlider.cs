using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Pointer;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A toggle with a knob that slides to the side. It can be pressed, dragged and swiped.</summary>
public sealed class ToggleSlider : Toggle, IDraggable
{
    const float Length = 126, Thickness = 66;

    readonly Panel filling = new() { Style = Plates.Filling(Palette.Green), Opacity = 0, BlocksPointer = false };
    readonly Panel knob = new()
    {
        Style = Plates.Pill, Width = Thickness, AlignX = Layout.Align.Start, BlocksPointer = false,
    };

    public ToggleSlider()
    {
        (Width, Height, Align) = (Length, Thickness, Layout.Align.Center);
        Children = [filling, knob];
    }

    static Vector3 OnSide => new(Length - Thickness, 0, 0);

    /// <summary>Upright drags are for a list around it.</summary>
    public bool OnDragBegin(PointerEvent pointer)
    {
        var way = Vector2.Abs(pointer.Position - pointer.Start);
        return IsAvailable && !IsBusy && way.X >= way.Y;
    }

    public void OnDrag(PointerEvent pointer)
    {
        var share = Math.Clamp((FromWindow(pointer.Position).X - Thickness / 2) / OnSide.X, 0, 1);
        (knob.Position, filling.Opacity) = (OnSide * share, share);
    }

    /// <summary>It goes to the nearer end.</summary>
    public void OnDragEnd(PointerEvent pointer)
    {
        if (knob.Position.X > OnSide.X / 2 == IsOn) ShowState();
        else OnClick(pointer);
    }

    protected override void ShowState()
    {
        var (place, opacity) = IsOn ? (OnSide, 1) : (Vector3.Zero, 0);
        if (!IsEnabled)
        {
            (knob.Position, filling.Opacity) = (place, opacity);
            return;
        }
        Tween.Move(knob, place, .2f);
        Tween.Fade(filling, opacity, .2f);
    }

    protected override Picture? Look(int width, int height) => new Plate(width, height, Plates.Groove);
}
