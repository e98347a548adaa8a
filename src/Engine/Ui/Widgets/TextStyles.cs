using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>The few styles that all texts of the interface share.</summary>
public static class TextStyles
{
    public static readonly TextStyle
        Body = new(27, Palette.Ink) { Align = TextAlign.Center },
        Soft = Body with { Color = Palette.InkSoft },
        Heading = new(32, Palette.Ink) { Align = TextAlign.Center },
        Small = new(22, Palette.InkSoft) { Align = TextAlign.Center },
        Note = Small with { Size = 24, Align = TextAlign.Left },
        Number = new(31, Palette.Ink) { EvenDigits = true, Align = TextAlign.Center };

    /// <summary>For amounts that the player lacks: red in a white rim, which stands out on every colour.</summary>
    public static TextStyle Lacking(float size) => new(size, Palette.Lacking)
    {
        Outline = 2 + size * .06f, OutlineColor = Palette.White, Align = TextAlign.Center,
    };

    /// <summary>In a dark shade of a colour: for what shall stand out on a light plate.</summary>
    public static TextStyle Tinted(Gradient colors, float size = 31) =>
        Number with { Size = size, Color = colors.Bottom.Shaded(.8f) };

    /// <summary>White with a rim in a dark shade of what it stands on: for buttons, titles and badges.</summary>
    public static TextStyle On(Gradient colors, float size) => new(size, Palette.White)
    {
        Outline = 1.5f + size * .05f, OutlineColor = colors.Bottom.Shaded(.55f), Align = TextAlign.Center,
    };
}
