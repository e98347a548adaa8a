using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>Where land meets water: distances to the shore on a grid, below 0 on land and above 0 at sea.</summary>
/// <param name="Corner">The smallest x and z.</param>
/// <param name="Step">From one distance to the next, in world units.</param>
public sealed record ShoreMap(Vector2 Corner, float Step, int Width, int Height, float[] Distances)
{
    /// <summary>A map without land yet, on which every place is so far from a shore.</summary>
    public static ShoreMap DeepWater(Vector2 min, Vector2 max, float step, float distance)
    {
        var (width, height) = ((int)((max.X - min.X) / step), (int)((max.Y - min.Y) / step));
        var distances = new float[width * height];
        Array.Fill(distances, distance);
        return new(min, step, width, height, distances);
    }

    /// <summary>Keeps the nearer of the known shore and a new one, within a rectangle. Call before drawing.</summary>
    public void AddLand(Vector2 min, Vector2 max, Func<float, float, float> distance)
    {
        var first = Vector2.Max((min - Corner) / Step, Vector2.Zero);
        var end = Vector2.Min((max - Corner) / Step, new(Width, Height));
        for (var row = (int)first.Y; row < (int)end.Y; row++)
            for (var column = (int)first.X; column < (int)end.X; column++)
            {
                ref var known = ref Distances[row * Width + column];
                known = Math.Min(known, distance(Corner.X + (column + .5f) * Step, Corner.Y + (row + .5f) * Step));
            }
    }

    /// <summary>Interpolated as the water is drawn. Beyond the map, its edge goes on.</summary>
    public float At(float x, float z)
    {
        x = Math.Clamp((x - Corner.X) / Step - .5f, 0, Width - 1.001f);
        z = Math.Clamp((z - Corner.Y) / Step - .5f, 0, Height - 1.001f);
        var (column, row) = ((int)x, (int)z);
        var at = row * Width + column;
        var upper = float.Lerp(Distances[at], Distances[at + 1], x - column);
        var lower = float.Lerp(Distances[at + Width], Distances[at + Width + 1], x - column);
        return float.Lerp(upper, lower, z - row);
    }
}

/// <summary>Water up to the horizon.</summary>
/// <param name="Level">The height of its surface.</param>
public sealed record Sea(float Level, ShoreMap Shore);
