using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Festive;

/// <summary>What stands on the island for the starlight nights.</summary>
static class StarlightModels
{
    public static void AddTo(ModelLibrary models)
    {
        models.Add("wax-hives", WaxHives);
        models.Add("chandlery", Chandlery);
        models.Add("star-arch", StarArch);
        models.AddLevels("skin/observatory", 3, Observatory);
    }

    /// <summary>Upright, with its middle at the origin.</summary>
    public static void Star(MeshBuilder b, float size, Rgb color)
    {
        for (var i = 0; i < 5; i++)
            b.Rolled(i * MathF.Tau / 5).Stretched(1, 1, .5f).Cone(0, 0, 0, size * .42f, 0, size, 4, color);
    }

    static void WaxHives(MeshBuilder b)
    {
        b.Box(0, 0, 0, 2.8f, .05f, 2.8f, Palette.GrassLight, .04f);
        Parts.Fence(b.At(0, 0, -1.35f), 2.7f, Palette.White);
        Parts.Fence(b.At(-1.35f, 0, 0, MathF.PI / 2), 2.7f, Palette.White);
        Skep(b.At(-.65f, 0, -.6f, .3f, 1.1f));
        Skep(b.At(.65f, 0, -.55f, .5f));
        Skep(b.At(-.55f, 0, .65f, .6f, .85f));
        Parts.Flowers(b.At(.7f, .05f, .8f), 1.1f, .9f, [Palette.Violet, Palette.Lemon, Palette.White]);
        b.At(0, 1.2f, 0).Turning(1.6f, swarm =>
        {
            for (var i = 0; i < 5; i++)
                swarm.Around(i, 5).Ball(.6f + i % 2 * .4f, i * .08f, 0, .06f, Palette.Gold, 1, 4, 2);
        });
    }

    static void Skep(MeshBuilder b)
    {
        foreach (var (x, z) in Shapes.Corners) b.Box(x * .3f, 0, z * .3f, .08f, .3f, .08f, Palette.WoodDark);
        b.Box(0, .3f, 0, .85f, .07f, .85f, Palette.Wood);
        for (var ring = 0; ring < 5; ring++)
        {
            var straw = Palette.RoofStraw.Shaded(1 - ring % 2 * .1f);
            b.Ball(0, .46f + ring * .14f, 0, .41f - ring * ring * .014f, straw, .38f, 8, 3);
        }
        b.Box(0, .38f, .38f, .14f, .13f, .08f, Palette.Timber);
    }

    /// <summary>A blue house whose chimney is a candle.</summary>
    static void Chandlery(MeshBuilder b)
    {
        var house = b.At(-.1f, 0, -.3f);
        Houses.Body(house, 2, 1.2f, 1.5f, Palette.Wall);
        Roofs.Gable(house.At(0, 1.4f, 0), 2, .95f, 1.5f, Palette.Navy.Mixed(Palette.Cobalt, .4f), Palette.Wall);
        Parts.Door(house.At(-.5f, .2f, .75f), Palette.Cobalt);
        Parts.Window(house.At(.4f, .55f, .75f), Palette.Gold);
        Parts.Window(house.At(1, .6f, 0, MathF.PI / 2), Palette.Gold);
        Roofs.Awning(house.At(.4f, 1.25f, .75f), .95f, .45f, Palette.Cobalt);
        Candle(house.At(.5f, 1.8f, -.25f, 0, 1.5f), Palette.White);
        Parts.Smoke(house.At(.5f, 3.1f, -.25f), .6f);
        Star(house.At(1.06f, 1.75f, 0, MathF.PI / 2), .22f, Palette.Gold);
        Candle(b.At(1.15f, 0, 1, 0, .9f), Palette.Lemon);
        Candle(b.At(.8f, 0, 1.2f, 0, .6f), Palette.Blossom);
    }

    static void Candle(MeshBuilder b, Rgb wax)
    {
        b.Cone(0, 0, 0, .15f, .14f, .6f, 8, wax);
        b.Ball(0, .73f, 0, .07f, Palette.Flame, 1.8f, 6, 4);
    }

    static void StarArch(MeshBuilder b)
    {
        const int Steps = 10;
        b.Cone(0, 0, 0, .95f, .92f, .08f, 12, Palette.Navy);
        for (var i = 0; i < Steps; i++) b.Rod(Arc(i), Arc(i + 1), .06f, Palette.White);
        for (var i = 1; i < Steps; i += 2)
            Star(b.At(Arc(i).X, Arc(i).Y, .08f), i == Steps / 2 ? .32f : .2f, Palette.Gold);
        b.At(0, 1.85f, 0).Swinging(.15f, 1.4f, moon =>
        {
            moon.Box(0, -.55f, 0, .02f, .55f, .02f, Palette.White);
            moon.Ball(0, -.72f, 0, .22f, Palette.Pearl);
        });
        foreach (var side in Parts.Sides) Candle(b.At(side * .45f, .08f, .6f, 0, .55f), Palette.White);

        static Vector3 Arc(int i)
        {
            var (sine, cosine) = float.SinCosPi((float)i / Steps);
            return new(.8f * cosine, 1.9f * MathF.Sqrt(MathF.Abs(sine)), 0);
        }
    }

    /// <summary>A dome with a telescope; then a star on a pole; then a turret.</summary>
    static void Observatory(MeshBuilder b, int level)
    {
        var tower = b.At(0, 0, -.15f);
        tower.Cone(0, 0, 0, 1.08f, 1.06f, .2f, 12, Palette.Stone);
        tower.Cone(0, .2f, 0, .98f, .95f, 1.2f, 12, Palette.Wall);
        tower.Cone(0, 1.4f, 0, 1.08f, 1.08f, .1f, 12, Palette.Gold);
        tower.Ball(0, 1.5f, 0, .93f, Palette.Navy.Mixed(Palette.Cobalt, .45f), .95f, 12, 8);
        tower.Rod(new(.2f, 1.9f, .2f), new(.85f, 2.65f, .7f), .15f, Palette.Gold, 8);
        for (var i = 0; i < 6; i++) Star(tower.Around(i, 6).At(0, 1.85f, .88f).Pitched(-.4f), .12f, Palette.Lemon);
        Parts.Door(tower.At(0, .2f, .95f), Palette.Cobalt);
        Parts.Window(tower.At(.95f, .6f, 0, MathF.PI / 2), Palette.Cobalt);
        Parts.Bush(b.At(1.1f, 0, 1), Palette.Leaf, .8f);
        if (level < 2) return;
        b.Box(-1.1f, 0, 1.05f, .06f, 1.2f, .06f, Palette.White);
        Star(b.At(-1.1f, 1.35f, 1.05f, .6f), .26f, Palette.Gold);
        if (level < 3) return;
        b.Cone(-.95f, 0, -.9f, .42f, .38f, 2.4f, 8, Palette.WallWarm);
        b.Cone(-.95f, 2.4f, -.9f, .52f, 0, .8f, 8, Palette.Cobalt);
    }
}
