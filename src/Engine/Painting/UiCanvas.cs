using System.Numerics;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>
/// What the interface is drawn with, from back to front. Everything that shares a texture goes to the screen in one
/// call.
/// </summary>
public sealed class UiCanvas(PictureCache pictures)
{
    static readonly Rect Everywhere = new(-1e6f, -1e6f, 2e6f, 2e6f);

    readonly Stack<Rect> clips = new([Everywhere]);
    readonly QuadClipper clipper = new();
    QuadVertex[] corners = new QuadVertex[4096];
    int count, calls;
    ITexture? texture;

    /// <summary>Of the last frame.</summary>
    public int DrawCalls { get; private set; }

    public PaintedPicture Find(Picture picture) => pictures.Find(picture);

    /// <summary>
    /// Draws a picture with <paramref name="place"/> leading from its pixels to the window's. One that is neither
    /// turned nor scaled lands on whole pixels and stays sharp.
    /// </summary>
    /// <param name="part">
    /// Only this part of the picture; where it reaches the picture's edge, the bleed belongs to it.
    /// </param>
    public void Draw(PaintedPicture picture, Matrix3x2 place, Tint tint, Rect? part = null)
    {
        var source = picture.Source;
        if (tint.IsInvisible || source.Texture is null) return;
        Use(source.Texture);
        place = Sharp(place);
        var shown = picture.Visible(part);
        var origin = new Vector2(source.Corner.X, source.Corner.Y) + new Vector2(source.Bleed + PictureCache.Gap);

        // A stretched picture has two ends as they are and between them its middle column, as wide as it must be.
        var middle = source.Width / 2;
        var missing = picture.Width - source.Width;
        if (missing == 0)
        {
            Columns(shown.X, shown.Right, 0, 1);
            return;
        }
        Columns(shown.X, middle, 0, 1);
        Columns(middle, middle + 1 + missing, middle + .5f, 0);
        Columns(middle + 1 + missing, shown.Right, -missing, 1);

        // Columns of the picture, taken from the texel column (x × step + first).
        void Columns(float from, float to, float first, float step)
        {
            (from, to) = (MathF.Max(from, shown.X), MathF.Min(to, shown.Right));
            if (from >= to) return;
            var texels = new Rect(from * step + first, shown.Y, (to - from) * step, shown.Height);
            Add(new(from, shown.Y, to - from, shown.Height), texels.Moved(origin), place, tint);
        }
    }

    /// <summary>
    /// Draws any other texture, such as a model's portrait. A negative size in <paramref name="texels"/> flips it.
    /// </summary>
    public void Draw(ITexture other, Rect texels, Matrix3x2 place, Tint tint)
    {
        if (tint.IsInvisible) return;
        Use(other);
        var size = Vector2.Abs(texels.Size);
        Add(new(Vector2.Zero, size), texels, Sharp(place), tint);
    }

    /// <summary>A plain rectangle of the window.</summary>
    public void Fill(Rect window, SKColor color, Tint tint)
    {
        if (tint.IsInvisible || window.IsEmpty) return;
        Use(pictures.WhiteTexture(texture));
        Add(window, new(AtlasPage.White, Vector2.Zero), Matrix3x2.Identity, tint.Over(new(color)));
    }

    /// <summary>
    /// Until <see cref="PopClip"/>, nothing is drawn outside this rectangle of the window and those around it.
    /// </summary>
    public void PushClip(Rect window) => clips.Push(clips.Peek().Within(window));

    public void PopClip() => clips.Pop();

    /// <summary>Puts everything on the screen.</summary>
    public void EndFrame()
    {
        Flush();
        texture = null;
        // A node that threw while drawing may have left a clip behind.
        while (clips.Count > 1) clips.Pop();
        DrawCalls = calls;
        calls = 0;
        pictures.EndFrame();
    }

    void Add(Rect box, Rect texels, Matrix3x2 place, Tint tint)
    {
        if (count + QuadClipper.MostCorners > corners.Length) Array.Resize(ref corners, corners.Length * 2);
        var color = tint.Color.WithAlpha((byte)MathF.Round(tint.Color.Alpha * Math.Clamp(tint.Opacity, 0, 1)));
        var quad = corners.AsSpan(count);
        (quad[0], quad[1], quad[2], quad[3]) = (At(0, 0), At(1, 0), At(1, 1), At(0, 1));
        count += clipper.Clip(quad, clips.Peek());

        QuadVertex At(float x, float y) => new(
            Vector2.Transform(box.Position + box.Size * new Vector2(x, y), place),
            texels.Position + texels.Size * new Vector2(x, y), color, tint.Greyness, tint.Flash);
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

    /// <summary>
    /// Lays pixel on pixel where that is possible: unless something is scaled, or turned by less than a quarter.
    /// </summary>
    static Matrix3x2 Sharp(Matrix3x2 place)
    {
        var whole = new Matrix3x2(MathF.Round(place.M11), MathF.Round(place.M12), MathF.Round(place.M21),
            MathF.Round(place.M22), MathF.Round(place.M31), MathF.Round(place.M32));
        return MathF.Abs(whole.GetDeterminant()) == 1 && IsNear(place.M11, whole.M11) && IsNear(place.M12, whole.M12)
            && IsNear(place.M21, whole.M21) && IsNear(place.M22, whole.M22) ? whole : place;
    }

    static bool IsNear(float a, float b) => MathF.Abs(a - b) < 1e-3f;
}
