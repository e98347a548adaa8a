namespace Kestrel.Tidewood.Engine.Input;

/// <summary>
/// A key or a button of the mouse. Keyboard values are those the window reports, so it needs no table.
/// </summary>
public enum Key
{
    None,
    MouseLeft, MouseRight, MouseMiddle, MouseBack, MouseForward,
    Space = 32,
    Apostrophe = 39,
    Comma = 44, Minus, Period, Slash,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9,
    Semicolon = 59,
    Equal = 61,
    A = 65, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    LeftBracket, Backslash, RightBracket,
    Grave = 96,
    Escape = 256, Enter, Tab, Backspace, Insert, Delete, Right, Left, Down, Up, PageUp, PageDown, Home, End,
    F1 = 290, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Pad0 = 320,
    PadEnter = 335,
    LeftShift = 340, LeftControl, LeftAlt, LeftSuper, RightShift, RightControl, RightAlt, RightSuper,
}

static class Keys
{
    /// <summary>On its own or with Shift. A dead key and the number pad without Num Lock don't.</summary>
    public static bool TypesCharacter(this Key key) =>
        key is (>= Key.Space and < Key.Escape) or (>= Key.Pad0 and < Key.PadEnter);
}
