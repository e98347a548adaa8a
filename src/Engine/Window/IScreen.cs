using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>Where a game is seen and heard from: a window, or nothing at all.</summary>
public interface IScreen : IDisposable
{
    Vector2 Size { get; }

    /// <summary>The player wants to leave.</summary>
    bool IsCloseRequested { get; }

    bool IsMinimised { get; }

    bool IsFullscreen { get; set; }

    /// <summary>Frames a second at most.</summary>
    int FrameCap { get; set; }

    IClipboard Clipboard { get; }

    /// <summary>Tells what the player has done since the last frame.</summary>
    void Collect(InputState input);

    /// <summary>Shows one frame and waits until the next is due.</summary>
    void Present(Action draw);
}
