using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui;

/// <summary>A plate in a season's colours, strewn with its pattern.</summary>
sealed class SeasonBackdrop(SeasonBackground background) : UiNode
{
    protected override Picture Look(int width, int height) => new Strewn(width, height, background);

    sealed record Strewn(int Width, int Height, SeasonBackground Background) : Picture(Width, Height)
    {
        const float Radius = 33, IconSize = 54, Step = 132;

        public override void Paint(Painter painter)
        {
            var (box, canvas) = (painter.Box, painter.Canvas);
            painter.Fill(box, Radius, new(SKColor.Parse(Background.Top), SKColor.Parse(Background.Bottom)));
            if (Background.Pattern == "") return;

            using var faint = new SKPaint { Color = Palette.White.WithAlpha(56) };
            using var outline = new SKRoundRect(box, Radius);
            canvas.SaveLayer(faint);
            canvas.ClipRoundRect(outline, antialias: true);
            for (var row = 0; row * Step / 2 < box.Height; row++)
                for (var x = row % 2 * Step / 2; x < box.Width; x += Step)
                    painter.Icon(Background.Pattern, SKRect.Create(x, row * Step / 2, IconSize, IconSize));
            canvas.Restore();
        }
    }
}
