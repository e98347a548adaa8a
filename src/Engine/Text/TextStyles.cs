using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>The texts of the game's look.</summary>
public static class TextStyles
{
    public static readonly TextStyle
        Body = new(28, Palette.Ink) { Weight = Weight.Light },
        Name = new(32, Palette.Ink),
        Small = new(26, Palette.InkSoft),
        Number = new(32, Palette.Ink) { EvenDigits = true },
        Count = new(23, Palette.White);

    /// <summary>White letters with a dark rim in the colour of the plate they stand on.</summary>
    public static TextStyle On(Gradient plate, float size = 34) => new(size, Palette.White)
    {
        Outline = 1.5f + .05f * size, OutlineColor = plate.Bottom.Shaded(.55f),
    };
}
