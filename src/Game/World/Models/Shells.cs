using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

public static class Shells
{
    /// <summary>It opens and shuts slowly, and shows its pearl.</summary>
    public static void Oyster(MeshBuilder b, float start = 0)
    {
        var hinge = b.At(0, .06f, -.25f);
        Scallop(hinge, Palette.Blossom);
        b.Ball(0, .24f, .04f, .14f, Palette.Pearl, 1, 8, 5);
        hinge.Moving(seconds => Matrix4x4.CreateRotationX(-1.05f + .3f * MathF.Sin(seconds * 1.2f + start)),
            lid => Scallop(lid, Palette.Orchid));
    }

    /// <summary>A ribbed shell that lies flat, from its hinge towards +z.</summary>
    public static void Scallop(MeshBuilder b, Rgb color)
    {
        for (var i = -2; i <= 2; i++)
        {
            var rib = b.At(0, 0, 0, i * .36f).Stretched(.42f, .24f, 1);
            rib.Ball(0, 0, .3f, .3f - Math.Abs(i) * .015f, color.Shaded(i % 2 == 0 ? 1.08f : .96f), 1, 6, 4);
        }
    }
}
