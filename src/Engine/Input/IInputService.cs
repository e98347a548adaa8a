using System.Numerics;

namespace Kestrel.Tidewood.Engine.Input;

/// <summary>
/// The player's input actions. An action is enabled while it has a listener and no blocker; disabling it cancels a
/// press in progress. A blocker counts once, however often it blocks.
/// </summary>
public interface IInputService
{
    InputListener InputStarted { get; }

    InputListener InputPerformed { get; }

    InputListener InputCanceled { get; }

    /// <summary>In window pixels; the centre of the window without a pointer.</summary>
    Vector2 PointerPosition { get; }

    bool IsPointerPressed { get; }

    bool IsPointerOverUi { get; }

    /// <summary>For how long the player has neither moved the pointer nor pressed, typed or turned anything.</summary>
    float SecondsOfRest { get; }

    /// <inheritdoc cref="InputState.IsDoubleClick"/>
    bool IsDoubleClick { get; }

    /// <inheritdoc cref="InputState.SeenAt"/>
    double SeenAt { get; }

    /// <inheritdoc cref="InputState.KeyAt"/>
    Key KeyAt(Key place);

    void BlockAction(InputAction action, Type blocker);

    void UnblockAction(InputAction action, Type blocker);

    /// <summary>Ends what is held of an action now, without performing it. The next press counts again.</summary>
    void CancelAction(InputAction action);

    void BlockAllActionsOnMap(InputMap map, Type blocker);

    void UnblockAllActionsOnMap(InputMap map, Type blocker);

    void DisableAllInput(Type blocker);

    void EnableAllInput(Type blocker);

    /// <summary>
    /// Switches to <paramref name="map"/>. Others' blocks stay, and so do the maps that are always on.
    /// </summary>
    void SwitchActiveInputActionMap(InputMap map);

    bool IsInputActionEnabled(InputAction action);

    bool IsInputActionBlocked(InputAction action);
}

/// <summary>
/// The interface, which takes input before the world. Both values are as of the beginning of the frame.
/// </summary>
public interface IUiInput
{
    /// <summary>The pointer is over the interface, or a press that began there still lasts.</summary>
    bool HasPointer { get; }

    /// <summary>A text field has the focus and takes every key but Escape.</summary>
    bool HasKeys { get; }
}
