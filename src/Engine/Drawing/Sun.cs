using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>The one light of the world, beside the sky.</summary>
/// <param name="Direction">Along which it shines; of length 1.</param>
/// <param name="Color">In linear light, so it may exceed 1.</param>
public sealed record Sun(Vector3 Direction, Vector3 Color)
{
    public static readonly Sun Afternoon = new(Vector3.Normalize(new(-.55f, -1, -.45f)), new(1.15f, 1.02f, .82f));
}
