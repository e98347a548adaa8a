/*
 * Paints the frames of profile pictures in code. AddTo registers each entry of All under its name
 * with a callback, which makes a square image of the wanted size, sets up the canvas and runs the
 * entry's painter. The painters lay a band with Ring and repeat ornaments such as Oval and Star
 * along it with Around; what is painted later covers what came before. The middle stays
 * transparent, so that the picture under the frame shows.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Profile.Pictures;

/// <summary>The frames of profile pictures: rings, painted around the origin of a square from -50 to 50.</summary>
static class FrameIcons
{
    /// <summary>
    /// The middle of the band, not its outer edge. A ring of width 13 covers 35.5 to 48.5, and a
    /// star of radius 8 centred here just reaches the square's edge at 50.
    /// </summary>
    const float Radius = 42;

    static readonly Gradient
        Hemp = new(0xFFF0D29B, 0xFFC9975A), Silver = new(0xFFF7FAFD, 0xFFA5B2C6), Gold = new(0xFFFFE27A, 0xFFE8992A),
        Night = new(0xFF6F6BD8, 0xFF353585), Coral = new(0xFFFFB3B8, 0xFFEE7F94), Pearl = new(0xFFFFFFFF, 0xFFDCD3EC);

    static readonly (string Name, Action<SKCanvas> Paint)[] All =
    [
        ("rope-frame", Rope), ("lifebuoy-frame", Lifebuoy), ("leaf-frame", Leaves), ("silver-frame", SilverRing),
        ("beacon-frame", Beacon), ("pearl-frame", Pearls), ("starlight-frame", Starlight),
    ];

    public static void AddTo(Portraits portraits)
    {
        foreach (var (name, paint) in All)
            portraits.AddPaintedIcon(name, size =>
            {
                using var surface = SKSurface.Create(new SKImageInfo(size, size));
                // The scale comes first, so that the move by 50 counts in units and not in pixels.
                // At size 200 a point at 42 lands on (42 + 50) * 2 = 184.
                surface.Canvas.Scale(size / 100f);
                surface.Canvas.Translate(50, 50);
                paint(surface.Canvas);
                // The image stays valid after the surface is disposed on return.
                return surface.Snapshot();
            });
    }

    static void Rope(SKCanvas canvas)
    {
        Ring(canvas, 9, Hemp.Shaded(.72f));
        // The ovals are 6 thick, and at this tilt their axes lie about 6.5 apart, so a thin line
        // of the ring below shows between them.
        Around(canvas, 30, _ => Oval(canvas, 6.4f, 3, Hemp, tilt: -48));
    }

    static void Lifebuoy(SKCanvas canvas)
    {
        Ring(canvas, 13, Pearl);
        using var stripe = Stroke(13, Palette.Red);
        // The stripes start at 25, 115, 205 and 295 degrees. Each is 40 long, which centres them
        // on the diagonals and leaves 50 degrees of bare ring between two.
        for (var i = 0; i < 4; i++)
            canvas.DrawArc(new(-Radius, -Radius, Radius, Radius), 25 + i * 90, 40, false, stripe);
    }

    static void Leaves(SKCanvas canvas)
    {
        Ring(canvas, 7, Palette.Wood);
        // The tilt is -28 for even i and 28 for odd. The count must be even, or two leaves of the
        // same lean and shade would meet at the top.
        Around(canvas, 24, i => Oval(canvas, 8, 3.8f, Palette.Green.Shaded(i % 2 == 0 ? 1 : .82f), i % 2 * 56 - 28));
        Around(canvas, 6, _ => Oval(canvas, 3, 3, Palette.Red));
    }

    static void SilverRing(SKCanvas canvas)
    {
        Ring(canvas, 13, Silver.Shaded(.75f));
        Ring(canvas, 10, Silver);
        // The steps are 30 degrees, so the large stones at 0, 3, 6 and 9 sit at the top, right,
        // bottom and left.
        Around(canvas, 12, i => Oval(canvas, i % 3 == 0 ? 5 : 1.8f, i % 3 == 0 ? 5 : 1.8f, Palette.Blue));
    }

    static void Beacon(SKCanvas canvas)
    {
        // The stars come first, so that the ring covers them from 36.5 to 47.5 and mainly their
        // tips stick out.
        Around(canvas, 16, _ => Star(canvas, 8, Palette.Orange));
        Ring(canvas, 11, Gold.Shaded(.8f));
        Ring(canvas, 8, Gold);
        Around(canvas, 4, _ =>
        {
            Oval(canvas, 7, 7, Gold);
            Oval(canvas, 4.8f, 4.8f, Palette.Red);
        });
    }

    static void Pearls(SKCanvas canvas)
    {
        Ring(canvas, 12, Coral);
        Around(canvas, 20, i => Oval(canvas, i % 2 == 0 ? 5.6f : 3.2f, i % 2 == 0 ? 5.6f : 3.2f, Pearl));
    }

    static void Starlight(SKCanvas canvas)
    {
        Ring(canvas, 13, Night);
        Around(canvas, 14, i => Star(canvas, i % 2 == 0 ? 8 : 3.5f, i % 2 == 0 ? Gold : Pearl));
    }

    static void Ring(SKCanvas canvas, float width, Gradient colors)
    {
        using var paint = Stroke(width, colors);
        canvas.DrawCircle(0, 0, Radius, paint);
    }

    /// <summary>
    /// The gradient spans the whole square, so rings and stripes share one shading. The caller must
    /// dispose the paint.
    /// </summary>
    static SKPaint Stroke(float width, Gradient colors)
    {
        var paint = Painter.Brush(colors, -50, 50);
        paint.IsStroke = true;
        paint.StrokeWidth = width;
        return paint;
    }

    /// <summary>Paints ornaments at even steps on the ring, each around the origin with its top pointing out.</summary>
    static void Around(SKCanvas canvas, int count, Action<int> paint)
    {
        for (var i = 0; i < count; i++)
        {
            using var restore = new SKAutoCanvasRestore(canvas);
            // Turning before moving sends each ornament outwards in its own direction, clockwise
            // from the top: with a count of 4, i = 1 sits at the right. The canvas is restored
            // after each pass, or the turns and moves would add up.
            canvas.RotateDegrees(360f * i / count);
            canvas.Translate(0, -Radius);
            paint(i);
        }
    }

    static void Oval(SKCanvas canvas, float radiusX, float radiusY, Gradient colors, float tilt = 0)
    {
        using var restore = new SKAutoCanvasRestore(canvas);
        using var paint = Painter.Brush(colors, -radiusY, radiusY);
        canvas.RotateDegrees(tilt);
        canvas.DrawOval(0, 0, radiusX, radiusY, paint);
    }

    static void Star(SKCanvas canvas, float radius, Gradient colors)
    {
        var corners = Enumerable.Range(0, 10).Select(i =>
        {
            // Ten corners at steps of 36 degrees, from the top: even ones are tips, odd ones
            // notches. With radius 8, corner 0 is (0, -8) and corner 1 about (2.26, -3.11).
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
            var reach = i % 2 == 0 ? radius : radius * .48f;
            return new SKPoint(sin * reach, -cos * reach);
        });
        using var builder = new SKPathBuilder();
        builder.AddPoly([.. corners], close: true);
        using var outline = builder.Detach();
        using var paint = Painter.Brush(colors, -radius, radius);
        canvas.DrawPath(outline, paint);
    }
}
