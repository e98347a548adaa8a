/*
 * Draws a wheel of rays that fade towards the rim, and keeps it turning. Update changes only the
 * node's rotation, while the picture from Look depends on nothing but the size, so the turning
 * asks for no other picture.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Ui.Effects;

/// <summary>Slowly turning rays behind something that deserves them.</summary>
public sealed class SunRays : UiNode, IUpdated
{
    /// <summary>Radians a second.</summary>
    const float Speed = .25f;

    float turn;

    public SunRays(float size) => (Width, Height) = (size, size);

    public void Update(float delta)
    {
        // The remainder keeps the angle below one full turn, reached after about 25 seconds, so it
        // doesn't lose precision as it grows; the rays look the same there.
        turn = (turn + Speed * delta) % MathF.Tau;
        Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, turn);
    }

    protected override Picture Look(int width, int height) => new Rays(width, height);

    sealed record Rays(int Width, int Height) : Picture(Width, Height)
    {
        const int Count = 14;

        public override void Paint(Painter painter)
        {
            var middle = new SKPoint(painter.Box.MidX, painter.Box.MidY);
            var radius = painter.Box.Width / 2;
            // Nothing is left of the light at the rim, so the straight outer edges of the rays
            // don't show.
            using var light = SKShader.CreateRadialGradient(middle, radius,
                [Palette.Orange.Top.WithAlpha(230), Palette.Orange.Top.WithAlpha(110), Palette.Orange.Top.WithAlpha(0)],
                [.1f, .5f, 1], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = light, IsAntialias = true };
            using var shape = new SKPathBuilder();
            for (var i = 0; i < Count; i++)
            {
                shape.MoveTo(middle);
                // Each ray takes half of its share of the circle: of 360 / 14, or about 25.7
                // degrees, it covers 12.9, and the gap to the next is as wide.
                shape.LineTo(OnRim(i - .25f));
                shape.LineTo(OnRim(i + .25f));
                shape.Close();
            }
            using var path = shape.Detach();
            painter.Canvas.DrawPath(path, paint);

            SKPoint OnRim(float ray)
            {
                var (y, x) = MathF.SinCos(ray * MathF.Tau / Count);
                return new(middle.X + x * radius, middle.Y + y * radius);
            }
        }
    }
}
