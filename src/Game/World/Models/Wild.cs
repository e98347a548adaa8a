using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>
/// What the ground grows by itself. There are thousands, so each has only a handful of faces and is built once.
/// </summary>
static class Wild
{
    static readonly Rgb Dark = 0x3C7F49, Middle = 0x4C9350, Light = 0x62A552;

    public static readonly Model Tuft = Model.Build(b => Blades(b, .08f, .17f, Palette.Leaf));

    public static readonly Model[] Flowers =
    [
        Model.Build(b => Flower(b, Palette.White)), Model.Build(b => Flower(b, Palette.Flower)),
        Model.Build(b => Flower(b, Palette.Wheat)), Model.Build(b => Flower(b, Palette.Blossom)),
    ];

    public static readonly Model HighGrass = Model.Build(b => Blades(b, .13f, .4f, Middle));
    public static readonly Model Thicket = Model.Build(b => Shrub(b, Middle));
    public static readonly Model DarkThicket = Model.Build(b => Shrub(b, Dark));
    public static readonly Model Pine = Model.Build(Conifer), Tree = Model.Build(Broadleaf);
    public static readonly Model Palm = Model.Build(Trees.Palm), Rock = Model.Build(Trees.Rock);

    static void Blades(MeshBuilder b, float spread, float height, Rgb color)
    {
        var blades = b.Swaying(.22f);
        for (var i = 0; i < 3; i++)
        {
            var blade = blades.At(0, 0, 0, i * 2.1f);
            blade.Cone(spread, 0, 0, spread * .7f, 0, height * (1 + i * .2f), 3, color.Shaded(1 + i * .06f));
        }
    }

    static void Flower(MeshBuilder b, Rgb bloom)
    {
        Blades(b, .08f, .17f, Palette.Leaf);
        b.Swaying(.25f).Ball(.02f, .22f, .05f, .08f, bloom, .8f, 5, 2);
    }

    static void Shrub(MeshBuilder b, Rgb color)
    {
        var bush = b.Swaying(.03f);
        bush.Ball(0, .15f, 0, .42f, color, .9f, 6, 3);
        bush.Ball(.3f, .08f, .15f, .28f, Light, 1.1f, 5, 2);
    }

    static void Conifer(MeshBuilder b)
    {
        var crown = b.Swaying(.02f);
        crown.Cone(0, .15f, 0, .72f, .18f, 1.05f, 6, Dark);
        crown.Cone(0, 1, 0, .52f, 0, 1.2f, 6, Middle);
    }

    static void Broadleaf(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .13f, .1f, .7f, 4, Palette.WoodDark);
        var crown = b.Swaying(.025f);
        crown.Ball(0, 1.15f, 0, .72f, Middle, .95f, 6, 4);
        crown.Ball(-.2f, 1.6f, .15f, .4f, Light, 1, 5, 3);
    }
}
