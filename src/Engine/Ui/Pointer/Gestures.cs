using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

public enum SwipeDirection { None, Left, Right, Up, Down }

public static class SwipeExtensions
{
    /// <summary>In window pixels. A shorter way is a tap.</summary>
    const float ShortestSwipe = 20;

    /// <summary>From the start of the press to where the pointer is. The larger part of the way decides.</summary>
    public static SwipeDirection GetSwipeDirection(this PointerEvent pointer)
    {
        var way = pointer.Position - pointer.Start;
        if (way.Length() < ShortestSwipe) return SwipeDirection.None;
        if (MathF.Abs(way.Y) > MathF.Abs(way.X)) return way.Y < 0 ? SwipeDirection.Up : SwipeDirection.Down;
        return way.X < 0 ? SwipeDirection.Left : SwipeDirection.Right;
    }
}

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
