using System.Text;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>The typefaces of this machine, for the scripts and emoji that the game's own lack.</summary>
sealed class InstalledFonts : IDisposable
{
    /// <summary>Other people choose the letters, so what is remembered of them needs an end.</summary>
    const int MostKept = 10_000;

    readonly Dictionary<Rune, FontFace?> byLetter = [];
    readonly Dictionary<SKTypeface, FontFace> faces = [];
    Lazy<SKTypeface?>[]? files;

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

    /// <summary>Our Skia has no fontconfig, so on Linux the files are asked one by one.</summary>
    SKTypeface? Find(Rune letter) => SKFontManager.Default.MatchCharacter(letter.Value)
        ?? (files ??= ListFiles()).Select(file => file.Value).FirstOrDefault(typeface => Knows(typeface, letter));

    static bool Knows(SKTypeface? typeface, Rune letter)
    {
        if (typeface is null) return false;
        using var font = new SKFont(typeface);
        return font.ContainsGlyph(letter.Value);
    }

    /// <summary>Bold sans-serif faces first, as they suit the game's. Each is opened when it is first asked.</summary>
    static Lazy<SKTypeface?>[] ListFiles()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders = ["/usr/share/fonts", "/usr/local/share/fonts", $"{home}/.local/share/fonts"];
        var everywhere = new EnumerationOptions { RecurseSubdirectories = true };
        return
        [
            .. from folder in folders.Where(Directory.Exists)
               from path in Directory.EnumerateFiles(folder, "*", everywhere)
               where Path.GetExtension(path) is ".ttf" or ".otf" or ".ttc"
               let name = Path.GetFileName(path)
               orderby name.Contains("Sans") descending, name.Contains("Bold") descending, name.Length, name
               select new Lazy<SKTypeface?>(() => SKTypeface.FromFile(path)),
        ];
    }

    FontFace FaceOf(SKTypeface typeface) =>
        faces.TryGetValue(typeface, out var face) ? face : faces[typeface] = new(typeface);
}
