using Kestrel.Tidewood.Engine.Assets;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>Measures and lays out texts with the typefaces of the game. Layouts that were asked for lately are kept.</summary>
public sealed class Fonts(IAssets assets) : IDisposable
{
    const int MostKept = 2000;

    readonly Dictionary<string, FontFace> faces = [];
    readonly Dictionary<(RichText, TextStyle, TextRoom), TextLayout> layouts = [];

    public TextLayout LayOut(RichText text, TextStyle style) => LayOut(text, style, TextRoom.Endless);

    public TextLayout LayOut(RichText text, TextStyle style, TextRoom room)
    {
        if (layouts.TryGetValue((text, style, room), out var known)) return known;
        if (layouts.Count >= MostKept) layouts.Clear();
        return layouts[(text, style, room)] = new TextFitter(text, style, new(this, style)).Fit(room);
    }

    public void Dispose()
    {
        foreach (var face in faces.Values) face.Dispose();
    }

    /// <summary>A word keeps one face: a single foreign letter in its middle would look like a mistake.</summary>
    internal FontFace FaceFor(ReadOnlySpan<char> word, Weight weight, bool bold)
    {
        var face = Load((bold ? weight + 1 : weight) switch
        {
            Weight.Light => "Fredoka-Medium",
            Weight.Normal => "Fredoka-SemiBold",
            _ => "Fredoka-Bold",
        });
        if (face.Knows(word)) return face;
        var fallback = Load("MPlusRounded-Bold");
        return fallback.Knows(word) ? fallback : face;
    }

    FontFace Load(string name)
    {
        if (faces.TryGetValue(name, out var face)) return face;
        using var file = assets.Open($"fonts/{name}.ttf")
            ?? throw new FileNotFoundException($"The typeface {name} is missing from the assets: build the game again.");
        return faces[name] = new(file);
    }
}
