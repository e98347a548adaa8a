/*
 * Registers one icon for each heap in the table, drawn as a mesh of money bags. A heap only says
 * where its bags stand and how big they are; Bag builds each of them alike from round shapes with
 * a star in front.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Guilds.Buildings.Models;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Guilds.Bank;

/// <summary>Heaps of the guild's money bags, from "guild-funds-1" to "guild-funds-4".</summary>
static class DonationIcons
{
    const int Sides = 24, Rings = 14;

    /// <summary>Turns a shape's front towards the camera.</summary>
    const float ToCamera = .6f;

    /// <summary>
    /// A heap's place in this table, plus one, is the number in its icon's name, so a change of
    /// order changes which picture a name shows.
    /// </summary>
    static readonly (float X, float Z, float Size)[][] Heaps =
    [
        [(0, 0, 1)],
        [(-.35f, -.2f, 1), (.5f, .3f, .75f)],
        [(0, -.4f, 1.1f), (-.65f, .3f, .75f), (.65f, .3f, .75f)],
        [(0, -.6f, 1.45f), (-.95f, 0, .85f), (.95f, 0, .85f), (-.4f, .7f, .7f), (.42f, .7f, .7f)],
    ];

    public static void AddTo(Portraits portraits)
    {
        foreach (var (index, heap) in Heaps.Index())
            portraits.AddIcon($"guild-funds-{index + 1}", b =>
            {
                // Turn and pitch come before the bag's own place, so the whole heap is tilted as
                // one and its bags keep a common ground.
                foreach (var (x, z, size) in heap) Bag(b.At(0, 0, 0, ToCamera).Pitched(-.35f).At(x, 0, z, 0, size));
            });
    }

    static void Bag(MeshBuilder b)
    {
        var cloth = Palette.Flame;
        b.Ball(0, .46f, 0, .5f, cloth, .92f, Sides, Rings);
        b.Cone(0, .75f, 0, .34f, .13f, .25f, Sides, cloth);
        b.Cone(0, .95f, 0, .17f, .17f, .09f, Sides, GuildParts.Roof);
        b.Cone(0, 1.04f, 0, .13f, .28f, .2f, Sides, cloth.Shaded(1.05f));
        GuildParts.Star(b.At(0, .47f, .5f), .26f, GuildParts.Roof);
    }
}
