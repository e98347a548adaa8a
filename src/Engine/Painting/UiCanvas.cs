using System.Numerics;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>What the interface is drawn with, from back to front. Everything that shares a texture goes to the screen in one call.</summary>
public sealed class UiCanvas(PictureCache pictures)
{
    static readonly Rect Everywhere = new(-1e6f, -1e6f, 2e6f, 2e6f);

    readonly Stack<Rect> clips = new([Everywhere]);
    readonly QuadClipper clipper = new();
    Corner[] corners = new Corner[4096];
    int count, calls;
    ITexture? texture;

    /// <summary>Of the last frame.</summary>
    public int DrawCalls { get; private set; }

    public PaintedPicture Find(Picture picture) => pictures.Find(picture);

    /// <summary>
    /// Draws a picture with <paramref name="place"/> leading from its pixels to the window's. One that is neither turned
    /// nor scaled lands on whole pixels and stays sharp.
    /// </summary>
    /// <param name="part">Only this part of the picture; where it reaches the picture's edge, the bleed belongs to it.</param>
    public void Draw(PaintedPicture picture, Matrix3x2 place, Tint tint, Rect? part = null)
    {
        var source = picture.Source;
        if (tint.IsInvisible || source.Texture is null) return;
        Use(source.Texture);
        var bleed = source.Bleed;
        var (left, right) = (0f, (float)picture.Width);
        var (top, bottom) = (-(float)bleed, (float)picture.Height + bleed);
        if (part is { } shown)
        {
            (left, right) = (MathF.Max(shown.X, 0), MathF.Min(shown.Right, picture.Width));
            if (shown.Y > 0) top = shown.Y;
            if (shown.Bottom < picture.Height) bottom = shown.Bottom;
        }
        if (left <= 0) left = -bleed;
        if (right >= picture.Width) right = picture.Width + bleed;
        var pen = new Pen(Sharp(place), ColorOf(tint), tint.Greyness,
            new(source.Corner.X + bleed, source.Corner.Y + bleed), top, bottom);

        if (source == picture)
        {
            Add(pen, left, right, left, right);
            return;
        }
        // The two ends as they are, and the middle column between them as wide as it must be.
        var end = source.Width / 2;
        var shift = picture.Width - source.Width;
        if (left < end) Add(pen, left, MathF.Min(end, right), left, MathF.Min(end, right));
        var (from, to) = (MathF.Max(left, end), MathF.Min(right, end + 1 + shift));
        if (from < to) Add(pen, from, to, end + .5f, end + .5f);
        from = MathF.Max(left, to);
        if (from < right) Add(pen, from, right, from - shift, right - shift);
    }

    /// <summary>Draws any other texture, such as a model's portrait. A negative size in <paramref name="texels"/> flips it.</summary>
    public void Draw(ITexture other, Rect texels, Matrix3x2 place, Tint tint)
    {
        if (tint.IsInvisible) return;
        Use(other);
        var size = Vector2.Abs(texels.Size);
        Add(new(Vector2.Zero, size), texels, Sharp(place), ColorOf(tint), tint.Greyness);
    }

    /// <summary>A plain rectangle of the window.</summary>
    public void Fill(Rect window, SKColor color, Tint tint)
    {
        if (tint.IsInvisible || window.IsEmpty) return;
        Use(pictures.WhiteTexture(texture));
        Add(window, new(AtlasPage.White.X, AtlasPage.White.Y, 0, 0), Matrix3x2.Identity,
            ColorOf(tint.Over(new(color))), tint.Greyness);
    }

    /// <summary>Until <see cref="PopClip"/>, nothing is drawn outside this rectangle of the window and those around it.</summary>
    public void PushClip(Rect window) => clips.Push(clips.Peek().Within(window));

    public void PopClip() => clips.Pop();

    /// <summary>Puts everything on the screen.</summary>
    public void EndFrame()
    {
        Flush();
        texture = null;
        (DrawCalls, calls) = (calls, 0);
        pictures.EndFrame();
    }

    readonly record struct Pen(Matrix3x2 Place, SKColor Color, float Greyness, Vector2 Origin, float Top, float Bottom);

    void Add(Pen pen, float left, float right, float texelLeft, float texelRight) => Add(
        new(left, pen.Top, right - left, pen.Bottom - pen.Top),
        new(pen.Origin.X + texelLeft, pen.Origin.Y + pen.Top, texelRight - texelLeft, pen.Bottom - pen.Top),
        pen.Place, pen.Color, pen.Greyness);

    void Add(Rect box, Rect texels, Matrix3x2 place, SKColor color, float greyness)
    {
        if (count + QuadClipper.MostCorners > corners.Length) Array.Resize(ref corners, corners.Length * 2);
        Corner At(float x, float y) => new(
            Vector2.Transform(box.Position + box.Size * new Vector2(x, y), place),
            texels.Position + texels.Size * new Vector2(x, y), color, greyness);
        var quad = corners.AsSpan(count);
        (quad[0], quad[1], quad[2], quad[3]) = (At(0, 0), At(1, 0), At(1, 1), At(0, 1));
        count += clipper.Clip(quad, clips.Peek());
    }

    void Use(ITexture next)
    {
        if (texture == next) return;
        Flush();
        texture = next;
    }

    void Flush()
    {
        if (count > 0 && texture is not null)
        {
            pictures.Textures.Draw(texture, corners.AsSpan(0, count));
            calls++;
        }
        count = 0;
    }

    static SKColor ColorOf(Tint tint) =>
        tint.Color.WithAlpha((byte)MathF.Round(tint.Color.Alpha * Math.Clamp(tint.Opacity, 0, 1)));

    /// <summary>Lays pixel on pixel where that is possible: unless something is scaled, or turned by less than a quarter.</summary>
    static Matrix3x2 Sharp(Matrix3x2 place)
    {
        var whole = new Matrix3x2(MathF.Round(place.M11), MathF.Round(place.M12), MathF.Round(place.M21),
            MathF.Round(place.M22), MathF.Round(place.M31), MathF.Round(place.M32));
        return MathF.Abs(whole.GetDeterminant()) == 1 && IsNear(place.M11, whole.M11) && IsNear(place.M12, whole.M12)
            && IsNear(place.M21, whole.M21) && IsNear(place.M22, whole.M22) ? whole : place;
    }

    static bool IsNear(float a, float b) => MathF.Abs(a - b) < 1e-3f;
}
