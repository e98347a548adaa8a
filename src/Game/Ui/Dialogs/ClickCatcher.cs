using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>
/// Lies behind a panel that doesn't darken the screen, and hears the clicks beside it. Buttons there are pressed as
/// well, and lists scroll. That ends the panel, too, because it points at something that moves away.
/// </summary>
public sealed class ClickCatcher : UiNode, IClickable, IScrollable, IDraggable, ISeenThrough
{
    readonly Action clicked;
    IDraggable? dragged;

    public ClickCatcher(Action clicked)
    {
        this.clicked = clicked;
        BlocksPointer = true;
    }

    public void OnClick(PointerEvent pointer)
    {
        clicked();
        if (Vector2.Distance(pointer.Start, pointer.Position) >= Get<UiRoot>().CloseDialogRadiusTolerance) return;
        if (Behind<IClickable>().FirstOrDefault() is Pressable button)
            Guard.Run(button, pressed => pressed.OnClick(pointer));
    }

    /// <summary>While the panel opens, the wheel is still running out.</summary>
    public bool OnScroll(Vector2 notches)
    {
        var scrolls = FindAbove<View>()!.Shown.IsCompleted && Behind<IScrollable>()
            .Exists(handler => Guard.Ask(handler, notches, (asked, turned) => asked.OnScroll(turned)));
        if (scrolls) clicked();
        return scrolls;
    }

    public bool OnDragBegin(PointerEvent pointer)
    {
        dragged = Behind<IDraggable>()
            .Find(handler => Guard.Ask(handler, pointer, (asked, at) => asked.OnDragBegin(at)));
        return dragged is not null;
    }

    public void OnDrag(PointerEvent pointer) => dragged!.OnDrag(pointer);

    public void OnDragEnd(PointerEvent pointer)
    {
        dragged!.OnDragEnd(pointer);
        clicked();
    }

    List<T> Behind<T>() where T : class => Get<UiPointer>().Behind<T>(this);
}
