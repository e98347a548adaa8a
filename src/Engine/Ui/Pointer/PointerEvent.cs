using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

/// <summary>Where the pointer is, in window pixels; <paramref name="Start"/> is where its press began.</summary>
public readonly record struct PointerEvent(Vector2 Position, Vector2 Moved, Vector2 Start);

// Objects and components implement the pointer interfaces that they need. The front-most object under the pointer is
// asked first, then its ancestors.

public interface IHoverable
{
    void OnPointerEnter();

    void OnPointerExit();
}

public interface IPressable
{
    void OnPress(PointerEvent pointer);

    /// <summary>Let go, anywhere, or taken away by a drag or a hold.</summary>
    void OnRelease(PointerEvent pointer);
}

public interface IClickable
{
    /// <summary>Pressed and let go on the same object without dragging or holding.</summary>
    void OnClick(PointerEvent pointer);
}

/// <summary>Reacts when it is pressed for a while without moving: with a tooltip, for instance.</summary>
public interface IHoldable
{
    float SecondsToHold => .4f;

    void OnHoldBegin(PointerEvent pointer);

    void OnHoldEnd();
}

public interface IDraggable
{
    /// <summary>A press on it or on something in it, which may become a drag.</summary>
    void OnTouch() { }

    /// <summary>Whether it accepts the drag; otherwise its parent is asked.</summary>
    bool OnDragBegin(PointerEvent pointer);

    void OnDrag(PointerEvent pointer);

    void OnDragEnd(PointerEvent pointer);
}

public interface IScrollable
{
    /// <summary>Whether it handled the wheel; otherwise its parent is asked.</summary>
    bool OnScroll(Vector2 notches);
}

/// <summary>
/// A node that stands for one thing after another, such as a list's cell for its entries, or the dark background for
/// the dialog in front. A press that was meant for one of them doesn't reach the next.
/// </summary>
public interface IReusedNode
{
    object? Entry { get; }
}

static class ReusedNodes
{
    /// <summary>What an object stands for at the moment; null if it is always the same.</summary>
    public static object? CurrentEntry(this SceneObject within) => within.FindAbove<IReusedNode>()?.Entry;
}

/// <summary>
/// A node that catches the pointer though the player sees through it, such as the dark background. Once it has gone,
/// what lay behind it takes the press at once.
/// </summary>
public interface ISeenThrough;
