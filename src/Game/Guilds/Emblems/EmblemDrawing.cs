/*
 * Paints an emblem in layers from back to front: the patterned field, the border's rim and the
 * icon. Paint scales the canvas first, so the coordinates and widths in the other methods are in
 * units of a square with the side SvgPaths.Side, whatever the size in pixels. ToImage uses it for
 * a bitmap of its own and EmblemPicture for the interface's canvas.
 */
using Kestrel.Tidewood.Engine.Painting;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Guilds.Emblems;

/// <summary>The layers of an emblem; each may be absent. They are paths, so every size is sharp.</summary>
sealed record EmblemDrawing(EmblemIcon? Icon, EmblemBorder? Border, string? Pattern, SKColor Color, SKColor IconColor)
{
    const float RimWidth = 7, LineWidth = 11, EdgeWidth = 1.7f, IconEdgeWidth = 5;

    /// <summary>The field of a pattern that is shown by itself.</summary>
    const string Swatch = "M26 8H74Q92 8 92 26V74Q92 92 74 92H26Q8 92 8 74V26Q8 8 26 8Z";

    public void Paint(SKCanvas canvas, float side)
    {
        canvas.Save();
        canvas.Scale(side / SvgPaths.Side);
        using var outline = Parse(Border?.Outline ?? Swatch);
        // A null pattern leaves out the whole field, not just its darker parts.
        if (Pattern is not null) PaintField(canvas, outline, Pattern);
        if (Border is not null) PaintRim(canvas, outline, Border);
        if (Icon is not null) PaintIcon(canvas, Icon);
        canvas.Restore();
    }

    public SKImage ToImage(int side)
    {
        using var surface = SKSurface.Create(new SKImageInfo(side, side, SKColorType.Rgba8888, SKAlphaType.Premul));
        Paint(surface.Canvas, side);
        return surface.Snapshot();
    }

    void PaintField(SKCanvas canvas, SKPath outline, string pattern)
    {
        var colors = new Gradient(Color.Shaded(1.14f), Color.Shaded(.94f));
        canvas.Save();
        canvas.ClipPath(outline, antialias: true);
        Fill(canvas, outline, colors);
        using var darker = Parse(pattern);
        Fill(canvas, darker, colors.Shaded(.78f));
        // The rim's shadow on the field.
        canvas.Translate(0, 2);
        // The clip was set before the shift, so it stays in place and only the shadow moves down.
        // Half of its 13 units lie inside the outline, reaching 8.5 units in at the top, where the
        // rim and its edge cover 5.2.
        if (Border is not null) Stroke(canvas, outline, Palette.Shade.WithAlpha(50), RimWidth + 6);
        canvas.Restore();
    }

    static void PaintRim(SKCanvas canvas, SKPath outline, EmblemBorder border)
    {
        // The wider stroke goes first, so that 1.7 units of it remain visible on either side of
        // the rim.
        Stroke(canvas, outline, border.Rim.Bottom.Shaded(.55f), RimWidth + 2 * EdgeWidth);
        Stroke(canvas, outline, border.Rim, RimWidth);
        if (border.Bands == 0) return;
        using var measure = new SKPathMeasure(outline);
        // Each band is followed by a gap of its own length. The lifebuoy's circle is about 270
        // long, so its 4 bands and 4 gaps take about 34 each.
        var band = measure.Length / border.Bands / 2;
        // Starting one and a half bands into the dash puts the path's start in the middle of a
        // gap. As a whole number of periods fits, the end meets it there without a seam.
        using var dashes = SKPathEffect.CreateDash([band, band], band * 1.5f);
        using var paint = new SKPaint
        {
            Color = border.BandColor, IsStroke = true, StrokeWidth = RimWidth, PathEffect = dashes, IsAntialias = true,
        };
        canvas.DrawPath(outline, paint);
    }

    void PaintIcon(SKCanvas canvas, EmblemIcon icon)
    {
        // Without a border, an icon by itself takes 80 units, and one on a pattern's swatch 54.
        var size = Border?.IconSize ?? (Pattern is null ? 80 : 54);
        // Centres the icon across and puts its middle at IconY: the shield's has its top at 47 -
        // 47 / 2 = 23.5.
        canvas.Translate((SvgPaths.Side - size) / 2, (Border?.IconY ?? 50) - size / 2);
        canvas.Scale(size / SvgPaths.Side);
        var dark = Color.Shaded(.42f);
        // The dark silhouette reaches 6 units out and the light one above it 1, which leaves an
        // edge of 5. Painting the dark one completely first keeps edges from showing where areas
        // overlap.
        PaintSilhouette(canvas, icon, dark, IconEdgeWidth + 1);
        PaintSilhouette(canvas, icon, new(IconColor, IconColor.Shaded(.92f)), 1);
        using var marks = Parse(icon.Marks);
        Fill(canvas, marks, dark);
    }

    /// <param name="grown">How far it reaches beyond its paths, with round corners.</param>
    static void PaintSilhouette(SKCanvas canvas, EmblemIcon icon, Gradient colors, float grown)
    {
        foreach (var area in icon.Areas)
        {
            using var path = Parse(area);
            Fill(canvas, path, colors);
            Stroke(canvas, path, colors, 2 * grown);
        }
        using var lines = Parse(icon.Lines);
        // LineWidth already includes the first unit of growth, so lines are 11 wide when grown by
        // 1 and 21 when grown by 6, again 5 more on each side.
        Stroke(canvas, lines, colors, LineWidth + 2 * (grown - 1));
    }

    static void Fill(SKCanvas canvas, SKPath path, Gradient colors)
    {
        // The gradient spans the whole square, not the path's own bounds, so overlapping areas
        // match in colour where they meet.
        using var paint = Painter.Brush(colors, 0, SvgPaths.Side);
        canvas.DrawPath(path, paint);
    }

    static void Stroke(SKCanvas canvas, SKPath path, Gradient colors, float width)
    {
        using var paint = Painter.Brush(colors, 0, SvgPaths.Side);
        paint.IsStroke = true;
        paint.StrokeWidth = width;
        paint.StrokeCap = SKStrokeCap.Round;
        paint.StrokeJoin = SKStrokeJoin.Round;
        canvas.DrawPath(path, paint);
    }

    static SKPath Parse(string data) => SKPath.ParseSvgPathData(data);
}

sealed record EmblemPicture(EmblemDrawing Drawing, int Size) : Picture(Size, Size)
{
    public override void Paint(Painter painter) => Drawing.Paint(painter.Canvas, painter.Box.Width);
}
