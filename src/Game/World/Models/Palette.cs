using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>Every colour of the island. Nothing else in the world names one.</summary>
public static class Palette
{
    // Ground
    public static readonly Rgb GrassLight = 0x92D062, GrassEdge = 0x5E9C43;
    public static readonly Rgb WildGrass = 0x72B84E;
    public static readonly Rgb Sand = 0xF3DFA4, Path = 0xE9CF94, Soil = 0xA5734A, SoilDark = 0x8A5C3A;

    // The further islands
    public static readonly Rgb TropicalLawn = 0xA8DB52, TropicalGrass = 0x86CE3E, WhiteSand = 0xFFF3CC;
    public static readonly Rgb JadeLawn = 0x7CCB8A, JadeGrass = 0x5DB57C, PaleSand = 0xE6DDC4;
    public static readonly Rgb MoorLawn = 0xB3C46E, MoorGrass = 0xA2B062, Shingle = 0xC6C2BA;
    public static readonly Rgb MistLawn = 0x8FD0C4, MistGrass = 0x78B5BC, LilacSand = 0xDDD0F0;
    public static readonly Rgb Jungle = 0x35A457, Maple = 0xE8603C, Heather = 0xB57FC4, Violet = 0x9B83DC;
    public static readonly Rgb Orchid = 0xE583C9, Crystal = 0x9FE3F5, Slate = 0x8793A8, Lacquer = 0xDB4036;
    public static readonly Rgb Fog = 0xF6F8FF;

    // Buildings
    public static readonly Rgb Wall = 0xFFF1D6, WallWarm = 0xF9DDB0, White = 0xFFFDF6, Glass = 0x7CC4E0;
    public static readonly Rgb Stone = 0xC3BDB2, StoneDark = 0x9C968E;
    public static readonly Rgb RoofRed = 0xE0674C, RoofBlue = 0x4C86C6, RoofGreen = 0x5FA777, RoofStraw = 0xE8B64C;
    public static readonly Rgb Wood = 0xB57B4A, WoodLight = 0xD9A566, WoodDark = 0x7F5233;

    // Plants
    public static readonly Rgb Pine = 0x3E8E5A, PineLight = 0x57A868;
    public static readonly Rgb Leaf = 0x63B04B, LeafLight = 0x86C95A, Blossom = 0xF7A8B8;
    public static readonly Rgb Wheat = 0xF4C84E, Cabbage = 0x9BD95A, Carrot = 0xF08A3C, Flower = 0xFF7F8E;

    // Skins
    public static readonly Rgb Berry = 0xE04848, Brick = 0xB9573F, Teal = 0x4FB3AE, Plum = 0x8E6BC9, Ice = 0xD3EEF9;

    // Parrot Key
    public static readonly Rgb Thatch = 0xEBC468, Reed = 0xE2C98A, Lagoon = 0x55CFDA;
    public static readonly Rgb Turquoise = 0x45C4BA, Coral = 0xFF8B73, Lemon = 0xFFDE6B;
    public static readonly Rgb Cocoa = 0x74401F, Mango = 0xFFA12E, Pearl = 0xFFF4F4, Flame = 0xFFB52E;

    // Lantern Isle
    public static readonly Rgb Paper = 0xFFF7E4, Timber = 0x6A4030, Gold = 0xFFCB45, Wine = 0xB93A4C, Tile = 0xD24E3F;
    public static readonly Rgb Tea = 0x3F9950, Bamboo = 0x8CC653, Jade = 0x49A98C, Pond = 0x6CC3D6;

    // Fish
    public static readonly Rgb Navy = 0x27446E, Cobalt = 0x3470E0, Ink = 0x23252E, FishShadow = 0x0F3654;

    // People
    public static readonly Rgb Hair = 0x6B4228;
}
