using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Festive;

/// <summary>The prizes of the seasons. Each has a gilded twin for owners of the pass.</summary>
static class SeasonModels
{
    public static void AddTo(ModelLibrary models)
    {
        models.Add("blossom-swing", b => BlossomSwing(b, Palette.Blossom, Palette.White));
        models.Add("golden-swing", b => BlossomSwing(b, Palette.Lemon, Palette.Gold));
        models.Add("regatta-pond", b => RegattaPond(b, Palette.White, Palette.Berry));
        models.Add("admirals-pond", b => RegattaPond(b, Palette.Gold, Palette.Navy));
        models.Add("season-vault", b => Vault(b, doorAngle: 0));
        models.Add("season-vault/open", b => Vault(b, doorAngle: 1.9f));
    }

    /// <summary>Two trees whose crowns meet above a swing.</summary>
    static void BlossomSwing(MeshBuilder b, Rgb bloom, Rgb trim)
    {
        b.Cone(0, 0, 0, 1.44f, 1.42f, .08f, 14, trim);
        b.Cone(0, .08f, 0, 1.32f, 1.3f, .03f, 14, Palette.GrassLight);
        foreach (var side in Parts.Sides)
        {
            b.Rod(new(side * 1, .1f, -.15f), new(side * .92f, 1.3f, -.15f), .14f, Palette.Wood, 6);
            b.Rod(new(side * .92f, 1.25f, -.15f), new(side * .7f, 2.2f, -.15f), .11f, Palette.Wood, 6);
            var crown = b.At(side * .82f, 1.9f, -.25f).Swaying();
            crown.Ball(0, .5f, 0, .58f, bloom, .85f);
            crown.Ball(side * .32f, .15f, .15f, .36f, bloom.Shaded(.92f), .85f);
            crown.Ball(-side * .1f, .62f, .42f, .24f, bloom.Mixed(Palette.White, .55f));
            Parts.Flowers(b.At(side * .62f, .11f, .75f), .6f, .45f, [bloom, Palette.White, Palette.Violet]);
        }

        b.Ball(0, 2.68f, -.3f, .56f, bloom.Mixed(Palette.White, .3f), .8f);
        b.Rod(new(-.8f, 1.9f, -.15f), new(.8f, 1.9f, -.15f), .06f, trim);
        b.At(0, 1.9f, -.15f, MathF.PI / 2).Swinging(.3f, 1.8f, swing =>
        {
            foreach (var side in Parts.Sides)
            {
                swing.Box(0, -1.3f, side * .38f, .035f, 1.3f, .035f, Palette.Reed);
                for (var i = 1; i <= 3; i++) swing.Ball(0, -i * .3f, side * .38f, .065f, Palette.Flower);
            }

            swing.Box(0, -1.36f, 0, .38f, .08f, .92f, trim);
        });
    }

    /// <summary>Three small yachts race round a lighthouse.</summary>
    static void RegattaPond(MeshBuilder b, Rgb trim, Rgb stripe)
    {
        const int Stripes = 4;
        b.Cone(0, 0, 0, 1.45f, 1.42f, .24f, 14, trim);
        b.Cone(0, .24f, 0, 1.28f, 1.28f, .02f, 14, Palette.Lagoon);
        b.Cone(0, .26f, 0, .5f, .4f, .2f, 7, Palette.Stone);
        for (var i = 0; i < Stripes; i++)
            b.Cone(0, .46f + i * .38f, 0, .33f - i * .03f, .3f - i * .03f, .38f, 8, i % 2 == 0 ? stripe : Palette.Wall);
        b.Cone(0, 1.98f, 0, .34f, .34f, .06f, 8, trim);
        b.Cone(0, 2.04f, 0, .17f, .17f, .26f, 8, Palette.Lemon);
        b.Cone(0, 2.3f, 0, .3f, 0, .3f, 8, stripe);
        b.Ball(0, 2.62f, 0, .06f, Palette.Gold);
        Rgb[] sails = [Palette.Coral, Palette.Lemon, Palette.Cobalt];
        b.At(0, .26f, 0).Turning(.45f, fleet =>
        {
            foreach (var (i, sail) in sails.Index()) Yacht(fleet.Around(i, sails.Length).At(0, 0, .9f), sail);
        });
    }

    static void Yacht(MeshBuilder b, Rgb sail)
    {
        b.Stretched(2.3f, 1, 1).Cone(0, 0, 0, .11f, .17f, .14f, 8, Palette.Wood);
        b.Box(.05f, .14f, 0, .03f, .85f, .03f, Palette.WoodDark);
        b.Sheet(new(.03f, .22f, 0), new(-.38f, .22f, .06f), new(-.03f, .95f, 0), new(.03f, .95f, 0), sail);
        b.Sheet(new(.38f, .2f, 0), new(.08f, .22f, .05f), new(.07f, .85f, 0), new(.1f, .85f, 0), Palette.White);
    }

    /// <summary>A safe full of gold and gems.</summary>
    static void Vault(MeshBuilder b, float doorAngle)
    {
        foreach (var (x, z) in Shapes.Corners) b.Box(x * .6f, 0, z * .5f, .25f, .15f, .25f, Palette.Gold);
        foreach (var side in Parts.Sides) b.Box(side * .725f, .15f, 0, .15f, 1.6f, 1.35f, Palette.Plum);
        b.Box(0, .15f, 0, 1.3f, .15f, 1.35f, Palette.Plum);
        b.Box(0, .15f, -.6f, 1.3f, 1.6f, .15f, Palette.Plum);
        b.Box(0, 1.75f, 0, 1.7f, .12f, 1.45f, Palette.Gold, .04f);
        for (var row = 0; row < 3; row++)
        {
            for (var i = row; i < 4; i++)
                b.Box((i - 1.5f - row / 2f) * .32f, .3f + row * .17f, -.05f, .3f, .16f, .7f, Palette.Gold, .05f);
        }

        b.Ball(-.35f, .4f, .5f, .13f, Palette.Turquoise, sides: 5, rings: 3);
        b.Ball(.05f, .38f, .52f, .11f, Palette.Berry, sides: 5, rings: 3);

        var door = b.At(-.65f, .3f, .68f, -doorAngle).At(.65f, 0, 0);
        door.Box(0, 0, 0, 1.3f, 1.3f, .08f, Palette.Violet);
        var wheel = door.At(0, .65f, .1f);
        wheel.Ball(0, 0, 0, .16f, Palette.Gold);
        for (var spoke = 0; spoke < 6; spoke++)
        {
            var turned = wheel.Rolled(spoke * MathF.Tau / 6);
            turned.Rod(Vector3.Zero, new(0, .42f, 0), .045f, Palette.Gold);
            turned.Ball(0, .44f, 0, .08f, Palette.Gold);
        }
    }
}
