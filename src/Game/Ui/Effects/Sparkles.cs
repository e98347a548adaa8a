/*
 * Keeps particles and draws each living one as a star. Emit and EmitFor add them, Update moves
 * them on, and DrawSelf draws what is still living; disabling the node clears them, so none are
 * left over when it is enabled again. The effect's own colors give way to three from the palette.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Ui.Effects;

/// <summary>Small golden stars, anywhere within this rectangle.</summary>
public sealed class Sparkles(ParticleEffect effect, Random random) : UiNode, IUpdated
{
    static readonly SKColor[] Colors = [Palette.Cream.Top, Palette.Orange.Top, Palette.White];

    readonly Particles particles = new(effect with { Colors = Colors }, random);

    public void Emit(int number, Vector2 at) => particles.Emit(number, new(at, 0));

    /// <summary>As many as the effect emits in this time.</summary>
    public void EmitFor(float seconds, Vector2 at) => particles.EmitFor(seconds, new(at, 0));

    public void Update(float delta) => particles.Advance(delta);

    protected override void OnDisabled() => particles.Clear();

    protected override void DrawSelf(UiCanvas canvas, Tint tint, float unit)
    {
        if (particles.Living.IsEmpty) return;
        // Records compare by value, so this new Star equals any earlier one, and can stand for the
        // picture that is already painted.
        var star = canvas.Find(new Star());
        var middle = Matrix3x2.CreateTranslation(-Star.Radius, -Star.Radius);
        foreach (ref readonly var particle in particles.Living)
        {
            // The star's middle was moved to the origin first, so it scales about that. The
            // picture is 64 wide: a particle of size 16 gives 16 / 32 / 2 = .25, and so a star 16
            // wide.
            var place = middle * Matrix3x2.CreateScale(particle.Size / Star.Radius / 2)
                * Matrix3x2.CreateTranslation(particle.Position.X, particle.Position.Y);
            canvas.Draw(star, place * ToWindow, tint.Over(new(particle.Color)));
        }
    }

    /// <summary>Four points with hollow sides. It is painted once and drawn in all sizes.</summary>
    sealed record Star() : Picture(2 * Radius, 2 * Radius)
    {
        public const int Radius = 32;

        public override void Paint(Painter painter)
        {
            using var shape = new SKPathBuilder();
            shape.MoveTo(Radius, 0);
            // All four curves have the middle as their control point, which pulls the sides
            // inwards between the tips.
            shape.QuadTo(Radius, Radius, 2 * Radius, Radius);
            shape.QuadTo(Radius, Radius, Radius, 2 * Radius);
            shape.QuadTo(Radius, Radius, 0, Radius);
            shape.QuadTo(Radius, Radius, Radius, 0);
            using var star = shape.Detach();
            // White, as the particle's color comes in only through the tint when the star is
            // drawn.
            using var paint = new SKPaint
            {
                Color = Palette.White, IsAntialias = true,
                Style = SKPaintStyle.StrokeAndFill, StrokeWidth = Radius * .12f,
            };
            painter.Canvas.DrawPath(star, paint);
        }
    }
}
