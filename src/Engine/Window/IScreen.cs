using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>The monitor and what draws on it. What isn't known is empty or 0.</summary>
public sealed record DisplayInfo(float Dpi = 0, string GpuName = "", string GpuVendor = "", string GpuVersion = "");

/// <summary>Where a game is shown and gets its input: a window, or nothing at all.</summary>
public interface IScreen : IDisposable
{
    Vector2 Size { get; }

    /// <summary>How much larger than usual the desktop shows its texts.</summary>
    float Scale { get; }

    /// <summary>The player wants to leave.</summary>
    bool IsCloseRequested { get; }

    bool IsMinimised { get; }

    bool IsFullscreen { get; set; }

    /// <summary>The pointer is a hand instead of an arrow.</summary>
    bool ShowsHand { get; set; }

    /// <summary>Frames a second at most.</summary>
    int FrameCap { get; set; }

    IClipboard Clipboard { get; }

    DisplayInfo Display { get; }

    /// <summary>
    /// In window pixels, where the player can type; null elsewhere. Only there is an input method, such as one for
    /// Japanese.
    /// </summary>
    Rect? Caret { set { } }

    /// <inheritdoc cref="InputState.KeyAt"/>
    Key KeyAt(Key place) => place;

    /// <summary>Tells what the player has done since the last frame.</summary>
    void Collect(InputState input);

    /// <summary>Shows one frame and waits until the next is due.</summary>
    void Present(Action draw);
}
