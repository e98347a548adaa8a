/*
 * Maps the names of pattern resources to SVG path data. EmblemDrawing fills the field first and
 * then these paths in a darker shade, clipped to the outline, so they may run past the edges.
 */
using static Kestrel.Tidewood.Game.Guilds.Emblems.SvgPaths;

namespace Kestrel.Tidewood.Game.Guilds.Emblems;

/// <summary>Where an emblem's field is darker, by the icon names of their resources.</summary>
static class EmblemPatterns
{
    public const string Plain = "";

    /// <summary>
    /// The checks fill every second cell of a 5 by 5 grid: for i = 3, 2 * 3 = 6 gives column 6 % 5
    /// = 1 and row 6 / 5 = 1.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, string> All = new Dictionary<string, string>
    {
        ["emblem-halves"] = "M50 0H100V100H50Z",
        ["emblem-plain"] = Plain,
        ["emblem-stripes"] = Repeat(3, i => $"M{15 + 28 * i} 0h14v100h-14Z"),
        ["emblem-swell"] =
            Repeat(4, i => $"M0 {18 + 26 * i}q12.5 -10 25 0t25 0t25 0t25 0v13q-12.5 10 -25 0t-25 0t-25 0t-25 0Z"),
        ["emblem-quarters"] = "M50 0H100V50H0V100H50Z",
        ["emblem-chevrons"] = Repeat(4, i => $"M0 {32 * i - 16}l50 32l50 -32v16l-50 32l-50 -32Z"),
        ["emblem-sash"] = "M0 0H26L100 74V100H74L0 26Z",
        ["emblem-checks"] = Repeat(13, i => $"M{2 * i % 5 * 20} {2 * i / 5 * 20}h20v20h-20Z"),
        ["emblem-rays"] = Repeat(8, i => $"M50 50L{Around((i - .25) / 8, 80)}L{Around((i + .25) / 8, 80)}Z"),
        ["emblem-scales"] = Repeat(35, i =>
            $"M{i % 5 * 24 - i / 5 % 2 * 12 + 2} {i / 5 * 14}a12 14 0 0 0 24 0a12 8 0 0 1 -24 0Z"),
    };
}
