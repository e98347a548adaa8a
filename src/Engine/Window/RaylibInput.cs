using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>Puts what raylib has seen since the last frame into the queue.</summary>
sealed class RaylibInput(InputQueue queue)
{
    static readonly (MouseButton Button, Key Key)[] Buttons =
    [
        (MouseButton.Left, Key.MouseLeft), (MouseButton.Right, Key.MouseRight), (MouseButton.Middle, Key.MouseMiddle),
        (MouseButton.Side, Key.MouseBack), (MouseButton.Extra, Key.MouseForward),
    ];

    /// <summary>The keys that are down, by what raylib calls them.</summary>
    readonly Dictionary<KeyboardKey, Key> held = [];

    /// <summary>
    /// Raylib doesn't tell in which order keys and characters came, and lists no releases. If it polled several keys at
    /// once, the releases come last: a quick Control+V stays a chord.
    /// </summary>
    /// <param name="printed">
    /// What stands on the pressed key. Raylib names it by what an American keyboard has there, which is right only for
    /// digits: elsewhere they may need Shift.
    /// </param>
    public void ReadKeyboard(Key? printed = null)
    {
        foreach (var (place, key) in held)
            if (Raylib.IsKeyPressedRepeat(place)) queue.PressKey(key);
        while ((KeyboardKey)Raylib.GetKeyPressed() is not KeyboardKey.Null and var place)
        {
            if (held.Remove(place, out var before)) queue.ReleaseKey(before);
            held[place] = (Key)place is >= Key.D0 and <= Key.D9 || printed is null ? (Key)place : printed.Value;
            queue.PressKey(held[place]);
        }
        for (var character = Raylib.GetCharPressed(); character != 0; character = Raylib.GetCharPressed())
            queue.Type(character);
        foreach (var (place, key) in held)
        {
            if (Raylib.IsKeyDown(place)) continue;
            queue.ReleaseKey(key);
            held.Remove(place);
        }
    }

    /// <summary>Only without an <see cref="X11Window"/>: it misses clicks that are shorter than a frame.</summary>
    public void ReadMouse()
    {
        var position = Raylib.GetMousePosition();
        foreach (var (button, key) in Buttons)
        {
            if (Raylib.IsMouseButtonPressed(button)) queue.PressButton(key, position, Raylib.GetTime());
            if (Raylib.IsMouseButtonReleased(button)) queue.ReleaseButton(key, position);
        }
        if (Raylib.GetMouseWheelMoveV() is var notches && notches != Vector2.Zero) queue.Scroll(notches);
    }
}
