namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>A picture that is ready to be drawn.</summary>
public sealed class PaintedPicture
{
    internal PaintedPicture(Picture picture, PaintedPicture? narrow)
    {
        Width = picture.Width;
        Height = picture.Height;
        Bleed = picture.Bleed;
        Source = narrow ?? this;
    }

    /// <summary>In window pixels, without the bleed.</summary>
    public int Width { get; }

    public int Height { get; }

    public int Bleed { get; }

    /// <summary>A part with the bleed where it reaches the edge; everything if no part is wanted.</summary>
    internal Rect Visible(Rect? part)
    {
        var shown = part ?? new(0, 0, Width, Height);
        var (left, top) = (shown.X <= 0 ? -Bleed : shown.X, shown.Y <= 0 ? -Bleed : shown.Y);
        var right = shown.Right >= Width ? Width + Bleed : shown.Right;
        var bottom = shown.Bottom >= Height ? Height + Bleed : shown.Bottom;
        return new(left, top, right - left, bottom - top);
    }

    /// <summary>Where its pixels are: itself, or a narrower picture that is stretched.</summary>
    internal PaintedPicture Source { get; }

    internal ITexture? Texture { get; set; }

    /// <summary>The page that <see cref="Texture"/> belongs to; none if it has a texture of its own.</summary>
    internal AtlasPage? Page { get; set; }

    /// <summary>Top left of the bleed within the texture.</summary>
    internal (int X, int Y) Corner { get; set; }

    internal long LastUsed { get; set; }

    /// <summary>How many images had arrived when it was painted, if it lacked one.</summary>
    internal int? LackedImageAt { get; set; }
}
