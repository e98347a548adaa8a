/*
 * Wraps a layout as a picture, its size multiplied by the unit and rounded up so that no fraction
 * is lost at the edge. Paint runs the passes from back to front.
 */
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>A text to draw.</summary>
public sealed record TextPicture : Picture
{
    readonly TextLayout layout;

    public TextPicture(TextLayout layout, float unit)
        : base((int)MathF.Ceiling(layout.Size.X * unit), (int)MathF.Ceiling(layout.Size.Y * unit))
    {
        this.layout = layout;
        Unit = unit;
    }

    /// <summary>Slanted letters and accents reach a little over the edge of their lines.</summary>
    public override int Bleed => (int)MathF.Ceiling(
        (.12f * layout.Style.Size + layout.Style.Outline + 3 * layout.Style.Shadow) * layout.Scale * Unit);

    public override void Paint(Painter painter)
    {
        var pen = new TextRenderer(layout, painter);
        if (layout.Style.Shadow > 0) pen.Shadow(layout.Style.Shadow);
        // Skia draws a stroke of width 0 as a hairline, so without an outline the pass is skipped.
        if (layout.Style.Outline > 0) pen.Outline(layout.Style.Outline, layout.Style.OutlineColor);
        pen.Letters(layout.Style.Color);
    }
}
