using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>A colour, written 0xRRGGBB.</summary>
public readonly record struct Rgb(byte R, byte G, byte B)
{
    public static readonly Rgb White = 0xFFFFFF;

    public static implicit operator Rgb(int hex) => new((byte)(hex >> 16), (byte)(hex >> 8), (byte)hex);

    public static Rgb operator *(Rgb a, Rgb b) => From(a.ToVector() * b.ToVector());

    /// <summary>The same colour, darker (below 1) or lighter (above 1).</summary>
    public Rgb Shaded(float factor) => From(ToVector() * factor);

    public Rgb Mixed(Rgb other, float share) => From(Vector3.Lerp(ToVector(), other.ToVector(), share));

    /// <summary>Each channel from 0 to 1.</summary>
    public Vector3 ToVector() => new Vector3(R, G, B) / 255;

    static Rgb From(Vector3 color)
    {
        var bytes = Vector3.Clamp(color, Vector3.Zero, Vector3.One) * 255;
        return new((byte)MathF.Round(bytes.X), (byte)MathF.Round(bytes.Y), (byte)MathF.Round(bytes.Z));
    }
}
