/*
 * Draws each sign by stroking one path twice, first wide and dark, then narrower and white, so the
 * dark shows as a rim. Lines gives the strokes as shares of the size, and AddLine scales them into
 * the path.
 */
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>
/// Down has no case of its own in Lines and gets the default one, as would any new shape without a
/// case.
/// </summary>
public enum SignShape { Cross, Tick, Plus, Minus, Left, Right, Up, Down, Rise, Fall, Turn }

/// <summary>A sign drawn with a few thick strokes, white with a rim in a dark shade of what it stands on.</summary>
public sealed record Sign(SignShape Shape, int Size, SKColor On) : Picture(Size, Size)
{
    /// <summary>Shares of its size.</summary>
    const float Stroke = .2f, Rim = .32f;

    public override void Paint(Painter painter)
    {
        using var shape = new SKPathBuilder();
        // All strokes go into one path; drawn one by one, the rim of the second would cross the
        // white of the first.
        foreach (var line in Lines(Shape)) AddLine(shape, line, painter.Box.Width);
        using var path = shape.Detach();
        using var paint = new SKPaint
        {
            Color = On.Shaded(.55f), IsAntialias = true, Style = SKPaintStyle.Stroke,
            StrokeWidth = Rim * painter.Box.Width, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
        };
        painter.Canvas.DrawPath(path, paint);
        paint.Color = Palette.White;
        // At a width of 100 the strokes are 32 and 20 wide, which leaves a rim of 6 on each side.
        paint.StrokeWidth = Stroke * painter.Box.Width;
        painter.Canvas.DrawPath(path, paint);
    }

    static void AddLine(SKPathBuilder shape, ReadOnlySpan<float> line, float size)
    {
        // Needs at least one point and an even count of numbers.
        shape.MoveTo(line[0] * size, line[1] * size);
        for (var i = 2; i < line.Length; i += 2) shape.LineTo(line[i] * size, line[i + 1] * size);
    }

    /// <summary>Points as shares of the size: x, y, x, y …</summary>
    static float[][] Lines(SignShape shape) => shape switch
    {
        SignShape.Cross => [[.24f, .24f, .76f, .76f], [.76f, .24f, .24f, .76f]],
        SignShape.Tick => [[.2f, .52f, .42f, .74f, .8f, .28f]],
        SignShape.Plus => [[.5f, .2f, .5f, .8f], [.2f, .5f, .8f, .5f]],
        SignShape.Minus => [[.2f, .5f, .8f, .5f]],
        SignShape.Left => [[.62f, .22f, .34f, .5f, .62f, .78f]],
        SignShape.Right => [[.38f, .22f, .66f, .5f, .38f, .78f]],
        SignShape.Up => [[.22f, .62f, .5f, .34f, .78f, .62f]],
        SignShape.Rise => [[.5f, .2f, .5f, .8f], [.24f, .46f, .5f, .2f, .76f, .46f]],
        SignShape.Fall => [[.5f, .2f, .5f, .8f], [.24f, .54f, .5f, .8f, .76f, .54f]],
        SignShape.Turn => [Arc(.3f, from: .1f, to: 4.3f), [.4f, .04f, .58f, .21f, .41f, .4f]],
        _ => [[.22f, .38f, .5f, .66f, .78f, .38f]],
    };

    /// <summary>Clockwise around the middle, in radians from the right.</summary>
    static float[] Arc(float radius, float from, float to) => [.. Enumerable.Range(0, 13).SelectMany(i =>
    {
        // Thirteen points make 12 straight pieces. From .1 to 4.3 each spans .35 radians, and as y
        // grows downwards, rising angles run clockwise.
        var (sin, cos) = MathF.SinCos(from + (to - from) * i / 12);
        return (float[])[.5f + radius * cos, .52f + radius * sin];
    })];
}
