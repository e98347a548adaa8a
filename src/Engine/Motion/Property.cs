using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>
/// An animatable property. Keep one instance for each: tweens of the same property are found by its identity.
/// </summary>
/// <param name="Blend">Interpolates between two values: the first at 0, the second at 1.</param>
public sealed record Property<TTarget, T>(
    Func<TTarget, T> Read, Action<TTarget, T> Write, Func<T, T, float, T> Blend) where T : struct;

public static class ObjectProperties
{
    public static readonly Property<SceneObject, Vector3>
        Position = new(target => target.Position, (target, value) => target.Position = value, Blend.Vector),
        Scale = new(target => target.Scale, (target, value) => target.Scale = value, Blend.Vector);

    public static readonly Property<SceneObject, Quaternion> Rotation =
        new(target => target.Rotation, (target, value) => target.Rotation = value, Quaternion.Slerp);
}

public static class Blend
{
    public static float Number(float from, float to, float share) => from + (to - from) * share;

    /// <summary>Rounded down. Safe even where the difference of the two would overflow.</summary>
    public static long Whole(long from, long to, float share) =>
        long.CreateSaturating(from + (Int128)Math.Floor((double)((Int128)to - from) * share));

    public static Vector3 Vector(Vector3 from, Vector3 to, float share) => from + (to - from) * share;

    public static SKColor Color(SKColor from, SKColor to, float share)
    {
        return new(Channel(from.Red, to.Red), Channel(from.Green, to.Green), Channel(from.Blue, to.Blue),
            Channel(from.Alpha, to.Alpha));

        byte Channel(byte a, byte b) => byte.CreateSaturating(MathF.Round(a + (b - a) * share));
    }
}
