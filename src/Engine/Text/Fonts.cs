using System.Text;
using Kestrel.Tidewood.Engine.Assets;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>Measures and lays out texts with the typefaces of the game. Layouts that were asked for lately are kept.</summary>
public sealed class Fonts(IAssets assets) : IDisposable
{
    const int MostKept = 2000;

    /// <summary>For words with letters that the game's own typeface lacks.</summary>
    const string Fallback = "MPlusRounded-Bold";

    readonly Dictionary<string, FontFace> faces = [];
    readonly Dictionary<(RichText, TextStyle, TextRoom), TextLayout> layouts = [];

    public TextLayout LayOut(RichText text, TextStyle style) => LayOut(text, style, TextRoom.Endless);

    public TextLayout LayOut(RichText text, TextStyle style, TextRoom room)
    {
        if (layouts.TryGetValue((text, style, room), out var known)) return known;
        if (layouts.Count >= MostKept) layouts.Clear();
        return layouts[(text, style, room)] = new TextFitter(text, style, Shape(text, style), Ellipsis).Fit(room);
    }

    public void Dispose()
    {
        foreach (var face in faces.Values) face.Dispose();
    }

    List<Glyph> Shape(RichText text, TextStyle style)
    {
        var glyphs = new List<Glyph>(text.Text.Length);
        var start = 0;
        foreach (var run in text.Runs)
        {
            Shape(text.Text, start, start + run.Text.Length, run.Accent, style, glyphs);
            start += run.Text.Length;
        }
        return glyphs;
    }

    Glyph Ellipsis(TextStyle style, Accent accent, int index)
    {
        var glyphs = new List<Glyph>();
        Shape("…", 0, 1, accent with { Icon = null }, style, glyphs);
        return glyphs[0] with { Index = index };
    }

    /// <summary>Cuts text[start..end] into stretches that one font file can write.</summary>
    void Shape(string text, int start, int end, Accent accent, TextStyle style, List<Glyph> glyphs)
    {
        var first = glyphs.Count;
        var size = style.Size * accent.Size;
        if (accent.Icon is not null)
        {
            glyphs.Add(new() { Index = start, Accent = accent, Advance = size * TextLayout.IconSize });
            return;
        }
        var stretch = start;
        FontFace? face = null;
        for (var word = start; word < end;)
        {
            var next = NextWord(text, word, end);
            var fitting = FaceFor(text.AsSpan(word, next - word), style.Weight, accent.Bold);
            if (face is not null && fitting != face)
            {
                face.Shape(text, stretch, word, style.EvenDigits, glyphs);
                stretch = word;
            }
            (face, word) = (fitting, next);
        }
        face?.Shape(text, stretch, end, style.EvenDigits, glyphs);
        for (var i = first; i < glyphs.Count; i++)
        {
            var glyph = glyphs[i];
            var isBreak = text[glyph.Index] == '\n';
            glyphs[i] = glyph with
            {
                Accent = accent, Face = isBreak ? null : glyph.Face, Offset = glyph.Offset * size,
                Advance = isBreak ? 0 : glyph.Advance * size + style.LetterSpacing,
            };
        }
    }

    /// <summary>A word keeps one face: a single foreign letter in its middle would look like a mistake.</summary>
    FontFace FaceFor(ReadOnlySpan<char> word, Weight weight, bool bold)
    {
        var face = Load((bold ? weight + 1 : weight) switch
        {
            Weight.Light => "Fredoka-Medium",
            Weight.Normal => "Fredoka-SemiBold",
            _ => "Fredoka-Bold",
        });
        return Knows(face, word) || !Knows(Load(Fallback), word) ? face : Load(Fallback);
    }

    static bool Knows(FontFace face, ReadOnlySpan<char> word)
    {
        foreach (var letter in word.EnumerateRunes())
            if (!Rune.IsWhiteSpace(letter) && !Rune.IsControl(letter) && !face.Knows(letter.Value)) return false;
        return true;
    }

    static int NextWord(string text, int from, int end)
    {
        while (from < end && !char.IsWhiteSpace(text[from])) from++;
        while (from < end && char.IsWhiteSpace(text[from])) from++;
        return from;
    }

    FontFace Load(string name)
    {
        if (faces.TryGetValue(name, out var face)) return face;
        using var file = assets.Open($"fonts/{name}.ttf")
            ?? throw new FileNotFoundException($"The typeface {name} is missing from the assets: build the game again.");
        return faces[name] = new(file);
    }
}
