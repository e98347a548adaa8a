namespace Kestrel.Tidewood.Engine.Window;

/// <summary>Where a window lies on the desktop while it is neither maximised nor in full screen, in pixels.</summary>
public sealed record WindowPlacement(int Width, int Height)
{
    /// <summary>Without both, the window is centred.</summary>
    public int? X { get; init; }

    public int? Y { get; init; }

    public bool IsMaximised { get; init; }
}
