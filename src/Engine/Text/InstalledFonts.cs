using System.Text;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>The typefaces of this machine, for the scripts and emoji that the game's own lack.</summary>
sealed class InstalledFonts : IDisposable
{
    /// <summary>Other people choose the letters, so what is remembered of them needs an end.</summary>
    const int MostKept = 10_000;

    /// <summary>
    /// Our Skia has no fontconfig, so on Linux the files are asked one by one. They are found while the game starts, so
    /// that it doesn't stop for the first message in another script.
    /// </summary>
    static readonly Lazy<Task<FontFile[]>> All = new(() => Task.Run(FontFile.FindAll));

    readonly Task<FontFile[]> files = All.Value;
    readonly Dictionary<Rune, FontFace?> byLetter = [];
    readonly Dictionary<FontFile, SKTypeface?> opened = [];
    readonly Dictionary<SKTypeface, FontFace> faces = [];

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
        foreach (var face in faces.Values) face.Dispose();
    }

    SKTypeface? Find(Rune letter) => SKFontManager.Default.MatchCharacter(letter.Value)
        ?? files.Result.Where(file => file.Knows(letter)).Select(Open).OfType<SKTypeface>().FirstOrDefault();

    /// <summary>Each only once: letters join only with those of the same typeface.</summary>
    SKTypeface? Open(FontFile file) =>
        opened.TryGetValue(file, out var typeface) ? typeface : opened[file] = file.Open();

    FontFace FaceOf(SKTypeface typeface) =>
        faces.TryGetValue(typeface, out var face) ? face : faces[typeface] = new(typeface);
}
