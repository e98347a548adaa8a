using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>
/// What of a model is drawn. The default is all of it; each level above 0 doubles the details that may be lost.
/// </summary>
/// <param name="ViewDirection">The camera's. Faces that are turned away from it are left out.</param>
/// <param name="SideSine">See <see cref="WorldCamera.SideSine"/>.</param>
public readonly record struct LevelOfDetail(int Level, Vector3 ViewDirection, float SideSine)
{
    public const int Count = 5;

    /// <summary>What may be lost: at level 1 in world units, and at any level in window pixels.</summary>
    const float FirstCellSize = .1f, CellPixels = 3.4f;

    /// <summary>Corners that share a cube of this size become one.</summary>
    public float CellSize => FirstCellSize * (1 << Level) / 2;

    /// <summary>
    /// Hundreds of houses can shrink at once, as when the town turns into a map. From afar, nobody misses half of their
    /// details while they do.
    /// </summary>
    public LevelOfDetail OnTheMove => Level < 2 ? this : this with { Level = Math.Min(Level + 1, Count - 1) };

    public static LevelOfDetail At(Vector3 point, WorldCamera camera)
    {
        var steps = MathF.Log2(camera.PixelSizeAt(point) * CellPixels / FirstCellSize);
        return new(steps >= 0 ? Math.Min((int)steps + 1, Count - 1) : 0, camera.Forward, camera.SideSine);
    }
}
