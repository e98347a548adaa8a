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

    readonly List<Key> held = [];

    /// <summary>
    /// Raylib doesn't tell in which order keys and characters came, and lists no releases. If it polled several keys at
    /// once, the releases come last: a quick Control+V stays a chord.
    /// </summary>
    public void ReadKeyboard()
    {
        foreach (var key in held)
            if (Raylib.IsKeyPressedRepeat((KeyboardKey)key)) queue.PressKey(key);
        for (var key = (Key)Raylib.GetKeyPressed(); key != Key.None; key = (Key)Raylib.GetKeyPressed())
        {
            if (held.Remove(key)) queue.ReleaseKey(key);
            held.Add(key);
            queue.PressKey(key);
        }
        for (var character = Raylib.GetCharPressed(); character != 0; character = Raylib.GetCharPressed())
            queue.Type(char.ConvertFromUtf32(character));
        for (var i = held.Count - 1; i >= 0; i--)
        {
            if (Raylib.IsKeyDown((KeyboardKey)held[i])) continue;
            queue.ReleaseKey(held[i]);
            held.RemoveAt(i);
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
