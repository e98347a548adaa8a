namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>
/// A description of an image, compared by value: equal pictures are painted once and share their pixels. Its size is in
/// window pixels; its content is painted in layout units.
/// </summary>
public abstract record Picture(int Width, int Height)
{
    /// <summary>Window pixels per layout unit.</summary>
    public float Unit { get; init; } = 1;

    /// <summary>Window pixels around the picture that its shadow or outline needs.</summary>
    public virtual int Bleed => 0;

    /// <summary>
    /// A picture whose middle columns all look alike is painted only this wide and stretched between its two ends.
    /// All widths then share one painting.
    /// </summary>
    public virtual int NarrowestWidth => Width;

    /// <summary>For large, short-lived pictures: they would fill the shared pages, and a new page is slow.</summary>
    public virtual bool HasOwnTexture => false;

    public abstract void Paint(Painter painter);
}
