using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;
using static Kestrel.Tidewood.Game.Guilds.Buildings.Models.GuildParts;

namespace Kestrel.Tidewood.Game.Guilds.Buildings.Models;

/// <summary>A ship on a pedestal, of finer stuff in each band of leagues.</summary>
static class LeagueStatueModels
{
    public const string Default = "guild/statue/empty";

    static readonly Rgb[] Materials = [0xC98552, 0xDCE6F0, Palette.Gold];

    /// <summary>From the lowest band up.</summary>
    public static readonly IReadOnlyList<string> Bands = [.. Materials.Select((_, band) => $"guild/statue/{band + 1}")];

    public static void AddTo(ModelLibrary models)
    {
        models.Add(Default, Empty);
        foreach (var (band, key) in Bands.Index()) models.Add(key, b => Statue(b, band));
    }

    /// <summary>A block that waits for its sculptor.</summary>
    static void Empty(MeshBuilder b)
    {
        var top = Pedestal(b, .7f, Palette.StoneDark);
        top.At(0, 0, 0, .3f).Box(0, 0, 0, .85f, .9f, .7f, Palette.Stone, .12f);
        b.Rod(new(.75f, .3f, .7f), new(.35f, 1.6f, .3f), .04f, Palette.WoodLight);
    }

    static void Statue(MeshBuilder b, int band)
    {
        var metal = Materials[band];
        var ship = Pedestal(b, .9f + band * .3f, metal).At(0, 0, 0, MathF.PI / 4, 1 + band * .18f);
        ship.Stretched(1.3f, .5f, .8f).Ball(0, .15f, 0, .5f, Palette.Teal, 1, 8, 4);
        Ship(ship.At(0, .25f, 0).Rolled(.1f), metal);
        if (band == 0) return;

        foreach (var side in Parts.Sides)
        {
            b.Cone(side * 1.05f, .15f, side * -1.05f, .17f, .12f, .7f, 6, Palette.Wall);
            FlowerBowl(b.At(side * 1.05f, .85f, side * -1.05f));
        }
        if (band == 2) ship.At(0, 2.35f, 0).Turning(.9f, star => Coin(star, .2f));
    }

    /// <summary>Returns where the figure stands.</summary>
    static MeshBuilder Pedestal(MeshBuilder b, float height, Rgb trim)
    {
        b.Cone(0, 0, 0, 1.85f, 1.75f, .15f, 12, Palette.StoneDark);
        b.Cone(0, .15f, 0, 1.25f, 1.2f, .15f, 12, Palette.Stone);
        var block = b.At(0, .3f, 0, MathF.PI / 4);
        block.Box(0, 0, 0, 1.15f, height, 1.15f, Palette.Wall, .04f);
        block.Box(0, height, 0, 1.35f, .14f, 1.35f, Palette.Stone);
        Parts.Panel(block, 0, height * .2f, .58f, .7f, height * .6f, Roof);
        Star(block.At(0, height * .5f, .59f), .2f, trim);
        return b.At(0, height + .44f, 0);
    }

    /// <summary>It sails along +x.</summary>
    static void Ship(MeshBuilder b, Rgb metal)
    {
        b.Stretched(2, 1, .75f).Cone(0, 0, 0, .26f, .45f, .38f, 6, metal.Shaded(.9f));
        b.Box(-.55f, .38f, 0, .4f, .14f, .4f, metal);
        b.Rod(new(.75f, .35f, 0), new(1.15f, .55f, 0), .035f, metal);
        b.Cone(0, .38f, 0, .045f, .03f, 1.45f, 5, metal.Shaded(.8f));
        Sail(new(-.05f, .6f, 0), new(-.8f, .65f, 0), new(-.05f, 1.75f, 0));
        Sail(new(1.05f, .58f, 0), new(.07f, .55f, 0), new(.07f, 1.55f, 0));

        void Sail(Vector3 fore, Vector3 aft, Vector3 top)
        {
            var belly = (fore + aft + top) / 3 + new Vector3(0, 0, .16f);
            b.Sheet(aft, fore, belly, belly, metal);
            b.Sheet(fore, top, belly, belly, metal.Shaded(1.08f));
            b.Sheet(top, aft, belly, belly, metal);
        }
    }
}
