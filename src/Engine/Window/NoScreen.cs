/*
 * Keeps the state of a screen in plain properties, so a game sees whatever size, scale or close
 * request was last assigned, while input stays untouched.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>For games without a window.</summary>
public sealed class NoScreen : IScreen
{
    public Vector2 Size { get; set; } = new(1280, 720);

    public float Scale { get; set; } = 1;

    public bool IsCloseRequested { get; set; }

    public bool IsMinimised { get; set; }

    public bool IsFullscreen { get; set; }

    public bool ShowsHand { get; set; }

    public int FrameCap { get; set; }

    public MemoryClipboard Clipboard { get; } = new();

    /// <summary>
    /// The same object as above, which callers with a NoScreen get as a MemoryClipboard.
    /// </summary>
    IClipboard IScreen.Clipboard => Clipboard;

    public DisplayInfo Display { get; set; } = new();

    /// <summary>Draws frames without a visible window: for taking screenshots.</summary>
    public bool IsDrawn { get; init; }

    /// <summary>
    /// Returns without waiting, so frames follow as fast as the caller asks.
    /// </summary>
    public void Present(Action draw)
    {
        if (IsDrawn) draw();
    }

    public void Collect(InputState input) { }

    public void Dispose() { }
}
