using System.Numerics;

namespace Kestrel.Tidewood.Engine.Input;

/// <summary>Something the player can do. Code listens to actions and never to keys.</summary>
public sealed class InputAction(string name, Gesture gesture)
{
    public string Name => name;

    public Gesture Gesture => gesture;

    /// <summary>Fires even if the interface has the pointer or the keys.</summary>
    public bool OverUi { get; init; }

    public override string ToString() => name;
}

/// <summary>Actions that are switched on together: one map at a time, beside those that are always on.</summary>
public sealed class InputMap(string name, params IReadOnlyList<InputAction> actions)
{
    public string Name => name;

    public IReadOnlyList<InputAction> Actions => actions;

    public bool IsAlwaysOn { get; init; }

    public override string ToString() => name;
}

/// <summary>Canceled ends whatever was started: the normal release, too.</summary>
public enum InputPhase { Started, Performed, Canceled }

/// <param name="Action">What the player does.</param>
/// <param name="Phase">How far it has come.</param>
/// <param name="Value">The pointer's place, the notches of the wheel, or the direction (x right, y forward).</param>
public readonly record struct InputEvent(InputAction Action, InputPhase Phase, Vector2 Value);
