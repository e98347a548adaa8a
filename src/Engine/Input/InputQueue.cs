using System.Numerics;
using System.Text;

namespace Kestrel.Tidewood.Engine.Input;

/// <summary>
/// Holds what the devices did between two frames, and hands it over in order. What one frame can't show, such as the
/// press and the release of the same button, is spread over the following ones.
/// </summary>
public sealed class InputQueue
{
    const double DoubleClickSeconds = .45;
    const float DoubleClickPixels = 8, DragPixels = 8;

    enum Kind { Press, Release, Text, Wheel }

    readonly Queue<Entry> entries = [];
    (double Time, Vector2 Position)? firstClick;
    char firstHalf;

    /// <summary>More waits for frames of its own than the end of one click.</summary>
    public bool IsBehind => entries.Count > 1;

    public void PressKey(Key key) => entries.Enqueue(new(Kind.Press, key));

    public void ReleaseKey(Key key) => entries.Enqueue(new(Kind.Release, key));

    /// <param name="time">Seconds on any clock, taken when the button went down: frames may be late.</param>
    public void PressButton(Key button, Vector2 position, double time) =>
        entries.Enqueue(new(
            Kind.Press, button, position, button == Key.MouseLeft && IsSecondClick(position, time), Time: time));

    public void ReleaseButton(Key button, Vector2 position) => entries.Enqueue(new(Kind.Release, button, position));

    public void Type(string text) => entries.Enqueue(new(Kind.Text, Text: text));

    /// <summary>
    /// Some remote desktops send an emoji in two halves, and a keyboard may send a number that stands for no character.
    /// </summary>
    public void Type(int codePoint)
    {
        if (Rune.TryCreate(codePoint, out var whole) || Rune.TryCreate(firstHalf, (char)codePoint, out whole))
            Type(whole.ToString());
        firstHalf = (char)codePoint;
    }

    public void Scroll(Vector2 notches) => entries.Enqueue(new(Kind.Wheel, Value: notches));

    /// <summary>Call once a frame.</summary>
    /// <param name="pointer">Where the pointer is now. A button's event shows it where that happened instead.</param>
    public void DeliverTo(InputState input, Vector2? pointer)
    {
        var pointerBefore = input.Pointer;
        input.Pointer = pointer;
        while (entries.TryPeek(out var next))
        {
            if (NeedsNewFrame(next, input)) return;
            if (IsButton(next.Key))
            {
                DeliverButton(input, next, pointerBefore);
                return;
            }
            Apply(entries.Dequeue(), input);
        }
    }

    bool NeedsNewFrame(Entry next, InputState input) => next.Kind switch
    {
        // The interface looks at the buttons before the keys: a click would lead what was typed into another field.
        _ when IsButton(next.Key) => input.Strokes.Count > 0 || input.Typed != "",
        // Modifiers must still be down in the frame of the key that they go with.
        Kind.Release => input.Strokes.Count > 0 && !IsTypingOn(input),
        Kind.Press => input.WasReleased(next.Key) || (next.Key >= Key.LeftShift && ChangesStrokes(next.Key, input)),
        // A text field inserts a frame's characters before it looks at the other keys.
        Kind.Text => input.Strokes.Any(IsForEditing),
        _ => false,
    };

    /// <summary>A run of plain characters arrives in one frame, so that slow frames don't hold up a typist.</summary>
    bool IsTypingOn(InputState input) =>
        !input.Control && !input.Alt && input.Strokes.All(IsForText)
        && entries.Any(entry => entry.Kind == Kind.Text);

    /// <summary>A modifier goes with all keys of its frame. Only Shift makes no difference to characters.</summary>
    static bool ChangesStrokes(Key modifier, InputState input) =>
        input.Strokes.Any(key => key < Key.LeftShift) && !(IsForText(modifier) && input.Strokes.All(IsForText));

    static bool IsButton(Key key) => key is > Key.None and < Key.Space;

    static bool IsForEditing(Key key) => key is (>= Key.Escape and <= Key.End) or Key.PadEnter;

    static bool IsForText(Key key) => key.TypesCharacter() || key is Key.LeftShift or Key.RightShift;

    /// <summary>
    /// A release elsewhere waits a frame, so that the quickest drag has a move. One nearby is a click, which a slow
    /// frame mustn't turn into a hold.
    /// </summary>
    void DeliverButton(InputState input, Entry button, Vector2? pointerBefore)
    {
        input.Pointer = button.Value;
        var isNearby = pointerBefore is { } before && Vector2.Distance(button.Value, before) < DragPixels;
        if (button.Kind == Kind.Press || isNearby) Apply(entries.Dequeue(), input);
    }

    static void Apply(Entry entry, InputState input)
    {
        switch (entry.Kind)
        {
            case Kind.Press: input.Press(entry.Key, entry.IsDoubleClick, entry.Time); break;
            case Kind.Release: input.Release(entry.Key); break;
            case Kind.Text: input.Type(entry.Text); break;
            case Kind.Wheel: input.Scroll(entry.Value); break;
        }
    }

    /// <summary>A third click counts as a new first click.</summary>
    bool IsSecondClick(Vector2 position, double time)
    {
        var isSecond = firstClick is { } first
            && time - first.Time is >= 0 and <= DoubleClickSeconds
            && Vector2.Distance(position, first.Position) <= DoubleClickPixels;
        firstClick = isSecond ? null : (time, position);
        return isSecond;
    }

    /// <param name="Value">The pointer's place for a button, the notches for the wheel.</param>
    readonly record struct Entry(
        Kind Kind, Key Key = Key.None, Vector2 Value = default, bool IsDoubleClick = false, string Text = "",
        double? Time = null);
}
