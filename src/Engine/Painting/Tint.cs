using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>How a finished picture is changed while it is drawn; nothing is painted again for it.</summary>
/// <param name="Color">Multiplies the picture's colours.</param>
/// <param name="Opacity">0 invisible, 1 as painted.</param>
/// <param name="Greyness">0 in colour, 1 in warm grey.</param>
/// <param name="Flash">0 as painted, 1 white.</param>
public readonly record struct Tint(SKColor Color, float Opacity = 1, float Greyness = 0, float Flash = 0)
{
    public static readonly Tint None = new(SKColors.White);

    /// <summary>For what is locked or can't be had.</summary>
    public static readonly Tint Grey = new(SKColors.White, Greyness: 1);

    public bool IsInvisible => Opacity <= 0 || Color.Alpha == 0;

    public static Tint Faded(float opacity) => new(SKColors.White, opacity);

    /// <summary>This tint laid over everything in an object, on top of the object's own.</summary>
    public Tint Over(Tint own, float opacity = 1)
    {
        var color = own.Color == SKColors.White ? Color
            : Color == SKColors.White ? own.Color
            : Product(Color, own.Color);
        var greyness = 1 - (1 - Greyness) * (1 - own.Greyness);
        return new(color, Opacity * own.Opacity * opacity, greyness, MathF.Max(Flash, own.Flash));
    }

    static SKColor Product(SKColor a, SKColor b)
    {
        static byte Times(byte x, byte y) => (byte)((x * y + 127) / 255);
        return new(Times(a.Red, b.Red), Times(a.Green, b.Green), Times(a.Blue, b.Blue), Times(a.Alpha, b.Alpha));
    }
}
