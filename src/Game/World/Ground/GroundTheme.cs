using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>The colours and plants that tell one ground from the others.</summary>
/// <param name="Lawn">The grass of unlocked expansions.</param>
/// <param name="WildGrass">The grass everywhere else.</param>
/// <param name="BeachWidth">On average, in tiles.</param>
sealed record GroundTheme(Rgb Lawn, Rgb WildGrass, Rgb Sand, float BeachWidth)
{
    static readonly GroundTheme Meadow = new(Palette.GrassLight, Palette.WildGrass, Palette.Sand, 2.7f)
    {
        Verge = new(.07f, [Wild.Tree, Wild.Birch, Wild.Pine], .2f, [Wild.Thicket, Wild.Tuft, .. Wild.Flowers]),
        Beach = new(.035f, [Wild.Palm, Wild.Palm, Wild.Rock], .03f, [Wild.Tuft]),
    };

    static readonly GroundTheme Tropical = new(Palette.TropicalLawn, Palette.TropicalGrass, Palette.WhiteSand, 3.3f)
    {
        Verge = new(.16f, [Wild.Palm, Wild.Palm, Wild.Banana], .2f, [Wild.Fern, Wild.Hibiscus]),
        Beach = new(.045f, [Wild.Palm], .03f, [Wild.Starfish]),
        RocksInWater = .008f,
    };

    static readonly GroundTheme Eastern = new(Palette.JadeLawn, Palette.JadeGrass, Palette.PaleSand, 1.7f)
    {
        Verge = new(.13f, [Wild.CloudPine, Wild.Cherry, Wild.Maple], .14f, [Wild.Thicket, Wild.Tuft]),
        Beach = new(.04f, [Wild.Rock], 0, []),
    };

    static readonly GroundTheme Rocky = new(Palette.MoorLawn, Palette.MoorGrass, Palette.Shingle, 1.8f)
    {
        Verge = new(.07f, [Wild.Boulder, Wild.Rock, Wild.Pine], .25f, [Wild.Heather, Wild.Tuft]),
        Beach = new(.22f, [Wild.Boulder, Wild.Rock], 0, []),
        RocksInWater = .1f,
    };

    static readonly GroundTheme Misty = new(Palette.MistLawn, Palette.MistGrass, Palette.LilacSand, 2.2f)
    {
        Verge = new(.1f, [Wild.MistTree, Wild.Mushroom, Wild.Crystal], .15f, [Wild.Toadstool, Wild.Heather]),
        Beach = new(.04f, [Wild.Crystal, Wild.Rock], 0, []),
    };

    /// <summary>What grows on the grass beside the grid.</summary>
    public required Vegetation Verge { get; init; }

    public required Vegetation Beach { get; init; }

    /// <summary>The share of tiles in the shallows on which a rock stands.</summary>
    public float RocksInWater { get; init; } = .025f;

    public static GroundTheme Of(LandscapeTheme theme) => theme switch
    {
        LandscapeTheme.Tropical => Tropical,
        LandscapeTheme.Eastern => Eastern,
        LandscapeTheme.Rocky => Rocky,
        LandscapeTheme.Misty => Misty,
        _ => Meadow,
    };
}
