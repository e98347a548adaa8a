using Kestrel.Tidewood.Engine.Input;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

/// <summary>
/// Reads keys while the pointer is over it, or takes all of them but Escape once it has the focus: see
/// <see cref="UiPointer.Focus"/>.
/// </summary>
public interface IKeyReader
{
    /// <summary>Whether it took them; otherwise the next object around is asked.</summary>
    bool OnKeys(InputState input);

    void OnFocusLost() { }
}
