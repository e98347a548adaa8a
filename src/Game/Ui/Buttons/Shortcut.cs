using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Ui.Buttons;

/// <summary>
/// Lets a key press the button that it sits on, unless that is deaf, has only just come up, or lies behind another
/// dialog. The button's tooltip names the key.
/// </summary>
public sealed class Shortcut(InputAction action) : KeyHint(action)
{
    /// <summary>Enter, for the main button of a dialog. Never for one that spends gems or destroys something.</summary>
    public static Shortcut MainButton() => new(UiInput.Confirm);

    /// <summary>Also on the island, for what costs something and comes up again at once.</summary>
    public bool MustBeSeen { get; init; }

    protected override void OnEnabled() => UntilOff(Object.OnKey(Action, Press));

    void Press()
    {
        for (var node = Object as UiNode; node is not null; node = node.Parent as UiNode)
            if (!node.Interactable) return;
        // On the island each key means one thing, and may be struck before that is seen.
        var mustBeSeen = MustBeSeen || Object.FindAbove<View>() is not null;
        if (mustBeSeen && !Get<UiPointer>().HasSeen((UiNode)Object)) return;
        InBackground(((Pressable)Object).PressAsync);
    }
}
