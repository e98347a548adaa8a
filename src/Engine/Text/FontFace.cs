using System.Globalization;
using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;
using Buffer = HarfBuzzSharp.Buffer;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>One font file: knows its letters and puts them side by side.</summary>
sealed class FontFace : IDisposable
{
    const int Em = 4096;

    /// <summary>Joined letters would leave no place for the caret between them.</summary>
    static readonly Feature[] Features = [Feature.Parse("-liga"), Feature.Parse("-clig")];

    readonly SKTypeface typeface;
    readonly Font font;
    readonly float digitWidth;

    public FontFace(Stream file)
        : this(Open(file) ?? throw new InvalidDataException("This isn't a font.")) { }

    public FontFace(SKTypeface typeface)
    {
        this.typeface = typeface;
        using var blob = typeface.OpenStream(out var index).ToHarfBuzzBlob();
        using var face = new HarfBuzzSharp.Face(blob, index);
        font = new(face);
        font.SetScale(Em, Em);
        font.SetFunctionsOpenType();
        digitWidth = "0123456789".Max(Width);
    }

    public bool Knows(ReadOnlySpan<char> word)
    {
        foreach (var letter in word.EnumerateRunes())
            if (!IsInvisible(letter) && !font.TryGetNominalGlyph(letter.Value, out _)) return false;
        return true;
    }

    /// <summary>Appends the glyphs of text[start..end], one em large, in the order in which they are read.</summary>
    public void Shape(string text, int start, int end, bool evenDigits, bool isReadFromRight, List<Glyph> glyphs)
    {
        using var buffer = new Buffer();
        buffer.AddUtf16(text, start, end - start);
        buffer.GuessSegmentProperties();
        buffer.Direction = isReadFromRight ? Direction.RightToLeft : Direction.LeftToRight;
        font.Shape(buffer, Features);
        var positions = buffer.GetGlyphPositionSpan();
        var infos = buffer.GetGlyphInfoSpan();
        for (var i = 0; i < infos.Length; i++)
        {
            var index = (int)infos[i].Cluster;
            var glyph = new Glyph
            {
                Id = (ushort)infos[i].Codepoint, Face = this, Index = index,
                Advance = positions[i].XAdvance / (float)Em,
                Offset = new(positions[i].XOffset / (float)Em, -positions[i].YOffset / (float)Em),
            };
            // The font pulls some capitals so close that the space before them seems to be missing, and it has no
            // narrow one, as in "1:30 PM".
            if (text[index] is ' ' or '\u202F') glyph.Advance = Width(' ');
            if (evenDigits && char.IsAsciiDigit(text[index]))
            {
                glyph.Offset.X += (digitWidth - Width(text[index])) / 2;
                glyph.Advance = digitWidth;
            }
            glyphs.Add(glyph);
        }
        if (isReadFromRight) glyphs.Reverse(glyphs.Count - infos.Length, infos.Length);
    }

    public SKFont At(float size, bool italic) => new(typeface, size)
    {
        Subpixel = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias, SkewX = italic ? -.2f : 0,
    };

    public void Dispose()
    {
        font.Dispose();
        typeface.Dispose();
    }

    /// <summary>
    /// A file on the disk is mapped into memory: reading one of 13 MB would stop the game for a moment.
    /// </summary>
    static SKTypeface? Open(Stream file) =>
        file is FileStream { Name: var path } ? SKTypeface.FromFile(path) : SKTypeface.FromStream(file);

    /// <summary>Spaces, joiners and variation selectors need no glyph.</summary>
    static bool IsInvisible(Rune letter) => Rune.IsWhiteSpace(letter) || letter.Value is >= 0xFE00 and <= 0xFE0F
        || Rune.GetUnicodeCategory(letter) is UnicodeCategory.Control or UnicodeCategory.Format;

    float Width(char letter) =>
        font.TryGetNominalGlyph(letter, out var glyph) ? font.GetHorizontalGlyphAdvance(glyph) / (float)Em : 0;
}
