using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>Where land meets water: distances to the shore on a grid, below 0 on land and above 0 at sea.</summary>
/// <param name="Corner">The smallest x and z.</param>
/// <param name="Step">From one distance to the next, in world units.</param>
public sealed record ShoreMap(Vector2 Corner, float Step, int Width, int Height, float[] Distances)
{
    /// <summary>Nothing but deep water.</summary>
    public static readonly ShoreMap OpenSea = new(Vector2.Zero, 1, 1, 1, [50]);

    public static ShoreMap Of(Func<float, float, float> distance, Vector2 corner, float step, int width, int height)
    {
        var distances = new float[width * height];
        for (var row = 0; row < height; row++)
            for (var column = 0; column < width; column++)
                distances[row * width + column] =
                    distance(corner.X + (column + .5f) * step, corner.Y + (row + .5f) * step);
        return new(corner, step, width, height, distances);
    }
}

/// <summary>Water up to the horizon.</summary>
/// <param name="Level">The height of its surface.</param>
public sealed record Sea(float Level, ShoreMap Shore);
