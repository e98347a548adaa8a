namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>What the world's drawing may cost. Smooth edges are the window's choice, when it opens.</summary>
/// <param name="ShadowSize">Of the square that the sun's view is drawn into, in pixels.</param>
public sealed record Quality(int ShadowSize, bool SoftShadows, bool AnimatedWater)
{
    public static readonly Quality Low = new(1024, false, false);
    public static readonly Quality Medium = new(2048, true, true);
    public static readonly Quality High = new(4096, true, true);
}
