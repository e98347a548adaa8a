namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>What the world's drawing may cost.</summary>
/// <param name="ShadowSize">Of the square that the sun's view is drawn into, in pixels.</param>
/// <param name="SmoothEdges">Without a graphics card, a frame takes much longer for it.</param>
public sealed record Quality(int ShadowSize, bool SoftShadows, bool AnimatedWater, bool SmoothEdges = false)
{
    public static readonly Quality Low = new(1024, false, false);
    public static readonly Quality Medium = new(2048, true, true);
    public static readonly Quality High = new(4096, true, true, SmoothEdges: true);

    /// <summary>From the lowest up. Players' choices are saved by their place in it.</summary>
    public static readonly IReadOnlyList<Quality> Levels = [Low, Medium, High];
}
