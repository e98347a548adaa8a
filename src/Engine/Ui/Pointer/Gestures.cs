using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

// For objects that have no class of their own: add one of these to their components.

/// <summary>
/// Calls with the way of a swipe, one of the four directions: the larger part of the movement decides.
/// </summary>
public sealed class Swipe(Action<Vector2> swiped) : Component, IDraggable
{
    public bool OnDragBegin(PointerEvent pointer) => true;

    public void OnDrag(PointerEvent pointer) { }

    public void OnDragEnd(PointerEvent pointer)
    {
        var way = pointer.Position - pointer.Start;
        swiped(MathF.Abs(way.X) > MathF.Abs(way.Y) ? new(MathF.Sign(way.X), 0) : new(0, MathF.Sign(way.Y)));
    }
}
