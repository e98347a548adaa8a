using Kestrel.Tidewood.Engine.Painting;
using SkiaSharp;
using static Kestrel.Tidewood.Game.Guilds.Emblems.SvgPaths;

namespace Kestrel.Tidewood.Game.Guilds.Emblems;

/// <summary>The shape of an emblem, and what its rim is made of.</summary>
sealed record EmblemBorder(string Outline, Gradient Rim)
{
    /// <summary>How often <see cref="BandColor"/> is wound around the rim.</summary>
    public int Bands { get; init; }

    public SKColor BandColor { get; init; }

    /// <summary>The side of the square that the symbol fills.</summary>
    public float IconSize { get; init; } = 50;

    /// <summary>The symbol's middle: higher in shapes that narrow downwards.</summary>
    public float IconY { get; init; } = 50;
}

/// <summary>By the icon names of their resources.</summary>
static class EmblemBorders
{
    static readonly Gradient
        Gold = new(0xFFFFE9A0, 0xFFE8A02E),
        Silver = new(0xFFFFFFFF, 0xFFB4C0D2),
        Copper = new(0xFFFFC9A0, 0xFFCF7440),
        Hemp = new(0xFFF7E2B0, 0xFFDDB877),
        Ivory = new(0xFFFFFFFF, 0xFFF1E4CC);

    public static readonly IReadOnlyDictionary<string, EmblemBorder> All = new Dictionary<string, EmblemBorder>
    {
        ["emblem-shield"] = new("M50 6Q68 14 88 14V46Q88 78 50 94Q12 78 12 46V14Q32 14 50 6Z", Gold)
        {
            IconSize = 47, IconY = 47,
        },
        ["emblem-rope"] = new(Circle(50, 50, 43), Hemp) { Bands = 22, BandColor = 0xFFC49652 },
        ["emblem-crest"] = new(
            "M24 7H76Q78 18 91 20Q84 38 88 56Q90 80 66 85Q56 87 50 94Q44 87 34 85Q10 80 12 56Q16 38 9 20Q22 18 24 7Z",
            Silver) { IconY = 47 },
        ["emblem-timber"] = new("M50 6L89 27V73L50 94L11 73V27Z", Palette.Wood),
        ["emblem-banner"] = new("M13 7H87V93L50 79L13 93Z", Copper) { IconSize = 49, IconY = 43 },
        ["emblem-tile"] = new("M30 8H70Q92 8 92 30V70Q92 92 70 92H30Q8 92 8 70V30Q8 8 30 8Z", Ivory) { IconSize = 54 },
        ["emblem-lifebuoy"] = new(Circle(50, 50, 43), Ivory) { Bands = 4, BandColor = Palette.Alert },
        ["emblem-diamond"] = new("M50 5Q78 22 95 50Q78 78 50 95Q22 78 5 50Q22 22 50 5Z", Silver) { IconSize = 45 },
        ["emblem-seal"] = new(Scallops(10, 39), Gold) { IconSize = 47 },
        ["emblem-sunburst"] = new(Star(12, 45, 38), Gold) { IconSize = 46 },
    };
}
