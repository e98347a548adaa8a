/*
 * Follows one press from Begin through Move to End or Cancel, and lets it become a click, a drag
 * or a hold. The phase decides what is still possible, and Cancel clears up for End as well.
 * Handlers are told of the release before a drag, hold or click begins, and before a drag or hold
 * ends.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

/// <summary>What was pressed last, and whether that becomes a click, a drag or a hold.</summary>
sealed class PressedObject
{
    /// <summary>Window pixels that a press may drift and still be a hold.</summary>
    const float DragDistance = 12;

    /// <summary>
    /// Resting may still become anything. Moving has gone too far for a hold and found no taker for
    /// its drag, so only a click is left. Taken rules out the click, too.
    /// </summary>
    enum Phase { Resting, Moving, Taken }

    readonly HandlerChain chain = new();
    Phase phase;
    Vector2 start;
    double since;
    /// <summary>
    /// What the object stood for at the press. End compares it, so a list cell that shows another
    /// entry by then gets no click.
    /// </summary>
    object? entry;
    IPressable? pressed;
    IDraggable? dragged;
    IHoldable? holdable, held;

    public UiNode? Object { get; private set; }

    public void Begin(UiNode? over, HandlerChain handlers, PointerEvent pointer, double now)
    {
        Object = over;
        entry = over?.CurrentEntry();
        phase = Phase.Resting;
        start = pointer.Position;
        since = now;
        pressed = handlers.First<IPressable>();
        holdable = handlers.First<IHoldable>();
        foreach (var touched in handlers.All<IDraggable>()) Guard.Run(touched, handler => handler.OnTouch());
        if (pressed is not null) Guard.Run(pressed, pointer, (handler, at) => handler.OnPress(at));
    }

    /// <param name="isReleased">Then it is no hold, however long the last frame took.</param>
    public void Move(PointerEvent pointer, double now, bool isReleased)
    {
        // A running drag goes on whatever the phase. Without a holdable the comparison with null
        // is false, so no hold begins.
        if (Object is null) return;
        pointer = pointer with { Start = start };
        if (!Object.IsInSight) Cancel(pointer);
        else if (dragged is not null) Guard.Run(dragged, pointer, (handler, at) => handler.OnDrag(at));
        else if (phase != Phase.Resting) return;
        else if (Vector2.Distance(pointer.Position, start) > DragDistance) BeginDrag(pointer);
        else if (!isReleased && now - since >= holdable?.SecondsToHold) BeginHold(pointer);
    }

    public void End(UiNode? over, PointerEvent pointer)
    {
        pointer = pointer with { Start = start };
        // A pressed object may shrink away from a pointer that rests at its edge.
        var isClick = (phase == Phase.Resting || phase == Phase.Moving && IsWithin(over, Object))
            && Equals(entry, Object?.CurrentEntry());
        // Looked up before Cancel, which forgets the object and lets handlers run. Null empties
        // the chain, so nothing is clicked.
        chain.Find(isClick ? Object : null);
        var clicked = chain.First<IClickable>();
        Cancel(pointer);
        if (clicked is not null) Guard.Run(clicked, pointer, (handler, at) => handler.OnClick(at));
    }

    public void Cancel(PointerEvent pointer)
    {
        EndPress(pointer);
        // Read after the release and cleared before the handlers run, so each end is reported
        // once.
        var drag = dragged;
        var hold = held;
        Object = null;
        dragged = null;
        holdable = null;
        held = null;
        if (drag is not null) Guard.Run(drag, pointer, (handler, at) => handler.OnDragEnd(at));
        if (hold is not null) Guard.Run(hold, handler => handler.OnHoldEnd());
    }

    /// <summary>If no handler accepts the drag, the pointer may still return and click.</summary>
    void BeginDrag(PointerEvent pointer)
    {
        // Set before anyone is asked: after a refusal, Move returns early and doesn't ask again in
        // each frame.
        phase = Phase.Moving;
        chain.Find(Object);
        dragged = chain.All<IDraggable>()
            .Find(handler => Guard.Ask(handler, pointer, (asked, at) => asked.OnDragBegin(at)));
        if (dragged is null) return;
        phase = Phase.Taken;
        EndPress(pointer);
    }

    void BeginHold(PointerEvent pointer)
    {
        phase = Phase.Taken;
        held = holdable;
        EndPress(pointer);
        if (held is not null) Guard.Run(held, pointer, (handler, at) => handler.OnHoldBegin(at));
    }

    void EndPress(PointerEvent pointer)
    {
        // Cleared first, so that a press which became a drag isn't released again at its end.
        var press = pressed;
        pressed = null;
        if (press is not null) Guard.Run(press, pointer, (handler, at) => handler.OnRelease(at));
    }

    /// <summary>
    /// The node itself counts as within; null on either side gives false.
    /// </summary>
    static bool IsWithin(UiNode? node, UiNode? outer)
    {
        for (SceneObject? at = node; at is not null; at = at.Parent)
            if (at == outer) return true;
        return false;
    }
}
