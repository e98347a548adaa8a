using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>
/// Measures and lays out texts with the typefaces of the game. Layouts that were asked for lately are kept.
/// </summary>
public sealed class Fonts(IAssets assets) : IDisposable
{
    const int MostKept = 2000;

    /// <summary>By weight, and one that knows more letters.</summary>
    static readonly string[] All = ["Fredoka-Medium", "Fredoka-SemiBold", "Fredoka-Bold", "MPlusRounded-Bold"];

    /// <summary>Knows nearly every letter there is, but draws them with coarse pixels.</summary>
    const string LastResort = "UnifontEX";

    readonly Dictionary<string, FontFace> faces = [];
    readonly InstalledFonts installed = new();
    readonly Dictionary<(RichText, TextStyle, TextConstraints), TextLayout> layouts = [];

    public TextLayout LayOut(RichText text, TextStyle style) => LayOut(text, style, TextConstraints.Endless);

    public TextLayout LayOut(RichText text, TextStyle style, TextConstraints room)
    {
        if (layouts.TryGetValue((text, style, room), out var known)) return known;
        if (layouts.Count >= MostKept) layouts.Clear();
        return layouts[(text, style, room)] = new TextFitter(text, style, new(this, style)).Fit(room);
    }

    public void Dispose()
    {
        foreach (var face in faces.Values) face.Dispose();
        installed.Dispose();
    }

    /// <summary>The game's typeface that knows all of a word, if there is one.</summary>
    internal FontFace? FaceFor(ReadOnlySpan<char> word, Weight weight, bool bold)
    {
        var face = MainFace(weight, bold);
        if (face.Knows(word)) return face;
        var fallback = Load(All[^1]);
        return fallback.Knows(word) ? fallback : null;
    }

    /// <summary>
    /// For one letter with its marks: the game's own, else one of this machine, else the last resort.
    /// </summary>
    internal FontFace? FaceForLetter(ReadOnlySpan<char> letter, Weight weight, bool bold)
    {
        if ((FaceFor(letter, weight, bold) ?? installed.FaceFor(letter)) is { } face) return face;
        var lastResort = Load(LastResort);
        return lastResort.Knows(letter) ? lastResort : null;
    }

    internal FontFace MainFace(Weight weight, bool bold) => Load(All[Math.Min((int)weight + (bold ? 1 : 0), 2)]);

    /// <summary>Any other one will do for a face that is missing or damaged.</summary>
    FontFace Load(string name)
    {
        if (faces.TryGetValue(name, out var face)) return face;
        return faces[name] = Read(name) ?? All.Select(Read).FirstOrDefault(other => other is not null)
            ?? throw new FileNotFoundException("All typefaces are missing from the assets: build the game again.");
    }

    FontFace? Read(string name)
    {
        using var file = assets.Open($"fonts/{name}.ttf");
        try
        {
            if (file is not null) return new(file);
        }
        catch (InvalidDataException)
        {
        }
        Log.Warning<Fonts>($"The typeface {name} is missing or damaged.");
        return null;
    }
}
