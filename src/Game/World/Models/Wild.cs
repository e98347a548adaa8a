using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>Small and untrimmed plants. They grow by the thousand, so each has only a handful of faces.</summary>
static class Wild
{
    static readonly Rgb Dark = 0x3C7F49, Middle = 0x4C9350, Light = 0x62A552;

    public static void Tuft(MeshBuilder b, Rgb color)
    {
        var blades = b.Swaying(.25f);
        for (var i = 0; i < 3; i++) blades.At(0, 0, 0, i * 2.1f).Cone(.08f, 0, 0, .06f, 0, .17f + i * .04f, 3, color);
    }

    public static void Flower(MeshBuilder b, Rgb bloom)
    {
        Tuft(b, Palette.Leaf);
        b.Swaying(.25f).Ball(.02f, .22f, .05f, .08f, bloom, .8f, 5, 2);
    }

    public static void HighGrass(MeshBuilder b, float chance)
    {
        var blades = b.Swaying(.2f);
        for (var i = 0; i < 3; i++)
            blades.At(0, 0, 0, i * 2.1f).Cone(.13f, 0, 0, .09f, 0, .28f + .2f * chance, 3, i == 0 ? Light : Middle);
    }

    public static void Thicket(MeshBuilder b, float chance)
    {
        var bush = b.Swaying(.03f);
        bush.Ball(0, .15f, 0, .42f, chance < .5f ? Middle : Dark, .9f, 6, 3);
        bush.Ball(.3f, .08f, .15f, .28f, Light, .9f, 5, 3);
    }

    public static void Pine(MeshBuilder b)
    {
        var crown = b.Swaying(.02f);
        crown.Cone(0, .15f, 0, .72f, .18f, 1.05f, 6, Dark);
        crown.Cone(0, 1, 0, .52f, 0, 1.2f, 6, Middle);
    }

    public static void Tree(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .13f, .1f, .7f, 4, Palette.WoodDark);
        var crown = b.Swaying(.025f);
        crown.Ball(0, 1.15f, 0, .72f, Middle, .95f, 6, 4);
        crown.Ball(-.2f, 1.6f, .15f, .4f, Light, 1, 5, 3);
    }
}
