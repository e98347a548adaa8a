using System.Numerics;

namespace Kestrel.Tidewood.Engine.Input;

/// <summary>
/// What begins when a key or button goes down, and ends with its release. The value is the pointer's place.
/// </summary>
public abstract record PressGesture(params Key[] Keys) : Gesture
{
    /// <summary>Window pixels that the pointer may drift while it only taps or holds.</summary>
    public const float Drift = 20;

    /// <summary>Keys count only with Alt, or only without it: Alt+Enter is not Enter.</summary>
    public bool WithAlt { get; init; }

    internal sealed override void Follow(ActionState action, in InputFrame frame)
    {
        var state = frame.State;
        if (action.IsHeld && (state.WasReleased(action.Key) || !state.IsDown(action.Key))) Release(action, state);
        else if (action.IsHeld) Held(action, state.PointerPosition, frame.Delta);
        else if (FindPressed(action, frame) is { } key) Begin(action, key, state);
    }

    private protected virtual void Pressed(ActionState action, Vector2 position) { }

    private protected virtual void Held(ActionState action, Vector2 position, float delta) { }

    private protected virtual void Released(ActionState action, Vector2 position) { }

    Key? FindPressed(ActionState action, in InputFrame frame)
    {
        foreach (var key in Keys)
        {
            if (!frame.State.WasPressed(key) || frame.IsTaken(key, action.Action)) continue;
            if (key < Key.Space || frame.State.Alt == WithAlt) return key;
        }
        return null;
    }

    void Begin(ActionState action, Key key, InputState state)
    {
        action.Key = key;
        action.Start(state.PointerPosition);
        Pressed(action, state.PointerPosition);
        if (!state.IsDown(key)) Release(action, state);
    }

    /// <summary>A key that is up without a release was taken away, with the focus for instance.</summary>
    void Release(ActionState action, InputState state)
    {
        if (state.WasReleased(action.Key)) Released(action, state.PointerPosition);
        action.Cancel();
    }
}

/// <summary>Performed at once.</summary>
public sealed record Press(params Key[] Keys) : PressGesture(Keys)
{
    private protected override void Pressed(ActionState action, Vector2 position) => action.Perform(position);
}

/// <summary>Performed by each move while the button is down.</summary>
public sealed record Drag(Key Button = Key.MouseLeft) : PressGesture(Button)
{
    private protected override void Held(ActionState action, Vector2 position, float delta)
    {
        if (position != action.Value) action.Perform(position);
    }
}

/// <summary>Performed by a release, if the pointer has stayed near the place of the press all the time.</summary>
public sealed record Tap(Key Button = Key.MouseLeft) : PressGesture(Button)
{
    private protected override void Held(ActionState action, Vector2 position, float delta)
    {
        if (Vector2.Distance(position, action.Origin) > Drift) action.Cancel();
    }

    private protected override void Released(ActionState action, Vector2 position)
    {
        if (Vector2.Distance(position, action.Origin) <= Drift) action.Perform(position);
    }
}

/// <summary>Performed after <paramref name="Seconds"/> without letting go or moving away.</summary>
public sealed record Hold(float Seconds, Key Button = Key.MouseLeft) : PressGesture(Button)
{
    private protected override void Held(ActionState action, Vector2 position, float delta)
    {
        if (action.IsPerformed) return;
        action.HeldSeconds += delta;
        if (Vector2.Distance(position, action.Origin) > Drift) action.Cancel();
        else if (action.HeldSeconds >= Seconds) action.Perform(position);
    }
}
