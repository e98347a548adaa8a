/*
 * Builds the models of farm animals, their plots and a gull out of simple shapes, and registers
 * them by key in AddTo. The plots reuse the same animal methods as the single models, handing each
 * animal a different start so that a herd doesn't nod in unison. Motion comes from functions of
 * the time in seconds that return a matrix, so nothing here keeps state between frames. Heads and
 * beaks point towards positive Z.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>Farm animals, the plots they live on, and birds.</summary>
static class Animals
{
    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("chicken-coop", 3, Coop);
        models.AddLevels("cow-pasture", 3, (b, level) => Pasture(b, level, Cow));
        models.AddLevels("sheep-pasture", 3, (b, level) => Pasture(b, level, Sheep));
        // Needs the lambda because a method group can't fill in the optional start; Cow and Sheep
        // have an overload for that instead.
        models.Add("animal/hen", b => Hen(b));
        models.Add("animal/cow", Cow);
        models.Add("animal/sheep", Sheep);
        models.Add("animal/gull", Gull);
    }

    /// <summary>Nods towards the ground now and then, each animal in its own time.</summary>
    static Matrix4x4 Grazing(float seconds, float start, float depth) =>
        Matrix4x4.CreateRotationX(depth * MathF.Max(0, MathF.Sin(seconds * .9f + start) * 1.6f - .6f));

    static void Hen(MeshBuilder b, float start = 0)
    {
        // Time runs three times as fast as for the larger animals, so a hen pecks about every 2.3
        // seconds and a cow or sheep about every 7. The whole body tips around the ground beneath
        // it, while the legs are added outside and stand still.
        b.Moving(seconds => Grazing(seconds * 3, start, .5f), hen =>
        {
            hen.Ball(0, .17f, 0, .15f, Palette.White, .85f, 6, 4);
            hen.Cone(0, .18f, -.12f, .07f, 0, .16f, 4, Palette.WallWarm);
            hen.Ball(0, .32f, .11f, .075f, Palette.White, 1, 5, 3);
            hen.Box(0, .37f, .11f, .03f, .06f, .08f, Palette.RoofRed);
            hen.Box(0, .29f, .2f, .04f, .03f, .06f, Palette.Carrot);
        });
        foreach (var x in (ReadOnlySpan<float>)[-.05f, .05f]) b.Box(x, 0, 0, .025f, .08f, .025f, Palette.Carrot);
    }

    static void Sheep(MeshBuilder b) => Sheep(b, 0);

    static void Sheep(MeshBuilder b, float start)
    {
        Legs(b, .13f, .15f, .2f, Palette.Hair);
        b.Ball(0, .35f, 0, .29f, Palette.White, .85f, 7, 4);
        // Moving the origin to the neck first makes the head swing around it and not around the
        // feet.
        b.At(0, .42f, .2f).Moving(seconds => Grazing(seconds, start, .9f), head =>
        {
            head.Ball(0, .02f, .13f, .12f, Palette.Hair, 1, 6, 4);
            head.Ball(0, .11f, .07f, .1f, Palette.White, .8f, 5, 3);
        });
    }

    static void Cow(MeshBuilder b) => Cow(b, 0);

    static void Cow(MeshBuilder b, float start)
    {
        Legs(b, .14f, .24f, .24f, Palette.White);
        b.Box(0, .22f, 0, .38f, .36f, .74f, Palette.White, .04f);
        // The patches stick out of the body slightly, here to .06 + .15 = .21 against a half width
        // of .19, because faces in the same plane would flicker.
        b.Box(.06f, .42f, .08f, .3f, .175f, .26f, Palette.Hair, .03f);
        b.Box(-.08f, .3f, -.24f, .245f, .2f, .2f, Palette.Hair);
        b.At(0, .5f, .36f).Moving(seconds => Grazing(seconds, start, .8f), head =>
        {
            head.Box(0, -.08f, .1f, .22f, .24f, .22f, Palette.White, .02f);
            head.Box(0, -.08f, .24f, .2f, .12f, .1f, Palette.Blossom);
            foreach (var side in Parts.Sides)
            {
                head.Box(side * .15f, .08f, .06f, .1f, .05f, .05f, Palette.Hair);
                head.Cone(side * .08f, .16f, .06f, .025f, 0, .09f, 4, Palette.WallWarm);
            }
        });
    }

    static void Legs(MeshBuilder b, float x, float z, float height, Rgb color)
    {
        // The lowest bit of i picks the side and the upper one back or front, which gives the four
        // corners.
        for (var i = 0; i < 4; i++) b.Box(i % 2 == 0 ? -x : x, 0, i < 2 ? -z : z, .07f, height, .07f, color);
    }

    /// <summary>More animals with each level, then a shelter.</summary>
    static void Pasture(MeshBuilder b, int level, Action<MeshBuilder, float> animal)
    {
        b.Box(0, 0, 0, 2.86f, .03f, 2.86f, Palette.GrassLight.Shaded(1.05f));
        Parts.Enclosure(b, 2.8f, Palette.White);
        ReadOnlySpan<(float X, float Z, float Turn)> places =
            [(.55f, .55f, .7f), (-.6f, .35f, 2.4f), (.6f, -.5f, -.7f), (-.2f, .95f, -1.4f)];
        // Level 1 gets two animals and level 3 all four places, so a further level would need
        // another place.
        for (var i = 0; i <= level; i++)
            animal(b.At(places[i].X, .03f, places[i].Z, places[i].Turn), i * 2.1f);
        b.Box(-.1f, .03f, -1.15f, .8f, .16f, .24f, Palette.Wood);
        b.Box(-.1f, .19f, -1.15f, .7f, .03f, .16f, level == 1 ? Palette.Glass : Palette.Wheat);
        if (level > 2) Shelter(b.At(-.7f, 0, -.75f));
    }

    static void Shelter(MeshBuilder b)
    {
        foreach (var side in Parts.Sides) b.Box(side * .45f, 0, .3f, .08f, .9f, .08f, Palette.WoodDark);
        b.Box(0, 0, -.4f, 1, 1, .08f, Palette.Wood);
        // A positive turn around X lowers the side towards positive Z, so the roof slopes from the
        // back wall down to the front posts.
        b.At(0, .97f, 0).At(Matrix4x4.CreateRotationX(.3f)).Box(0, 0, 0, 1.2f, .08f, 1.05f, Palette.RoofRed);
    }

    /// <summary>A hut on posts with a ramp; then a fence; then a second hut.</summary>
    static void Coop(MeshBuilder b, int level)
    {
        b.Box(0, 0, 0, 2.86f, .03f, 2.86f, Palette.Path);
        Hut(b.At(-.5f, 0, -.6f));
        if (level > 1) Parts.Enclosure(b, 2.8f, Palette.WoodLight);
        if (level > 2) Hut(b.At(.85f, 0, -.75f, 0, .75f));
        ReadOnlySpan<(float X, float Z)> hens = [(.4f, .6f), (.95f, .25f), (-.1f, 1), (-.85f, .75f), (.9f, 1)];
        // Three hens at level 1 and five at level 3, which uses up the list of places.
        for (var i = 0; i < level + 2; i++) Hen(b.At(hens[i].X, .03f, hens[i].Z, i * 1.9f), i * 1.7f);
        b.Cone(.45f, .03f, -.15f, .2f, .22f, .07f, 7, Palette.Wood);
    }

    static void Hut(MeshBuilder b)
    {
        Legs(b, .5f, .4f, .3f, Palette.WoodDark);
        // The body rests on the legs at .3 and is .65 high, which is why the roof starts at .95.
        b.Box(0, .3f, 0, 1.25f, .65f, 1, Palette.RoofStraw);
        Roofs.Gable(b.At(0, .95f, 0), 1.25f, .5f, 1, Palette.RoofRed, Palette.RoofStraw);
        Parts.Panel(b, .2f, .32f, .51f, .34f, .42f, Palette.WoodDark);
        Parts.Window(b.At(-.32f, .45f, .5f, 0, .7f), Palette.White, flowers: false);
        // The ramp rises from the ground at z = 1 to the front wall at z = .5, just above the
        // floor of the hut.
        b.Quad(new(.05f, 0, 1), new(.35f, 0, 1), new(.35f, .32f, .5f), new(.05f, .32f, .5f), Palette.WoodLight);
    }

    /// <summary>Glides, and beats its wings in between.</summary>
    static void Gull(MeshBuilder b)
    {
        b.Ball(0, 0, 0, .12f, Palette.White, .8f, 5, 3);
        b.Cone(0, 0, -.16f, .05f, .02f, .04f, 4, Palette.StoneDark);
        b.Box(0, 0, .14f, .04f, .03f, .08f, Palette.Carrot);
        foreach (var side in Parts.Sides)
            b.Moving(seconds => Matrix4x4.CreateRotationZ(side * Beat(seconds)), wing =>
            {
                Vector3 front = new(side * .05f, .03f, .08f), back = new(side * .05f, .03f, -.08f);
                Vector3 elbow = new(side * .32f, .06f, 0), tip = new(side * .6f, 0, -.12f);
                // Each triangle is added twice with opposite winding, so that the thin wing shows
                // from above and from below.
                wing.Tri(front, back, elbow, Palette.White);
                wing.Tri(back, front, elbow, Palette.White);
                wing.Tri(elbow, back, tip, Palette.StoneDark);
                wing.Tri(back, elbow, tip, Palette.StoneDark);
            });
    }

    /// <summary>
    /// The clamped slow sine is 0 for half of its period of nearly 8 seconds, and the wings then
    /// rest at .15 radians. In the other half it fades the beat in and out, at most between -.35
    /// and .65.
    /// </summary>
    static float Beat(float seconds) =>
        .15f + .5f * MathF.Sin(seconds * 9) * Math.Clamp(MathF.Sin(seconds * .8f) * 2, 0, 1);
}
