/*
 * Checks how a text layout turns character indexes into caret places and points back into indexes.
 * Texts are laid out at size 32 with real fonts from the assets folder, so expected places come
 * from the layout itself and not from fixed pixels. Indexes count UTF-16 units and run from 0 to
 * the text's length, the end being a valid caret place.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;

namespace Kestrel.Tidewood.Engine.Tests.Text;

public sealed class CaretTests : IDisposable
{
    readonly Fonts fonts = new(new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets")));

    public void Dispose() => fonts.Dispose();

    [Theory]
    [InlineData("Lighthouse", 1000)]
    [InlineData("office fjord, ffi", 1000)]
    [InlineData("Build a bakery near the harbour", 130)]
    [InlineData("one\n\nthree\n", 1000)]
    [InlineData("", 1000)]
    [InlineData("שלום עולם", 1000)]
    [InlineData("مرحبا", 1000)]
    public void A_press_on_the_caret_finds_it_again(string text, float width)
    {
        var layout = LayOut(text, width);
        // The end index is included, so the empty text is still checked once, and "one\n\nthree\n"
        // needs a caret on its empty lines too.
        for (var index = 0; index <= text.Length; index++)
            Assert.Equal(index, layout.IndexAt(layout.CaretAt(index).Center));
    }

    [Theory]
    [InlineData("שלום")]
    [InlineData("مرحبا ")]
    public void Hebrew_and_Arabic_go_on_at_the_left(string text)
    {
        var layout = LayOut(text, 1000);
        var places = Enumerable.Range(0, text.Length + 1).Select(index => layout.CaretAt(index).X).ToArray();
        Assert.Equal(layout.Size.X, places[0], tolerance: .01f);
        // Sorting and removing repeats changes nothing only if each place lies strictly left of
        // the one before, the trailing space included.
        Assert.Equal(places.OrderDescending().Distinct(), places);
    }

    [Fact]
    public void A_press_beside_the_text_finds_the_end_of_its_line()
    {
        var layout = LayOut("north bay\nsouth", 1000);
        // Lines are 40 high, so y = 20 and y = 60 fall in the middle of the first and second.
        // Index 9 is the end of "north bay" before the line break, 10 the start of "south" and 15
        // the end of the text.
        Assert.Equal(9, layout.IndexAt(new(5000, 20)));
        Assert.Equal(10, layout.IndexAt(new(-5, 60)));
        Assert.Equal(15, layout.IndexAt(new(5000, 5000)));
        Assert.Equal(0, layout.IndexAt(new(-5, -5)));
    }

    [Fact]
    public void The_caret_never_stands_inside_a_letter()
    {
        const string text = "e\u0301a"; // an accent of its own belongs to the letter before it
        var layout = LayOut(text, 1000);
        // The sweep over x meets 0, 2 and 3 but not 1, which would part the "e" from its accent.
        Assert.Equal([0, 2, 3], Enumerable.Range(0, 100).Select(x => layout.IndexAt(new Vector2(x, 20))).Distinct());
    }

    [Fact]
    public void A_selection_covers_its_part_of_each_line()
    {
        var layout = LayOut("north bay\nsouth", 1000);
        // From the "b" of "bay" to after "so": one part runs from caret 6 to the line's end at 9,
        // the other from the left edge to caret 12.
        var parts = layout.Cover(6, 12).ToArray();
        Assert.Equal([layout.CaretAt(6).X, 0], parts.Select(part => part.X));
        Assert.Equal([layout.CaretAt(9).X, layout.CaretAt(12).X], parts.Select(part => part.Right));
    }

    [Fact]
    public void A_text_is_typed_letter_by_letter()
    {
        var layout = LayOut("north\nbay", 1000);
        Assert.Empty(layout.FirstLetters(0));
        Assert.Equal(layout.CaretAt(2).X, Assert.Single(layout.FirstLetters(2)).Right);
        // Eight letters fill both lines, 5 and 3, so the line break does not count as a letter.
        Assert.Equal(layout.Lines.Select(line => line.Bounds), layout.FirstLetters(8));
    }

    TextLayout LayOut(string text, float width) => fonts.LayOut(text, new(32, Palette.Ink), new(width));
}
