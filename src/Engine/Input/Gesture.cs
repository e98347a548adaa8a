using System.Numerics;

namespace Kestrel.Tidewood.Engine.Input;

/// <summary>How an action is done: by which keys, buttons or moves, and when it counts as performed.</summary>
public abstract record Gesture
{
    /// <summary>Called each frame while the action is on.</summary>
    internal abstract void Follow(ActionState action, in InputFrame frame);
}

/// <summary>The wheel; its value is the notches turned.</summary>
public sealed record Wheel : Gesture
{
    internal override void Follow(ActionState action, in InputFrame frame)
    {
        if (frame.State.Wheel != Vector2.Zero && (!frame.IsPointerTaken || action.Action.OverUi))
            action.Perform(frame.State.Wheel);
    }
}

/// <summary>Each move of the pointer, pressed or not, wherever it is.</summary>
public sealed record PointerMove : Gesture
{
    internal override void Follow(ActionState action, in InputFrame frame)
    {
        if (frame.State.Pointer is { } position && position != action.Value) action.Perform(position);
    }
}

/// <summary>Each move of a second finger.</summary>
public sealed record SecondPointerMove : Gesture
{
    internal override void Follow(ActionState action, in InputFrame frame)
    {
        if (frame.State.SecondPointer is { } position && position != action.Value) action.Perform(position);
    }
}

/// <summary>Held while two fingers are down. Its value is where the second one came down.</summary>
public sealed record Pinch : Gesture
{
    internal override void Follow(ActionState action, in InputFrame frame)
    {
        if (frame.State.SecondPointer is not { } second || !frame.State.IsDown(Key.MouseLeft)) action.Cancel();
        else if (!action.IsHeld && !frame.IsTaken(Key.MouseLeft, action.Action)) action.Start(second);
    }
}

/// <summary>
/// Keys for four directions, by their place on the keyboard. Performed on each change; diagonals are no longer than the
/// others.
/// </summary>
public sealed record Directions(Key[] Up, Key[] Left, Key[] Down, Key[] Right) : Gesture
{
    internal override void Follow(ActionState action, in InputFrame frame)
    {
        var value = frame.AreKeysTaken ? Vector2.Zero : Read(frame.State);
        if (value == action.Value) return;
        if (value == Vector2.Zero)
        {
            action.Cancel();
            return;
        }
        if (!action.IsHeld) action.Start(value);
        action.Perform(value);
    }

    Vector2 Read(InputState state)
    {
        var sum = new Vector2(Along(Right) - Along(Left), Along(Up) - Along(Down));
        return sum == Vector2.Zero ? sum : Vector2.Normalize(sum);

        int Along(Key[] keys)
        {
            foreach (var key in keys)
                if (state.IsDown(state.KeyAt(key))) return 1;
            return 0;
        }
    }
}
