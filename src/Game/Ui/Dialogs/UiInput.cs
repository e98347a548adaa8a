/*
 * Defines the input actions of the user interface and gathers them in one map that is always on.
 * Several actions share keys: Enter alone belongs to Confirm, NextWords and AnyPress, so code that
 * listens to more than one of them can get several answers to one press.
 */
using Kestrel.Tidewood.Engine.Input;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>What the player can do in every dialog and mode, and with which keys.</summary>
public static class UiInput
{
    public static readonly InputAction
        Back = new("Back", new Press(Key.Escape, Key.MouseBack)) { OverUi = true },
        BackByRightClick = new("BackByRightClick", new Press(Key.MouseRight)) { OverUi = true },
        Confirm = new("Confirm", new Press(Key.Enter, Key.PadEnter)),
        NextWords = new("NextWords", new Press(Key.Enter, Key.PadEnter, Key.Space)),
        AnyPress = new("AnyPress", new Press(Key.MouseLeft, Key.Enter, Key.PadEnter, Key.Space, Key.Escape))
        {
            OverUi = true,
        },
        Fullscreen = new("Fullscreen", new Press(Key.F11)) { OverUi = true },
        FullscreenByAltEnter = new("FullscreenByAltEnter", new Press(Key.Enter, Key.PadEnter) { WithAlt = true })
        {
            OverUi = true,
        };

    /// <summary>
    /// This has to stay below the actions: static fields are initialized in the order of the text,
    /// and further up the map would receive nulls.
    /// </summary>
    internal static readonly InputMap Map =
        new("Ui", Back, BackByRightClick, Confirm, NextWords, AnyPress, Fullscreen, FullscreenByAltEnter)
        {
            IsAlwaysOn = true,
        };
}
