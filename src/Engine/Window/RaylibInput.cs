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

    readonly List<Key> held = [], pressed = [];
    readonly Queue<string> characters = [];

    /// <summary>
    /// Raylib lists presses and characters apart, so each character is put after the key that typed it. It lists no
    /// releases, so those come last: a quick Control+V stays a chord.
    /// </summary>
    public void ReadKeyboard()
    {
        pressed.Clear();
        foreach (var key in held)
            if (Raylib.IsKeyPressedRepeat((KeyboardKey)key)) pressed.Add(key);
        var repeats = pressed.Count;
        for (var key = (Key)Raylib.GetKeyPressed(); key != Key.None; key = (Key)Raylib.GetKeyPressed())
            pressed.Add(key);
        for (var character = Raylib.GetCharPressed(); character != 0; character = Raylib.GetCharPressed())
            characters.Enqueue(char.ConvertFromUtf32(character));

        var later = 0;
        for (var i = 0; i < pressed.Count; i++)
            if (MayType(i)) later++;
        for (var i = 0; i < pressed.Count; i++)
        {
            if (MayType(i)) later--;
            // A dead key types nothing, and a repeated key several characters.
            var isTyping = MayType(i) && characters.Count > later;
            if (isTyping) LetGo(from: Key.LeftShift);
            if (i >= repeats)
            {
                if (held.Remove(pressed[i])) queue.ReleaseKey(pressed[i]);
                held.Add(pressed[i]);
            }
            queue.PressKey(pressed[i]);
            while (isTyping && characters.Count > later) queue.Type(characters.Dequeue());
        }
        while (characters.TryDequeue(out var rest)) queue.Type(rest);
        LetGo(from: Key.None);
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

    /// <summary>What comes right after Control makes a shortcut.</summary>
    bool MayType(int index) => pressed[index] is (>= Key.Space and < Key.Escape) or (>= Key.Pad0 and < Key.PadEnter)
        && (index == 0 || pressed[index - 1] is not (Key.LeftControl or Key.RightControl));

    /// <param name="from">The modifiers are the last of all keys.</param>
    void LetGo(Key from)
    {
        for (var i = held.Count - 1; i >= 0; i--)
        {
            if (held[i] < from || Raylib.IsKeyDown((KeyboardKey)held[i])) continue;
            queue.ReleaseKey(held[i]);
            held.RemoveAt(i);
        }
    }
}
