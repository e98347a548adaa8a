using System.Text;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>The typefaces of this machine, for the scripts and emoji that the game's own lack.</summary>
sealed class InstalledFonts : IDisposable
{
    /// <summary>Other people choose the letters, so what is remembered of them needs an end.</summary>
    const int MostKept = 10_000;

    readonly Dictionary<Rune, FontFace?> byLetter = [];
    readonly Dictionary<string, FontFace> byFamily = [];
    SKTypeface[]? all;

    /// <summary>Null if none knows the letter. The marks on it aren't asked for.</summary>
    public FontFace? FaceFor(ReadOnlySpan<char> letter)
    {
        Rune.DecodeFromUtf16(letter, out var first, out _);
        if (byLetter.TryGetValue(first, out var known)) return known;
        if (byLetter.Count >= MostKept) byLetter.Clear();
        return byLetter[first] = Find(first) is { } typeface ? FaceOf(typeface) : null;
    }

    public void Dispose()
    {
        foreach (var face in byFamily.Values) face.Dispose();
    }

    /// <summary>Without fontconfig, Skia lists the typefaces but can't search them by letter.</summary>
    SKTypeface? Find(Rune letter)
    {
        var fonts = SKFontManager.Default;
        if (fonts.MatchCharacter(letter.Value) is { } match) return match;
        all ??= [.. fonts.FontFamilies.Order(StringComparer.Ordinal)
            .Select(family => fonts.MatchFamily(family, SKFontStyle.Bold)).OfType<SKTypeface>()];
        return all.FirstOrDefault(typeface =>
        {
            using var font = new SKFont(typeface);
            return font.ContainsGlyph(letter.Value);
        });
    }

    FontFace FaceOf(SKTypeface typeface) => byFamily.TryGetValue(typeface.FamilyName, out var face)
        ? face
        : byFamily[typeface.FamilyName] = new(typeface);
}
