/*
 * Builds the trophies from simple solids and registers one icon for each pair of kind and tier.
 * AddTo names the icons through IconOf, which also gives the name to those who show them, so the
 * two agree. Trophy sets a foot and a plaque below a body chosen by kind, in the colors of the
 * tier. Cup, Shield and Wheel can also be drawn without that foot, with as many sides as the
 * caller wants.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Leagues;

/// <summary>
/// A cup for players, a shield for guilds, a wheel for the cruise: of wood; of copper, silver and gold together, as the
/// leagues of that tier are called; and of amethyst.
/// </summary>
static class Trophies
{
    const float ToCamera = .6f;
    const int CloseUpSides = 24;

    /// <summary>
    /// The position of a row is its tier, and TierCount follows the length, so another row also
    /// adds an icon for each kind.
    /// </summary>
    static readonly (Rgb Metal, Rgb Jewel, Rgb Foot)[] Tiers =
    [
        (Palette.WoodLight, Palette.Pearl, Palette.WoodDark),
        (Palette.Slate.Mixed(Palette.White, .6f), Palette.Gold, Palette.Carrot.Mixed(Palette.Wood, .55f)),
        (Palette.Violet.Mixed(Palette.Pearl, .3f), Palette.Turquoise, Palette.Wine),
    ];

    public static int TierCount => Tiers.Length;

    public static string IconOf(TournamentKind kind, int tier) => $"trophy-{kind}-{tier}".ToLowerInvariant();

    public static void AddTo(Portraits portraits)
    {
        // Each pass has its own kind and tier, so the lambda draws the right trophy even if it
        // runs later.
        foreach (var kind in Enum.GetValues<TournamentKind>())
            foreach (var tier in Enumerable.Range(0, TierCount))
                portraits.AddIcon(IconOf(kind, tier), b => Trophy(b.At(0, 0, 0, ToCamera).Pitched(-.35f), kind, tier));
    }

    public static void Cup(MeshBuilder b, Rgb metal, int sides)
    {
        Stem(b, metal, sides);
        ReadOnlySpan<(float Y, float Radius)> bowl =
            [(.4f, .1f), (.52f, .32f), (.78f, .46f), (1.2f, .5f), (1.28f, .57f)];
        // Each pair of neighbours becomes one cone section that starts where the last one ended:
        // the first goes from radius .1 at height .4 to radius .32 at height .52. Five entries
        // give four sections.
        for (var i = 1; i < bowl.Length; i++)
            b.Cone(0, bowl[i - 1].Y, 0, bowl[i - 1].Radius, bowl[i].Radius, bowl[i].Y - bowl[i - 1].Y, sides, metal);
        b.Cone(0, 1.28f, 0, .48f, .48f, .01f, sides, metal.Shaded(.65f));
        foreach (var side in Parts.Sides) Ring(b.At(side * .55f, .88f, 0), .23f, .055f, metal, sides);
    }

    public static void Shield(MeshBuilder b, Rgb metal, Rgb field, int sides)
    {
        Stem(b, metal, sides);
        Vector2[] outline =
            [new(0, -.65f), new(.42f, -.32f), new(.58f, .1f), new(.58f, .5f), new(0, .64f),
             new(-.58f, .5f), new(-.58f, .1f), new(-.42f, -.32f)];
        var face = b.At(0, .95f, .08f);
        for (var i = 0; i < outline.Length; i++)
        {
            Vector3 from = new(outline[i], 0), to = new(outline[(i + 1) % outline.Length], 0);
            face.Tri(from, to, new(0, 0, .1f), field);
            face.Rod(from, to, .075f, metal, sides);
            face.Ball(from.X, from.Y, 0, .085f, metal, 1, sides, sides / 2);
        }
        Star(face.At(0, .03f, .11f), .33f, metal);
    }

    public static void Wheel(MeshBuilder b, Rgb metal, Rgb hub, int sides)
    {
        const int Spokes = 8;
        Stem(b, metal, sides);
        var wheel = b.At(0, 1, .05f);
        Ring(wheel, .45f, .08f, metal, sides);
        for (var i = 0; i < Spokes; i++)
        {
            var spoke = wheel.Rolled(i * MathF.Tau / Spokes);
            spoke.Rod(default, new(0, .62f, 0), .045f, metal, sides);
            spoke.Ball(0, .64f, 0, .075f, metal, 1.4f, sides, sides / 2);
        }
        wheel.Ball(0, 0, 0, .18f, hub, 1, sides, sides / 2);
    }

    static void Trophy(MeshBuilder b, TournamentKind kind, int tier)
    {
        var (metal, jewel, foot) = Tiers[tier];
        b.Box(0, -.26f, 0, 1, .26f, .8f, foot, .05f);
        Parts.Panel(b, 0, -.19f, .4f, .5f, .12f, metal);
        if (kind == TournamentKind.Guild) Shield(b, metal, jewel, CloseUpSides);
        else if (kind == TournamentKind.CruiseShip) Wheel(b, metal, jewel, CloseUpSides);
        else
        {
            Cup(b, metal, CloseUpSides);
            Star(b.At(0, .92f, .5f), .23f, jewel);
        }
    }

    static void Stem(MeshBuilder b, Rgb metal, int sides)
    {
        b.Cone(0, 0, 0, .34f, .1f, .16f, sides, metal);
        b.Cone(0, .16f, 0, .1f, .08f, .26f, sides, metal);
    }

    /// <summary>Upright, facing +z.</summary>
    static void Ring(MeshBuilder b, float radius, float thickness, Rgb color, int pieces)
    {
        // Half the side of a regular polygon around a circle of radius + thickness, which makes
        // the straight rods long enough to meet at the corners. With 24 pieces, radius .45 and
        // thickness .08 it is .53 * tan(7.5°), about .07.
        var half = (radius + thickness) * MathF.Tan(MathF.PI / pieces);
        for (var i = 0; i < pieces; i++)
            b.Rolled(i * MathF.Tau / pieces).Rod(new(-half, radius, 0), new(half, radius, 0), thickness, color, 8);
    }

    static void Star(MeshBuilder b, float radius, Rgb color)
    {
        // The point named right is the notch between two rays. It lies about 36 degrees from the
        // tip, half of the 72 between rays, so neighbouring rays meet there.
        Vector3 middle = new(0, 0, radius * .3f), tip = new(0, radius, 0), right = new(radius * .28f, radius * .39f, 0);
        for (var i = 0; i < 5; i++)
        {
            var ray = b.Rolled(i * MathF.Tau / 5);
            ray.Tri(middle, right, tip, color);
            // This half is mirrored, so its corners come in the other order to keep both triangles
            // wound the same way.
            ray.Tri(middle, tip, right with { X = -right.X }, color);
        }
    }
}
