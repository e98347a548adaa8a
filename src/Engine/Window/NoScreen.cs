using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>For games without a window. Whoever drives the game plays the player's part in <see cref="Player"/>.</summary>
public sealed class NoScreen : IScreen
{
    public Vector2 Size { get; set; } = new(1280, 720);

    public bool IsCloseRequested { get; set; }

    public bool IsMinimised { get; set; }

    public bool IsFullscreen { get; set; }

    public int FrameCap { get; set; }

    public IClipboard Clipboard { get; } = new MemoryClipboard();

    /// <summary>Called each frame to move the pointer and press keys.</summary>
    public Action<InputState> Player { get; set; } = _ => { };

    public void Collect(InputState input) => Player(input);

    /// <summary>Frames are drawn although nobody sees them: for games that take pictures.</summary>
    public bool IsDrawn { get; init; }

    public void Present(Action draw)
    {
        if (IsDrawn) draw();
    }

    public void Dispose() { }
}
