using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;
using Kestrel.Tidewood.Game.World.Models.Festive;

namespace Kestrel.Tidewood.Game.Quests.Scenery;

/// <summary>What the last chapter brings to Beacon Rock. Top and light stand where the old tower does.</summary>
static class BeaconModels
{
    /// <summary>How high the lamp is.</summary>
    public const float Lamp = Gallery + .7f;

    const float Gallery = 6.4f;

    const int BeamSteps = 8;

    /// <summary>Along x, with soft sides: narrow and bright at the lamp, wide and faint far out.</summary>
    static readonly Model Beam = new(
    [
        .. from step in Enumerable.Range(0, BeamSteps)
           from side in (int[])[-1, 0]
           from corner in (Vertex[])
           [
               BeamAt(step, side), BeamAt(step, side + 1), BeamAt(step + 1, side + 1),
               BeamAt(step, side), BeamAt(step + 1, side + 1), BeamAt(step + 1, side),
           ]
           select corner,
    ]);

    /// <summary>It covers the broken wall. Its lens is dark.</summary>
    public static void BeaconTop(MeshBuilder b)
    {
        b.Cone(0, 4.8f, 0, 1.15f, 1.1f, 1.3f, 10, Palette.White);
        b.Cone(0, 6.1f, 0, 1.1f, 1.6f, .3f, 10, Palette.WoodDark);
        var gallery = b.At(0, Gallery, 0);
        for (var post = 0; post < 10; post++) gallery.Around(post, 10).Box(1.45f, 0, 0, .08f, .5f, .08f, Palette.White);
        for (var post = 0; post < 5; post++) gallery.Around(post, 5).Box(.9f, 0, 0, .09f, 1.4f, .09f, Palette.WoodDark);
        gallery.Cone(0, 0, 0, .5f, .4f, .25f, 10, Palette.Slate);
        b.Ball(0, Lamp, 0, .55f, Palette.Glass, sides: 10);
        gallery.Cone(0, 1.4f, 0, 1.3f, 0, 1.1f, 10, Palette.RoofRed);
        gallery.Ball(0, 2.55f, 0, .16f, Palette.Gold);
    }

    /// <summary>Two beams go round. It is built round the lamp.</summary>
    public static void Beacon(MeshBuilder b)
    {
        b.Ball(0, 0, 0, .76f, Palette.Lemon, sides: 10);
        b.Moving(seconds => Matrix4x4.CreateScale(1 + .05f * MathF.Sin(seconds * 3)),
            glow => glow.Ball(0, 0, 0, 1.15f, Palette.Lemon, sides: 10), PartKind.Smoke);
        b.Moving(seconds => Matrix4x4.CreateRotationY(seconds * .5f), beams =>
        {
            for (var i = 0; i < 2; i++) beams.Around(i, 2).Add(Beam);
        }, PartKind.Light);
    }

    /// <summary>Bursts in a ring round the lamp.</summary>
    public static void BeaconFireworks(MeshBuilder b)
    {
        const int Count = 7;
        const float Reach = 4.5f;
        FireworkModels.Bursts(b, Enumerable.Range(0, Count).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Count);
            return new Vector3(Reach * cos, i * 5 % 3 * 1.4f - 1, Reach * sin);
        }));
    }

    /// <summary>Eight sail. Their bows point to +z, more or less.</summary>
    public static void Fleet(MeshBuilder b)
    {
        ReadOnlySpan<(float X, float Z)> places =
            [(-12, 1), (-7, 3), (7.5f, 2.5f), (12, 1), (-9.5f, -4), (-4.5f, -2.5f), (10, -4.5f), (16, -2.5f)];
        Rgb[] sails = [Palette.RoofRed, Palette.Lemon, Palette.Teal, Palette.RoofBlue];
        for (var i = 0; i < places.Length; i++)
        {
            var start = i * 2.4f;
            var sail = sails[i % sails.Length];
            b.At(places[i].X, 0, places[i].Z, MathF.Sin(start))
                .Moving(seconds => Boats.Rocking(seconds + start), boat => Boats.SailBoat(boat, sail));
        }
    }

    /// <param name="side">0 in the middle of the beam; -1 or 1 at its edges.</param>
    static Vertex BeamAt(int step, int side)
    {
        var way = step / (float)BeamSteps;
        var place = new Vector3(way * 18, 0, side * (.5f + way * 4.5f));
        var brightness = side == 0 ? 200 * MathF.Pow(1 - way, 1.5f) : 0;
        return new(place, Vector3.UnitY, Palette.Lemon.Mixed(Palette.White, .5f), (byte)brightness);
    }
}
