using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>Lies behind a panel that doesn't darken the screen, and hears the clicks beside it.</summary>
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
        if (FindAbove<View>()!.Shown.IsCompleted) clicked();
    }
}
