/*
 * Checks how text is broken into lines, ordered, shrunk, cut and aligned within given limits.
 * Nearly all tests lay out a text in the same size 32 style and compare what Lines shows, with "|"
 * between lines and "…" where text was cut. Expected breaks depend on the widths of the bundled
 * fonts, so changing the fonts or the style moves them. Where a limit needs to be exact, it is
 * measured first from another layout.
 */
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;

namespace Kestrel.Tidewood.Engine.Tests.Text;

public sealed class TextFittingTests : IDisposable
{
    static readonly TextStyle Style = new(32, Palette.Ink);

    readonly Fonts fonts = new(new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets")));

    public void Dispose() => fonts.Dispose();

    /// <summary>
    /// Spaces stay at the end of the line they close. A word wider than the line is split between
    /// letters, a no-break space holds its number together, and a hyphen allows a break in
    /// "north-west" but not in "e-mail" or "5-6". A final line break opens an empty line.
    /// </summary>
    [Theory]
    [InlineData("Build a bakery", 1000, "Build a bakery")]
    [InlineData("Build a bakery", 120, "Build a |bakery")]
    [InlineData("Build  a bakery", 70, "Buil|d  a |bake|ry")]
    [InlineData("one\ntwo", 1000, "one|two")]
    [InlineData("one\n", 1000, "one|")]
    [InlineData("north-west 5-6", 110, "north-|west |5-6")]
    [InlineData("an e-mail", 110, "an |e-mail")]
    [InlineData("12\u00A0450 coins", 110, "12\u00A0450 |coins")]
    [InlineData("島を建てる", 70, "島を|建て|る")]
    [InlineData("", 100, "")]
    public void Lines_break_between_words(string text, float width, string expected)
    {
        var layout = fonts.LayOut(text, Style, new(width));
        Assert.Equal(expected, Lines(layout));
        Assert.True(layout.Size.X <= width);
        // Size 32 gives lines of 40, so three lines measure 120.
        Assert.Equal(layout.Lines.Count * 40, layout.Size.Y, .01f);
    }

    /// <summary>Hebrew and Arabic come from different typefaces.</summary>
    [Theory]
    [InlineData("\u05D0\u05D1 \u062C\u062F", 1000, "4 3 2 1 0")]
    [InlineData("\u05D0 12.5.", 1000, "6 2 3 4 5 1 0")]
    [InlineData("a \u05D0, \u05D1 12:30 \u05D2! 5", 1000, "0 1 13 12 7 8 9 10 11 6 5 4 3 2 14 15 16")]
    [InlineData("\u05D0\u05D1 \u05D2\u05D3", 60, "2 1 0|4 3")]
    public void What_is_read_from_the_right_begins_there(string text, float width, string expected)
    {
        // Glyphs are listed from left to right, each with the index of its character. In the
        // second case "12.5" keeps its order 2 3 4 5 while the first letter, 0, stands at the far
        // right and the closing full stop, 6, at the far left. In the last case each line is
        // reversed on its own, so lines are broken before they are reordered.
        var layout = fonts.LayOut(text, Style, new(width));
        Assert.Equal(expected, string.Join('|', layout.Lines.Select((_, line) =>
            string.Join(' ', layout.GlyphsOf(line).ToArray().Select(glyph => glyph.Index)))));
    }

    /// <summary>
    /// Shrinking comes first and dots are the last resort. "Lighthouse" in 100 is cut when the
    /// scale must stay at 1 but fits whole when it may fall to .5; in 60 even .8 is not enough, so
    /// it is cut as well.
    /// </summary>
    [Theory]
    [InlineData("Lighthouse", 100, 1, 1, "Light…")]
    [InlineData("Build a bakery", 130, 1, 1, "Build a…")]
    [InlineData("Build a bakery near the harbour", 130, 2, 1, "Build a |bakery…")]
    [InlineData("one\ntwo", 200, 1, 1, "one…")]
    [InlineData("Lighthouse", 100, 1, .5f, "Lighthouse")]
    [InlineData("Build a bakery near the harbour", 130, 2, .5f, "Build a bakery |near the harbour")]
    [InlineData("Lighthouse", 60, 1, .8f, "Lig…")]
    public void What_does_not_fit_shrinks_and_then_ends_in_dots(
        string text, float width, int lines, float smallest, string expected)
    {
        var layout = fonts.LayOut(text, Style, new(width) { Lines = lines, SmallestScale = smallest });
        Assert.Equal(expected, Lines(layout));
        Assert.Equal(expected.EndsWith('…'), layout.IsCut);
        Assert.InRange(layout.Scale, smallest, 1);
        Assert.True(layout.Size.X <= width);
    }

    [Fact]
    public void Height_limits_the_lines_but_one_is_always_shown()
    {
        // A height of 80 holds two lines of 40. The 10 below holds none, yet one line is shown,
        // cut because the rest has no room.
        Assert.Equal("Build a |bakery…", Lines(fonts.LayOut("Build a bakery near the harbour", Style, new(130, 80))));
        Assert.Equal("Build…", Lines(fonts.LayOut("Build a bakery", Style, new(105, 10))));
    }

    [Fact]
    public void A_text_fits_into_the_width_that_was_measured_for_it()
    {
        // The measured width comes back as the limit, so the slightest difference between
        // measuring and breaking would wrap the last word.
        foreach (var text in new[] { "Build a bakery", "11:11", "Kończyński", "AVAV fi ffl" })
            Assert.Single(fonts.LayOut(text, Style, new(fonts.LayOut(text, Style).Size.X)).Lines);
    }

    [Fact]
    public void A_running_number_keeps_its_width()
    {
        var even = Style with { EvenDigits = true };
        // First shows that the digits do differ in width in this font, without which the next
        // check would prove nothing.
        Assert.NotEqual(fonts.LayOut("11:11", Style).Size.X, fonts.LayOut("20:48", Style).Size.X, .1f);
        Assert.Equal(fonts.LayOut("11:11", even).Size.X, fonts.LayOut("20:48", even).Size.X, .1f);
    }

    [Fact]
    public void Short_lines_move_within_the_longest_one()
    {
        float Left(TextAlign align) => fonts.LayOut("lighthouse\nbay", Style with { Align = align }).Lines[1].Bounds.X;
        // The space beside "bay" is measured against the longest line and not the limit, as no
        // width is given. Centring uses half of it and right alignment all.
        var room = fonts.LayOut("lighthouse", Style).Size.X - fonts.LayOut("bay", Style).Size.X;
        Assert.Equal([0, room / 2, room], [Left(TextAlign.Left), Left(TextAlign.Center), Left(TextAlign.Right)]);
    }

    [Fact]
    public void Centred_lines_are_about_equally_long()
    {
        const string text = "The lamp is lit every evening at six";
        // Five units less than the whole text needs, so it must take two lines. Left alignment
        // fills the first and leaves "six" alone; centring evens them out to 16 and 20 characters.
        var room = new TextConstraints(fonts.LayOut(text, Style).Size.X - 5);
        Assert.Equal("The lamp is lit every evening at |six", Lines(fonts.LayOut(text, Style, room)));
        var centred = Style with { Align = TextAlign.Center };
        Assert.Equal("The lamp is lit |every evening at six", Lines(fonts.LayOut(text, centred, room)));
    }

    /// <summary>What each line shows.</summary>
    static string Lines(TextLayout layout) =>
        string.Join("|", layout.Lines.Select(line => layout.Text.Text[line.Start..line.End]))
        + (layout.IsCut ? "…" : "");
}
