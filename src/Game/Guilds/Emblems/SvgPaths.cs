namespace Kestrel.Tidewood.Game.Guilds.Emblems;

/// <summary>Pieces of SVG path data. Emblems are drawn in a square of 100 × 100, y downwards.</summary>
static class SvgPaths
{
    public const int Side = 100;

    public static string Repeat(int count, Func<int, FormattableString> piece) =>
        string.Concat(Enumerable.Range(0, count).Select(i => FormattableString.Invariant(piece(i))));

    public static string Circle(int x, int y, int radius) =>
        FormattableString.Invariant($"M{x} {y - radius}A{radius} {radius} 0 0 1 {x} {y + radius}")
        + FormattableString.Invariant($"A{radius} {radius} 0 0 1 {x} {y - radius}Z");

    /// <summary>A point around the middle, in turns clockwise from the top.</summary>
    public static string Around(double turns, double radius, double centerY = 50)
    {
        var (sin, cos) = Math.SinCos(turns * Math.Tau);
        return FormattableString.Invariant($"{50 + radius * sin:F2} {centerY - radius * cos:F2}");
    }

    public static string Star(int points, double outer, double inner, double centerY = 50) =>
        $"M{Around(0, outer, centerY)}"
        + Repeat(2 * points, i => $"L{Around((i + 1.0) / points / 2, i % 2 == 0 ? inner : outer, centerY)}")
        + "Z";

    public static string Spokes(int count, double from, double to) =>
        Repeat(count, i => $"M{Around((double)i / count, from)}L{Around((double)i / count, to)}");

    /// <summary>A ring of arcs that bulge outwards.</summary>
    public static string Scallops(int count, double radius) =>
        $"M{Around(.5 / count, radius)}"
        + Repeat(count, i => $"A14 14 0 0 1 {Around((i + 1.5) / count, radius)}") + "Z";
}
