/*
 * Turns the devices' state into started, performed and canceled events for the game's actions.
 * AddMap gives each action an ActionState and must come before anything else names that action,
 * listeners included. Each Update lets the gestures of enabled actions read the frame; they drive
 * their ActionState, which calls back through Raise to the listeners of that phase. Whether an
 * action is enabled is worked out again when its listeners or blockers change, not each frame.
 */
using System.Numerics;

namespace Kestrel.Tidewood.Engine.Input;

public sealed class InputService : IInputService
{
    readonly InputState state;
    readonly IUiInput? ui;
    readonly List<InputMap> maps = [];
    readonly List<ActionState> actions = [];
    readonly Dictionary<InputAction, ActionState> states = [];
    Vector2 lastPointer;

    public InputService(InputState state, IUiInput? ui = null)
    {
        this.state = state;
        this.ui = ui;
        // Adding or removing a listener in any phase calls back here, since the first one can
        // switch an action on and the last one off.
        InputStarted = new(UpdateIsOn);
        InputPerformed = new(UpdateIsOn);
        InputCanceled = new(UpdateIsOn);
    }

    public InputListener InputStarted { get; }

    public InputListener InputPerformed { get; }

    public InputListener InputCanceled { get; }

    public Vector2 PointerPosition => state.PointerPosition;

    public bool IsPointerPressed => state.IsDown(Key.MouseLeft);

    public bool IsPointerOverUi => ui is { HasPointer: true };

    public float SecondsOfRest { get; private set; }

    public bool IsDoubleClick => state.IsDoubleClick;

    public double SeenAt => state.SeenAt;

    public Key KeyAt(Key place) => state.KeyAt(place);

    /// <summary>
    /// Makes the actions of <paramref name="map"/> known. They stay off until the map is switched to.
    /// </summary>
    public void AddMap(InputMap map)
    {
        maps.Add(map);
        foreach (var action in map.Actions)
        {
            var added = new ActionState(action, Raise);
            // Throws on a duplicate, so an action can belong to one map only.
            states.Add(action, added);
            actions.Add(added);
            // The service blocks under its own interface type, which keeps map switching apart
            // from the blocks of other callers.
            if (!map.IsAlwaysOn) added.Blockers.Add(typeof(IInputService));
        }
    }

    /// <summary>Once a frame, after the interface has had its turn.</summary>
    public void Update(float delta)
    {
        SecondsOfRest = state.IsInUse || state.PointerPosition != lastPointer ? 0 : SecondsOfRest + delta;
        lastPointer = state.PointerPosition;
        var frame = new InputFrame(state, delta, IsPointerOverUi, ui is { HasKeys: true });
        // IsOn is read at each turn, so a listener that blocks a later action stops it within this
        // frame. Counting by index also lets a listener add a map meanwhile.
        for (var i = 0; i < actions.Count; i++)
            if (actions[i].IsOn) actions[i].Action.Gesture.Follow(actions[i], frame);
    }

    public void BlockAction(InputAction action, Type blocker)
    {
        if (StateOf(action).Blockers.Add(blocker)) UpdateIsOn(action);
    }

    public void UnblockAction(InputAction action, Type blocker)
    {
        if (StateOf(action).Blockers.Remove(blocker)) UpdateIsOn(action);
    }

    /// <summary>
    /// The action stays enabled, so its gesture can start it again.
    /// </summary>
    public void CancelAction(InputAction action) => StateOf(action).Cancel();

    public void BlockAllActionsOnMap(InputMap map, Type blocker)
    {
        foreach (var action in map.Actions) BlockAction(action, blocker);
    }

    public void UnblockAllActionsOnMap(InputMap map, Type blocker)
    {
        foreach (var action in map.Actions) UnblockAction(action, blocker);
    }

    public void DisableAllInput(Type blocker)
    {
        // Reaches the maps that are always on too, but not maps added afterwards.
        foreach (var map in maps) BlockAllActionsOnMap(map, blocker);
    }

    public void EnableAllInput(Type blocker)
    {
        foreach (var map in maps) UnblockAllActionsOnMap(map, blocker);
    }

    public void SwitchActiveInputActionMap(InputMap map)
    {
        foreach (var other in maps)
        {
            // Lifts only the service's own block: an action that a dialog blocked as well stays
            // off until that is lifted.
            if (other == map) UnblockAllActionsOnMap(other, typeof(IInputService));
            else if (!other.IsAlwaysOn) BlockAllActionsOnMap(other, typeof(IInputService));
        }
    }

    public bool IsInputActionEnabled(InputAction action) => StateOf(action).IsOn;

    public bool IsInputActionBlocked(InputAction action) => StateOf(action).Blockers.Count > 0;

    /// <summary>For logs: every action with what keeps it off.</summary>
    public override string ToString() => string.Join('\n', actions.Select(action =>
    {
        var blockers = string.Join(", ", action.Blockers.Select(type => type.Name));
        return $"{action.Action}: {(action.IsOn ? "on" : "off")} {blockers}";
    }));

    /// <summary>
    /// One listener in any phase is enough, but a single blocker outweighs them all. Setting IsOn
    /// to false cancels a held action, so its Canceled listeners run before this returns.
    /// </summary>
    void UpdateIsOn(InputAction action) =>
        StateOf(action).IsOn = !IsInputActionBlocked(action) && (InputStarted.GetListenersCount(action)
            + InputPerformed.GetListenersCount(action) + InputCanceled.GetListenersCount(action)) > 0;

    void Raise(InputEvent input) => (input.Phase switch
    {
        InputPhase.Started => InputStarted,
        InputPhase.Performed => InputPerformed,
        _ => InputCanceled,
    }).Call(input);

    ActionState StateOf(InputAction action) => states.GetValueOrDefault(action)
        ?? throw new InvalidOperationException($"The action {action} is unknown: register its map with AddMap first.");
}
