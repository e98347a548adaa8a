/*
 * Holds the symbols of emblems as SVG path data. EmblemDrawing paints the areas and lines of a
 * symbol twice, first wider and dark as an edge and then in the icon's colours, and puts the marks
 * on top. The helpers from SvgPaths return path data as strings, so circles, stars and spokes can
 * be joined to literal paths with a plus. Nothing is parsed here; a malformed path would only show
 * up when its emblem is painted.
 */
using static Kestrel.Tidewood.Game.Guilds.Emblems.SvgPaths;

namespace Kestrel.Tidewood.Game.Guilds.Emblems;

/// <summary>A bold silhouette that can still be told at the size of a letter.</summary>
/// <param name="Areas">Filled one by one, so that they may overlap.</param>
sealed record EmblemIcon(params string[] Areas)
{
    /// <summary>Thick strokes with round ends.</summary>
    public string Lines { get; init; } = "";

    /// <summary>Dark details on top, such as eyes.</summary>
    public string Marks { get; init; } = "";
}

/// <summary>The symbols in the middle of emblems, by the icon names of their resources.</summary>
static class EmblemIcons
{
    /// <summary>
    /// Each key has to equal the Icon of its resource, because CustomizableEmblem looks parts up by
    /// that name and leaves out what it doesn't find. EmblemsFeature registers the same keys as
    /// item icons together with those of the borders and patterns, so a new key should differ from
    /// theirs as well. Within this table a repeated key would silently replace the earlier entry. A
    /// symbol may do without areas: the wave is only three lines, which start at the heights 25, 52
    /// and 79.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, EmblemIcon> All = new Dictionary<string, EmblemIcon>
    {
        ["emblem-anchor"] = new("M3 70L11 46L31 62Z", "M97 70L89 46L69 62Z")
        {
            Lines = "M50 26V89M33 41H67M15 62Q20 89 50 89Q80 89 85 62" + Circle(50, 14, 10),
        },
        ["emblem-sailboat"] = new(
            "M6 73H94Q88 94 70 94H30Q12 94 6 73Z", "M54 3Q86 30 88 64H54Z", "M45 18V64H12Q22 38 45 18Z"),
        ["emblem-lighthouse"] = new("M38 40H62L72 97H28Z", "M38 20H62V38H38Z", "M32 20L50 1L68 20Z", "M31 36H69V44H31Z")
        {
            Lines = "M21 21L7 15M20 37L7 42M79 21L93 15M80 37L93 42",
            Marks = "M44 23H56V34H44ZM35 60L64 51L66 61L33 70ZM43 97V85Q50 74 57 85V97Z",
        },
        ["emblem-fish"] = new(
            "M1 52Q30 10 72 44L98 24Q89 52 98 80L72 60Q30 94 1 52Z", "M32 34Q44 12 62 18L57 40Z", "M40 70L56 85L58 64Z")
        {
            Marks = Circle(22, 48, 5) + "M36 37Q48 52 36 67Q56 52 36 37Z",
        },
        ["emblem-star"] = new(Star(5, 51, 25, centerY: 53)),
        ["emblem-palm"] = new(
            "M16 97Q48 70 82 97Z", "M52 36Q22 20 5 54Q28 38 52 36Z", "M52 36Q80 20 96 56Q74 38 52 36Z",
            "M52 38Q46 0 13 15Q34 22 52 38Z", "M52 38Q58 -2 90 15Q68 22 52 38Z")
        {
            Lines = "M52 36Q42 60 48 86",
        },
        ["emblem-shell"] = new(
            "M50 88L7 56A15 15 0 0 1 14 30A16 16 0 0 1 36 14A17 17 0 0 1 64 14A16 16 0 0 1 86 30A15 15 0 0 1 93 56Z",
            "M34 72H66L72 93H28Z")
        {
            Marks = "M43 72L34 24L40 23ZM57 72L60 23L66 24ZM35 70L16 40L21 37ZM65 70L79 37L84 40Z",
        },
        ["emblem-sun"] = new(Circle(50, 50, 24)) { Lines = Spokes(8, 38, 46) },
        ["emblem-wave"] = new() { Lines = Repeat(3, i => $"M7 {25 + 27 * i}q11 -16 21.5 -2t21.5 0t21.5 0t21.5 -2") },
        ["emblem-heart"] = new("M50 93C-18 48 8 -10 50 28C92 -10 118 48 50 93Z"),
        ["emblem-helm"] = new(Circle(50, 50, 12))
        {
            Lines = Circle(50, 50, 32) + Spokes(6, 0, 47), Marks = Circle(50, 50, 5),
        },
        ["emblem-whale"] = new(
            "M2 64Q2 36 32 36Q54 36 64 58Q74 66 77 46Q62 42 63 26Q76 26 82 35Q88 26 100 26Q100 42 89 47Q88 90 40 90"
            + "Q2 90 2 64Z")
        {
            Lines = "M30 22Q27 10 17 11M32 22Q35 10 45 11", Marks = Circle(25, 60, 5) + "M3 72Q22 80 40 70Q24 87 5 77Z",
        },
        ["emblem-crown"] = new(
            "M16 72L7 28L32 48L50 16L68 48L93 28L84 72Z", "M16 80H84V90H16Z",
            Circle(8, 26, 7), Circle(50, 14, 8), Circle(92, 26, 7))
        {
            Marks = "M50 46L58 56L50 66L42 56Z",
        },
    };
}
