using System.Numerics;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>
/// Lies behind a panel that doesn't darken the screen, and hears the clicks beside it. Buttons there are pressed as well.
/// </summary>
public sealed class ClickCatcher : UiNode, IClickable
{
    readonly Action clicked;

    public ClickCatcher(Action clicked)
    {
        this.clicked = clicked;
        BlocksPointer = true;
    }

    /// <summary>While the panel still opens, the click is the second half of a double click.</summary>
    public void OnClick(PointerEvent pointer)
    {
        if (!FindAbove<View>()!.Shown.IsCompleted) return;
        clicked();
        if (Vector2.Distance(pointer.Start, pointer.Position) >= Get<UiRoot>().CloseDialogRadiusTolerance) return;
        BlocksPointer = false;
        Get<UiPointer>().PassOn(pointer);
        BlocksPointer = true;
    }
}
