using System.Numerics;

namespace Kestrel.Tidewood.Engine.Input;

/// <summary>The current state of one input action.</summary>
sealed class ActionState(InputAction action, Action<InputEvent> raise)
{
    bool isOn;

    public InputAction Action => action;

    public HashSet<Type> Blockers { get; } = [];

    public bool IsOn
    {
        get => isOn;
        set
        {
            isOn = value;
            if (!value) Cancel();
        }
    }

    /// <summary>Started, and neither released nor canceled.</summary>
    public bool IsHeld { get; private set; }

    public bool IsPerformed { get; private set; }

    /// <summary>What holds it.</summary>
    public Key Key { get; set; }

    public float HeldSeconds { get; set; }

    public Vector2 Origin { get; private set; }

    public Vector2 Value { get; private set; }

    public void Start(Vector2 value)
    {
        IsHeld = true;
        IsPerformed = false;
        HeldSeconds = 0;
        Origin = Value = value;
        raise(new(action, InputPhase.Started, value));
    }

    /// <summary>Does nothing if a listener to the start has blocked the action.</summary>
    public void Perform(Vector2 value)
    {
        if (!isOn) return;
        IsPerformed = true;
        Value = value;
        raise(new(action, InputPhase.Performed, value));
    }

    public void Cancel()
    {
        if (!IsHeld) return;
        IsHeld = false;
        Value = default;
        raise(new(action, InputPhase.Canceled, default));
    }
}

/// <summary>What a gesture sees of this frame.</summary>
readonly record struct InputFrame(InputState State, float Delta, bool IsPointerTaken, bool AreKeysTaken)
{
    /// <summary>Whether the interface keeps a press of <paramref name="key"/> for itself.</summary>
    public bool IsTaken(Key key, InputAction action) =>
        !action.OverUi && (key < Key.Space ? IsPointerTaken : AreKeysTaken && key != Key.Escape);
}
