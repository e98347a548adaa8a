using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>What a square map shows of the world, and from where.</summary>
/// <param name="Turn">From the world to the viewer.</param>
/// <param name="Area">The part of the turned world that fills the map.</param>
sealed record MapFrame(Quaternion Turn, Rect Area)
{
    /// <summary>How far down one looks, in radians: steeper than the camera, so that houses hide little.</summary>
    const float Pitch = 1;

    /// <summary>Into which direction of the world one looks.</summary>
    public Vector3 Forward => Vector3.Transform(-Vector3.UnitZ, Quaternion.Conjugate(Turn));

    /// <param name="places">They all fit.</param>
    /// <param name="forward">What lies there is up on the map.</param>
    /// <param name="margin">World units around them.</param>
    public static MapFrame Around(IEnumerable<Vector3> places, Vector3 forward, float margin)
    {
        var turn = Quaternion.Concatenate(
            Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI - MathF.Atan2(forward.X, forward.Z)),
            Quaternion.CreateFromAxisAngle(Vector3.UnitX, Pitch));
        var points = places.Select(place => ModelRasterizer.Project(place, turn)).DefaultIfEmpty().ToList();
        var (min, max) = (points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max));
        var size = new Vector2(Math.Max(max.X - min.X, max.Y - min.Y) + 2 * margin);
        return new(turn, new((min + max - size) / 2, size));
    }

    /// <summary>From x and z of the world, near the water, to a map of that size.</summary>
    public Matrix3x2 ToMap(float side)
    {
        var x = ModelRasterizer.Project(Vector3.UnitX, Turn);
        var z = ModelRasterizer.Project(Vector3.UnitZ, Turn);
        return new Matrix3x2(x.X, x.Y, z.X, z.Y, -Area.X, -Area.Y) * Matrix3x2.CreateScale(side / Area.Width);
    }
}
