/*
 * Checks that a typeface is found for letters which the bundled fonts may lack, and that the
 * search for font files ends. Shaping and the choice of a face run against the bundled fonts plus
 * those installed on the machine, so the checks ask for properties of the result and name no
 * typeface. The file search uses a temporary folder.
 */
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Tests.Platform;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Tests.Text;

public sealed class FallbackTests
{
    /// <summary>Glyph 0 is the box. The test holds whichever typefaces this machine has.</summary>
    [Theory]
    [InlineData("Привет Łódź 灯台")]
    [InlineData("Bay한글Ж")]
    [InlineData("مرحبا ไทย")]
    [InlineData("ahoy⛵\uFE0F🧑\u200D🌾!")]
    [InlineData("a\U0010FFFDb")]
    public void No_letter_is_a_box(string text)
    {
        using var fonts = new Fonts(new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets")));
        var glyphs = new TextShaper(fonts, TextStyles.Body).Shape(text);
        Assert.DoesNotContain(glyphs, glyph => glyph.Id == 0);
        // The last character must still have a glyph, so nothing was dropped at the end. In the
        // last case the middle letter takes two UTF-16 units, which puts "b" at index 3.
        Assert.Equal(text.Length - 1, glyphs.Max(glyph => glyph.Index));
    }

    [Fact]
    public void What_no_other_typeface_knows_is_still_written()
    {
        using var fonts = new Fonts(new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets")));
        // Runes keep the emoji whole; going through chars would split it into two halves that mean
        // nothing alone.
        Assert.All("한글🧑".EnumerateRunes(), letter =>
            Assert.NotNull(fonts.FaceForLetter(letter.ToString(), Weight.Normal, bold: false)));
    }

    [Fact]
    public void Letters_that_join_come_from_one_typeface()
    {
        using var fonts = new Fonts(new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets")));
        // Each letter is asked for on its own, yet the answers must agree, since letters from
        // different typefaces could not be shaped as one joined word.
        Assert.Single(
            "مرحبا".Select(letter => fonts.FaceForLetter($"{letter}", Weight.Normal, bold: false)).Distinct());
    }

    [Fact]
    public void Links_that_go_in_circles_lead_to_each_font_once()
    {
        using var folder = new TestFolder();
        Directory.CreateDirectory(folder["fonts/sans"]);
        Directory.CreateDirectory(folder["elsewhere"]);
        File.WriteAllText(folder["fonts/sans/a.ttf"], "");
        File.WriteAllText(folder["elsewhere/b.ttf"], "");
        // b.ttf can be reached only through this link, so links must be followed. The two below
        // lead back up to fonts, so following them blindly would never end or would list files
        // twice.
        Directory.CreateSymbolicLink(folder["fonts/linked"], folder["elsewhere"]);
        Directory.CreateSymbolicLink(folder["fonts/sans/up"], "..");
        Directory.CreateSymbolicLink(folder["elsewhere/back"], folder["fonts"]);

        Assert.Equal(["a.ttf", "b.ttf"], FontFile.FilesIn(folder["fonts"], []).Select(Path.GetFileName).Order());
    }
}
