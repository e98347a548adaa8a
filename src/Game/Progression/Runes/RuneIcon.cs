/*
 * Draws a rune's strokes in two layers, one blurred and one sharp, and colours both through the
 * tint of the node that holds them. Show hands the rune to both layers, and each makes a
 * SignPicture that paints in white. RuneAnimations fades the blurred layer alone, so the sharp
 * sign stays readable while the light is out.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Progression.Runes;

/// <summary>The sign of a rune in its colour, before the light that it gives while it runs.</summary>
sealed class RuneIcon : UiNode
{
    readonly Strokes glow = new(blur: 15), strokes = new(blur: 0);

    public RuneIcon(float size)
    {
        (Width, Height) = (size * .42f, size * .5f);
        Align = Align.Center;
        Children = [glow, strokes];
        RuneAnimations = Add(new RuneAnimations(glow));
    }

    public RuneAnimations RuneAnimations { get; }

    public void Show(RuneType rune)
    {
        glow.Rune = strokes.Rune = rune;
        ApplyColor(SKColor.Parse(rune.IconColor));
    }

    public void ApplyColor(SKColor color) => Tint = new(color);

    sealed class Strokes(float blur) : UiNode
    {
        public RuneType? Rune { get; set => SetLook(ref field, value); }

        protected override Picture? Look(int width, int height) =>
            Rune is null ? null : new SignPicture(Rune, blur, width, height);
    }

    sealed record SignPicture(RuneType Rune, float Blur, int Width, int Height) : Picture(Width, Height)
    {
        const float Thickness = 13;

        /// <summary>
        /// The margin grows with the blur: before Unit it is 13 for the sharp layer and 13 + 3 * 15
        /// = 58 for the glow.
        /// </summary>
        public override int Bleed => (int)((Thickness + 3 * Blur) * Unit);

        public override void Paint(Painter painter)
        {
            using var soft = Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Blur) : null;
            // White leaves the colour to the tint. The blurred line is also wider, 13 + 1.5 * 15 =
            // 35.5 against 13.
            using var paint = new SKPaint
            {
                Color = Palette.White, StrokeWidth = Thickness + 1.5f * Blur, StrokeCap = SKStrokeCap.Round,
                IsAntialias = true, MaskFilter = soft,
            };
            foreach (var stroke in Rune.Strokes)
                painter.Canvas.DrawLine(Point(stroke[0], stroke[1]), Point(stroke[2], stroke[3]), paint);

            // Stroke coordinates run from the centre with y upwards: (0, 0) is the middle of the
            // box, and (0, 1) comes out at y = 0.
            SKPoint Point(double x, double y) =>
                new(painter.Box.MidX * (1 + (float)x), painter.Box.MidY * (1 - (float)y));
        }
    }
}

/// <summary>Lights a rune's glow, lets it pulse, or puts it out. Each animation replaces the one before.</summary>
sealed class RuneAnimations(UiNode glow) : Component
{
    public void PlayEntryLoopAnimation()
    {
        Tween.PunchScale(Object, new(.35f), .6f);
        Tween.Fade(glow, 1, .6f, from: 0).OnEnd(PlayLoopAnimation);
    }

    /// <summary>
    /// Begins at 1, where the entry's fade ends, so the light doesn't jump between the two.
    /// </summary>
    public void PlayLoopAnimation() => Tween.Fade(glow, .45f, 1.2f, Ease.InOutQuad, from: 1).Repeat(backAndForth: true);

    public void PlayExitAnimation() => Tween.Fade(glow, 0, .4f);

    protected override void OnCreated() => glow.Opacity = 0;
}
