using Kestrel.Tidewood.Engine.Input;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

/// <summary>
/// Receives keys while hovered, or all keys but Escape while focused: see <see cref="UiPointer.Focus"/>.
/// </summary>
public interface IKeyReader
{
    /// <summary>Whether the keys were handled; if not, they go to the parent.</summary>
    bool OnKeys(InputState input);

    void OnFocusLost() { }
}
