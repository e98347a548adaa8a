using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

/// <summary>Turns what mouse and keyboard do into calls on the objects of the interface.</summary>
public sealed class UiPointer(UiRoot root) : IUiInput
{
    readonly HandlerChain chain = new();
    readonly PressedObject press = new();
    List<IHoverable> hovered = [], hoveredBefore = [];
    Vector2 last;
    bool tookKeys;

    /// <summary>The front-most object under the pointer.</summary>
    public UiNode? Over { get; private set; }

    /// <summary>Whoever takes all keys but Escape: a text field. A press elsewhere ends it.</summary>
    public IKeyReader? Focused { get; private set; }

    public bool HasPointer => Over is not null || press.Object is not null;

    public bool HasKeys => Focused is not null || tookKeys;

    public void Update(InputState input)
    {
        Over = input.Pointer is { } position ? root.Pick(position) : null;
        var pointer = new PointerEvent(input.PointerPosition, input.PointerPosition - last, input.PointerPosition);
        last = input.PointerPosition;
        chain.Find(Over);
        Hover();
        if (!input.HasFocus) press.LetGo(pointer);
        if (input.WasPressed(Key.MouseLeft))
        {
            if (Focused is not null && chain.First<IKeyReader>() != Focused) Focus(null);
            press.Begin(Over, chain, pointer, root.Stage.Loop.Now);
        }
        press.Move(pointer, root.Stage.Loop.Now);
        if (input.WasReleased(Key.MouseLeft)) press.End(Over, pointer);
        if (input.Wheel != Vector2.Zero) Scroll(input.Wheel);
        ReadKeys(input);
    }

    public void Focus(IKeyReader? reader)
    {
        if (reader == Focused) return;
        var before = Focused;
        Focused = reader;
        if (before is not null) Guard.Run(before, lost => lost.OnFocusLost());
    }

    void Hover()
    {
        (hovered, hoveredBefore) = (hoveredBefore, hovered);
        hovered.Clear();
        chain.AddTo(hovered);
        foreach (var left in hoveredBefore)
            if (!hovered.Contains(left)) Guard.Run(left, handler => handler.OnPointerExit());
        foreach (var entered in hovered)
            if (!hoveredBefore.Contains(entered)) Guard.Run(entered, handler => handler.OnPointerEnter());
    }

    void Scroll(Vector2 notches)
    {
        foreach (var scrollable in chain.All<IScrollable>())
            if (Guard.Ask(scrollable, notches, (handler, turned) => handler.OnScroll(turned))) return;
    }

    void ReadKeys(InputState input)
    {
        tookKeys = false;
        if (Focused is Behaviour { IsEnabled: false }) Focus(null);
        if (input.Strokes.Count == 0 && input.Typed == "") return;
        foreach (var reader in Focused is null ? chain.All<IKeyReader>() : [Focused])
            if (tookKeys = Guard.Ask(reader, input, (handler, keys) => handler.OnKeys(keys))) return;
    }
}
