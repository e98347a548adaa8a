/*
 * Checks how markup becomes runs of text with accents, and how values are put into it. Show writes
 * the runs in a short notation so that a whole parse can be compared as one string. Tags that are
 * unknown, malformed or unopened stay as visible text.
 */
using System.Globalization;
using Kestrel.Tidewood.Engine.Text;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Tests.Text;

public sealed class MarkupTests
{
    /// <summary>
    /// Nested sizes multiply, so two of 2 give x4, and a tag left open reaches to the end. An icon
    /// takes up one placeholder character, U+FFFC.
    /// </summary>
    [Theory]
    [InlineData("plain", "plain")]
    [InlineData("a <b>bold <i>slanted</i></b> word", "a [b:bold ][bi:slanted] word")]
    [InlineData("<color=#FF0000>red</color> <size=1.5>large</size>", "[#ffff0000:red] [x1.5:large]")]
    [InlineData("one<br>two", "one\ntwo")]
    [InlineData("100 <icon=coin>", "100 [coin:\uFFFC]")]
    [InlineData("<size=2><size=2>huge</size></size>", "[x4:huge]")]
    [InlineData("a < b, <3, <blink>, </b>, <size=-1>, {", "a < b, <3, <blink>, </b>, <size=-1>, {")]
    [InlineData("<b>never closed", "[b:never closed]")]
    public void Tags_give_accents_and_nonsense_is_shown(string markup, string expected) =>
        Assert.Equal(expected, Show(Markup.Parse(markup)));

    [Fact]
    public void What_players_write_never_becomes_markup()
    {
        // Inserted strings are not read again: neither the tags nor the {1} inside the first value
        // have any effect.
        var text = Markup.Parse("<b>{0}</b> visits {1}", "<i>{1}</i><icon=gem>", "{0}");
        Assert.Equal("[b:<i>{1}</i><icon=gem>] visits {0}", Show(text));
    }

    [Fact]
    public void Texts_of_ours_keep_their_accents_when_they_are_put_in()
    {
        var price = Markup.Parse("<b>{0}</b> <icon=coin>", "120");
        // A RichText value does keep its accents, which join those around it: the bold 120 also
        // turns red. A name that gives null stays as written.
        var text =
            Markup.Parse("<color=#FF0000>Costs {price}</color> {unknown}", name => name == "price" ? price : null);
        Assert.Equal("[#ffff0000:Costs ][b#ffff0000:120][#ffff0000: ][#ffff0000coin:\uFFFC] {unknown}", Show(text));
    }

    [Fact]
    public void Equal_texts_are_one_value()
    {
        Assert.Equal(Markup.Parse("<b>{0}</b>!", "Ana"), Markup.Parse("<b>Ana</b>!"));
        Assert.NotEqual(Markup.Parse("<b>Ana</b>!"), (RichText)"Ana!");
    }

    /// <summary>
    /// Runs without accents appear bare, others as [accents:text], in the order bold, italic,
    /// colour, size, icon.
    /// </summary>
    static string Show(RichText text) => string.Concat(text.Runs.Select(run => Accents(run.Accent) switch
    {
        "" => run.Text,
        var accents => $"[{accents}:{run.Text}]",
    }));

    /// <summary>
    /// The invariant culture keeps 1.5 from being written as "1,5" on some machines.
    /// </summary>
    static string Accents(SpanStyle accent) => string.Create(CultureInfo.InvariantCulture,
        $"{(accent.Bold ? "b" : "")}{(accent.Italic ? "i" : "")}{accent.Color}"
        + $"{(accent.Size == 1 ? "" : $"x{accent.Size}")}{accent.Icon}");
}
