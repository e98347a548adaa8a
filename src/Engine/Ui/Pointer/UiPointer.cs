using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

/// <summary>Turns what the mouse does into calls on the objects of the interface.</summary>
public sealed class UiPointer(UiRoot root) : IUiInput
{
    /// <summary>Window pixels that a press may drift and still be a click.</summary>
    const float DragDistance = 12;

    readonly List<IHoverable> hovered = [];
    Vector2 last, start;
    UiNode? pressed;
    IPressable? pressHandler;
    IDraggable? dragHandler;
    bool dragging;

    /// <summary>The front-most object under the pointer.</summary>
    public UiNode? Over { get; private set; }

    public bool HasPointer => Over is not null || pressed is not null;

    public bool HasKeys => false;

    public void Update(InputState input)
    {
        Over = input.Pointer is { } position ? root.Pick(position) : null;
        var pointer = new PointerEvent(input.PointerPosition, input.PointerPosition - last, start);
        last = input.PointerPosition;
        if (!input.HasFocus) LetGo(pointer);
        Hover();
        if (input.WasPressed(Key.MouseLeft)) Press(pointer with { Start = input.PointerPosition });
        if (pressed is not null) Drag(pointer with { Start = start });
        if (input.WasReleased(Key.MouseLeft)) Release(pointer with { Start = start });
        if (input.Wheel != Vector2.Zero) Scroll(input.Wheel);
    }

    void Hover()
    {
        var now = Handlers<IHoverable>(Over).ToList();
        foreach (var left in hovered.Except(now).ToList())
        {
            hovered.Remove(left);
            Guard.Run(left, handler => handler.OnPointerExit());
        }
        foreach (var entered in now.Except(hovered).ToList())
        {
            hovered.Add(entered);
            Guard.Run(entered, handler => handler.OnPointerEnter());
        }
    }

    void Press(PointerEvent pointer)
    {
        start = pointer.Start;
        (pressed, dragging, dragHandler) = (Over, false, null);
        pressHandler = Handlers<IPressable>(Over).FirstOrDefault();
        if (pressHandler is not null) Guard.Run(pressHandler, handler => handler.OnPress(pointer));
    }

    void Drag(PointerEvent pointer)
    {
        if (pressed is { IsEnabled: false }) LetGo(pointer);
        else if (dragging) Guard.Run(() => dragHandler?.OnDrag(pointer));
        else if (Vector2.Distance(pointer.Position, start) > DragDistance) BeginDrag(pointer);
    }

    void BeginDrag(PointerEvent pointer)
    {
        dragging = true;
        dragHandler = Handlers<IDraggable>(pressed).FirstOrDefault(handler => handler.OnDragBegin(pointer));
        if (dragHandler is not null) EndPress(pointer);
    }

    void Release(PointerEvent pointer)
    {
        var clicked = dragHandler is null && IsWithin(Over, pressed) ? pressed : null;
        LetGo(pointer);
        if (Handlers<IClickable>(clicked).FirstOrDefault() is { } click)
            Guard.Run(click, handler => handler.OnClick(pointer));
    }

    void LetGo(PointerEvent pointer)
    {
        EndPress(pointer);
        var drag = dragHandler;
        (pressed, dragHandler, dragging) = (null, null, false);
        if (drag is not null) Guard.Run(drag, handler => handler.OnDragEnd(pointer));
    }

    void EndPress(PointerEvent pointer)
    {
        var press = pressHandler;
        pressHandler = null;
        if (press is not null) Guard.Run(press, handler => handler.OnRelease(pointer));
    }

    void Scroll(Vector2 notches)
    {
        foreach (var handler in Handlers<IScrollable>(Over))
            if (handler.OnScroll(notches)) return;
    }

    /// <summary>From the object outwards: itself and its components, then everything around it. The deaf don't answer.</summary>
    static IEnumerable<T> Handlers<T>(UiNode? from) where T : class
    {
        var chain = new List<SceneObject>();
        for (SceneObject? at = from; at is not null; at = at.Parent)
        {
            chain.Add(at);
            if (at is UiNode { Interactable: false }) chain.Clear();
        }
        foreach (var at in chain)
        {
            if (at is T self) yield return self;
            foreach (var component in at.Components)
                if (component is T { } match && component.IsEnabled) yield return match;
        }
    }

    static bool IsWithin(UiNode? node, UiNode? outer)
    {
        for (SceneObject? at = node; at is not null; at = at.Parent)
            if (at == outer) return true;
        return false;
    }
}
