/*
 * Draws pictures through a UiCanvas onto a surface of 100 x 60 and judges the pixels that come
 * out. The helper Draw plays one whole frame, from clearing to EndFrame, and only then do Seen,
 * Tinted and Pixels read the surface. Most checks use a red square on black, so the red channel
 * alone tells what was drawn. The test for allocations uses a cache and canvas of its own, with
 * textures that aren't looked at.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Tests.Painting;

public sealed class UiCanvasTests : IDisposable
{
    readonly GameLoop loop = new();
    readonly SkiaTextures screen = new(100, 60);
    readonly UiCanvas canvas;

    public UiCanvasTests() => canvas = new(new(screen, new(new FolderAssets(""), loop)));

    public void Dispose()
    {
        screen.Dispose();
        loop.Dispose();
    }

    [Fact]
    public void Pictures_lie_on_whole_pixels()
    {
        // Both ways of rounding: 20.4 goes down to 20 and 9.6 up to 10, while the size stays 10 x
        // 10.
        Draw(new Square(10), Matrix3x2.CreateTranslation(20.4f, 9.6f), Tint.None);
        Assert.Equal("20,10 10x10", Seen());
    }

    [Fact]
    public void Clips_lie_within_each_other()
    {
        // The square covers 20 to 30 across and 10 to 20 down. The first clip ends at x = 25 and
        // the second begins at 22,12, which leaves 22 to 25 and 12 to 20.
        Draw(new Square(10), Matrix3x2.CreateTranslation(20, 10), Tint.None, new(0, 0, 25, 60), new(22, 12, 50, 50));
        Assert.Equal("22,12 3x8", Seen());
    }

    [Fact]
    public void A_turned_picture_is_clipped_as_well()
    {
        // Turned about its corner first and moved afterwards, the square is a diamond from 40,0
        // down to about 40,57. The clip lies wholly inside it, so exactly the clip must be seen.
        var turned = Matrix3x2.CreateRotation(MathF.PI / 4) * Matrix3x2.CreateTranslation(40, 0);
        Draw(new Square(40), turned, Tint.None, new Rect(30, 20, 10, 20));
        Assert.Equal("30,20 10x20", Seen());
    }

    [Fact]
    public void A_tint_multiplies_fades_and_greys()
    {
        // The square is pure red on black: a white tint keeps it, and half the red or half the
        // opacity both end at 128.
        Assert.Equal(new SKColor(255, 0, 0), Tinted(new(SKColors.White)));
        Assert.Equal(new SKColor(128, 0, 0), Tinted(new(new(128, 255, 255))));
        Assert.Equal(new SKColor(128, 0, 0), Tinted(Tint.Faded(.5f)));
        // Full grey turns red into .2 + .25, .2 + .23 and .2 + .2 of 255, rounded to 115, 110 and
        // 102.
        Assert.Equal(new SKColor(115, 110, 102), Tinted(Tint.Grey));
        // Opacities multiply: .5 * .5 = .25.
        Assert.Equal(Tint.Faded(.25f), Tint.Faded(.5f).Over(Tint.None, .5f));
    }

    [Fact]
    public void A_stretched_plate_looks_like_one_of_that_width()
    {
        var plate = new Plate(90, 30, Plates.Button(Palette.Blue, 10)) { Unit = .5f };
        // Otherwise nothing would be stretched and the comparison would prove nothing.
        Assert.True(plate.NarrowestWidth < plate.Width);
        Draw(plate, Matrix3x2.CreateTranslation(5, 10), Tint.None);
        var stretched = Pixels();

        // Whole is a different record with a fixed size, so it is painted anew at full width
        // rather than stretched.
        Draw(new Whole(plate) { Unit = .5f }, Matrix3x2.CreateTranslation(5, 10), Tint.None);
        var whole = Pixels();
        Assert.All(stretched.Zip(whole), pair => Assert.InRange(Difference(pair.First, pair.Second), 0, 3));
    }

    [Fact]
    public void A_still_frame_allocates_nothing_and_needs_one_draw_call()
    {
        using var pictures = new PictureCache(new NoTextures(), new(new FolderAssets(""), loop));
        var still = new UiCanvas(pictures);
        // Made once outside Frame, since creating the records there would count as allocations.
        Picture[] shown = [new Plate(90, 30, Plates.Card), new Plate(200, 30, Plates.Pill), new Square(20)];
        void Frame()
        {
            still.Fill(new(0, 0, 50, 50), Palette.Dim, Tint.None);
            still.PushClip(new(0, 0, 50, 50));
            foreach (var picture in shown) still.Draw(still.Find(picture), Matrix3x2.CreateRotation(1), Tint.Grey);
            still.PopClip();
            still.EndFrame();
        }
        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 0; i < 100; i++) Frame();
        }));
        // The fill is unclipped and the pictures are clipped, yet neither that nor the change of
        // picture may split the batch.
        Assert.Equal(1, still.DrawCalls);
    }

    SKColor Tinted(Tint tint)
    {
        // Placed at the origin, so pixel 0 lies within the square.
        Draw(new Square(10), Matrix3x2.Identity, tint);
        return Pixels()[0];
    }

    void Draw(Picture picture, Matrix3x2 place, Tint tint, params Rect[] clips)
    {
        // The surface keeps its pixels between frames, and tests that draw twice would see the
        // first picture too.
        screen.Canvas.Clear(SKColors.Black);
        foreach (var clip in clips) canvas.PushClip(clip);
        canvas.Draw(canvas.Find(picture), place, tint);
        foreach (var _ in clips) canvas.PopClip();
        canvas.EndFrame();
    }

    /// <summary>What encloses all that isn't black.</summary>
    string Seen()
    {
        var pixels = Pixels();
        // Turns an index into a place by the surface's width of 100. The threshold leaves out
        // faint pixels at soft edges.
        var seen = Enumerable.Range(0, pixels.Length).Where(i => pixels[i].Red > 128)
            .Select(i => (X: i % 100, Y: i / 100)).ToArray();
        // Throws if nothing was bright enough, which fails the test. The largest places are
        // inclusive, hence the + 1 in the sizes.
        var (x, y) = (seen.Min(at => at.X), seen.Min(at => at.Y));
        return $"{x},{y} {seen.Max(at => at.X) + 1 - x}x{seen.Max(at => at.Y) + 1 - y}";
    }

    SKColor[] Pixels()
    {
        using var image = screen.Snapshot();
        using var bitmap = SKBitmap.FromImage(image);
        return bitmap.Pixels;
    }

    /// <summary>
    /// The largest gap in any colour channel; alpha isn't compared.
    /// </summary>
    static int Difference(SKColor a, SKColor b) =>
        Math.Max(Math.Abs(a.Red - b.Red), Math.Max(Math.Abs(a.Green - b.Green), Math.Abs(a.Blue - b.Blue)));

    sealed record Square(int Size) : Picture(Size, Size)
    {
        public override void Paint(Painter painter) => painter.Fill(painter.Box, 0, SKColors.Red);
    }

    /// <summary>Paints a plate at its full width.</summary>
    sealed record Whole(Plate Plate) : Picture(Plate.Width, Plate.Height)
    {
        /// <summary>
        /// Has to match the plate's, as Paint hands on the same painter.
        /// </summary>
        public override int Bleed => Plate.Bleed;

        public override void Paint(Painter painter) => Plate.Paint(painter);
    }
}
