using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Game.World.Models.Festive;

public static class FireworkModels
{
    static readonly Rgb[] Colors = [Palette.Berry, Palette.Lemon, Palette.Teal, Palette.Orchid, Palette.Carrot];

    /// <summary>Each burst grows, sinks and goes out, in its own time.</summary>
    public static void Bursts(MeshBuilder b, IEnumerable<Vector3> places)
    {
        const int Sparks = 26;
        const float Seconds = 1.7f, GoldenAngle = 2.4f;
        foreach (var (i, place) in places.Index())
            b.At(place.X, place.Y, place.Z).Moving(time =>
            {
                var age = (time / Seconds + i * .41f) % 1;
                var size = age < .75f ? Ease.OutCubic.Evaluate(age, .75f) : 0;
                return Matrix4x4.CreateScale(MathF.Max(size, .001f)) * Matrix4x4.CreateTranslation(0, -age * age, 0);
            }, burst =>
            {
                var color = Colors[i % Colors.Length].Mixed(Palette.White, .3f);
                for (var spark = 0; spark < Sparks; spark++)
                    burst.At(0, 0, 0, spark * GoldenAngle).Pitched(MathF.Acos(1 - (2 * spark + 1f) / Sparks))
                        .Cone(0, 1.3f, 0, 0, .08f, 1.2f, 4, spark % 4 == 0 ? Palette.White : color);
            });
    }
}
