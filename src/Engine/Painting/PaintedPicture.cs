namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>Where the pixels of a picture are.</summary>
public sealed class PaintedPicture
{
    internal PaintedPicture(Picture picture) => (Width, Height, Bleed) = (picture.Width, picture.Height, picture.Bleed);

    /// <summary>In window pixels, without the bleed.</summary>
    public int Width { get; }

    public int Height { get; }

    public int Bleed { get; }

    internal ITexture? Texture { get; set; }

    /// <summary>Top left of the bleed within the texture.</summary>
    internal (int X, int Y) Corner { get; set; }

    internal long LastUsed { get; set; }
}
