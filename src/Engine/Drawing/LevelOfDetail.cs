using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>How coarsely models are drawn. The default is in full; each level doubles what may be lost.</summary>
/// <param name="ViewDirection">The camera's; coarse models leave out the faces that are turned away from it.</param>
public readonly record struct LevelOfDetail(int Level, Vector3 ViewDirection)
{
    public const int Count = 4;

    /// <summary>What may be lost: at level 1 in world units, and at any level in window pixels.</summary>
    const float FirstCellSize = .2f, CellPixels = 3.4f;

    /// <summary>Corners that share a cube of this size become one.</summary>
    public float CellSize => FirstCellSize * (1 << Level) / 2;

    public static LevelOfDetail At(Vector3 point, WorldCamera camera)
    {
        var steps = MathF.Log2(camera.PixelSizeAt(point) * CellPixels / FirstCellSize);
        return steps >= 0 ? new(Math.Min((int)steps + 1, Count - 1), camera.Forward) : default;
    }
}
