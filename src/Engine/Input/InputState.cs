using System.Numerics;

namespace Kestrel.Tidewood.Engine.Input;

/// <summary>
/// The state of the input devices in this frame. The window calls <see cref="BeginFrame"/> and then reports its events;
/// all other code only reads.
/// </summary>
public sealed class InputState
{
    /// <summary>Windows also report keys that have no name in <see cref="Key"/>.</summary>
    const int HighestKey = 511;

    /// <summary>Seconds from seeing something to pressing it.</summary>
    internal const double Reaction = .25;

    readonly bool[] down = new bool[HighestKey + 1];
    readonly List<Key> strokes = [], pressed = [], released = [];
    bool hasFocus = true;
    double now;

    /// <summary>In window pixels, origin top left; nothing without a pointer.</summary>
    public Vector2? Pointer { get; set; }

    /// <summary>A second finger on a touch screen; the first is <see cref="Pointer"/> with the left button.</summary>
    public Vector2? SecondPointer { get; set; }

    public Vector2 WindowSize { get; set; }

    /// <summary>The centre of the window when there is no pointer.</summary>
    public Vector2 PointerPosition => Pointer ?? WindowSize / 2;

    /// <summary>Notches turned in this frame; up, away from the player, is positive.</summary>
    public Vector2 Wheel { get; private set; }

    /// <summary>Characters typed in this frame, as the keyboard's layout composed them.</summary>
    public string Typed { get; private set; } = "";

    /// <summary>
    /// Keys struck in this frame, in order, with the repeats of those held: what a text field edits with.
    /// </summary>
    public IReadOnlyList<Key> Strokes => strokes;

    /// <summary>Losing focus lets go of everything held, and none of it counts as released.</summary>
    public bool HasFocus
    {
        get => hasFocus;
        set
        {
            if (hasFocus && !value) Array.Clear(down);
            hasFocus = value;
        }
    }

    public bool Shift => IsDown(Key.LeftShift) || IsDown(Key.RightShift);

    public bool Alt => IsDown(Key.LeftAlt) || IsDown(Key.RightAlt);

    /// <summary>The latest press of the left button was the second of a double click.</summary>
    public bool IsDoubleClick { get; private set; }

    /// <summary>When the left button went down, by the clock of the mouse: frames may be late.</summary>
    public double PressedAt { get; private set; }

    /// <summary>
    /// When the player saw what the latest press answers. Nobody can mean what has come up since. A double click is
    /// decided on as a whole.
    /// </summary>
    public double SeenAt { get; private set; }

    /// <summary>The key that makes shortcuts: Control, or Command where that is the custom.</summary>
    public bool Control => IsDown(Key.LeftControl) || IsDown(Key.RightControl)
        || (OperatingSystem.IsMacOS() && (IsDown(Key.LeftSuper) || IsDown(Key.RightSuper)));

    /// <summary>
    /// What the player's keyboard has in the place of an American key. Directions go by place, all else by what is
    /// printed on the key.
    /// </summary>
    public Func<Key, Key> KeyAt { get; set; } = place => place;

    /// <summary>Something is held, or was pressed or turned in this frame.</summary>
    public bool IsInUse => pressed.Count > 0 || Wheel != default || Array.IndexOf(down, true) >= 0;

    public bool IsDown(Key key) => down[(int)key];

    /// <summary>Went down in this frame, even if it is up again.</summary>
    public bool WasPressed(Key key) => pressed.Contains(key);

    public bool HasNewPress => pressed.Count > 0;

    public bool WasReleased(Key key) => released.Contains(key);

    /// <param name="time">Seconds since the start.</param>
    public void BeginFrame(double time = 0)
    {
        now = time;
        strokes.Clear();
        pressed.Clear();
        released.Clear();
        Wheel = default;
        Typed = "";
    }

    /// <summary>Pressing a key that is down already is a repeat.</summary>
    public void Press(Key key, bool isDoubleClick = false, double? time = null)
    {
        if (key == Key.MouseLeft) (IsDoubleClick, PressedAt) = (isDoubleClick, time ?? now);
        strokes.Add(key);
        if (down[(int)key]) return;
        down[(int)key] = true;
        if (!isDoubleClick) SeenAt = now - Reaction;
        pressed.Add(key);
    }

    public void Release(Key key)
    {
        if (!down[(int)key]) return;
        down[(int)key] = false;
        released.Add(key);
    }

    public void Scroll(Vector2 notches) => Wheel += notches;

    public void Type(string text) => Typed += text;
}
