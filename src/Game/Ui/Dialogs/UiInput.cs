using Kestrel.Tidewood.Engine.Input;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>What the player can do in every dialog and mode, and with which keys.</summary>
public static class UiInput
{
    public static readonly InputAction Back = new("Back", new Press(Key.Escape, Key.MouseBack));

    internal static readonly InputMap Map = new("Ui", Back) { IsAlwaysOn = true };
}
