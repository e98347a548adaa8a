/*
 * Covers the window with four shades that leave a hole over the target, and lays a rim into that
 * hole. Show sets the target, and Update measures the hole again as the target moves or goes out
 * of sight. Only a changed hole leads to Relayout, after which ArrangeContent fits shades and rim
 * around it. The hole is kept in layout units, while the bounds of controls are in pixels.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Tutorial.Presentation;

/// <summary>
/// Dims the window and takes the pointer, but for a hole over one control. It is only there while that control is, and
/// keeps it in sight of its list: scrolled away, it would leave nothing to press.
/// </summary>
sealed class TutorialUiBlocker : UiNode, IUpdated, IPressable
{
    /// <summary>Layout units that the hole is larger than the control, on each side.</summary>
    const float ClickThroughWidgetSizeOffset = 12;

    readonly UiNode top = new Shade(), bottom = new Shade(), left = new Shade(), right = new Shade();
    readonly UiNode rim = new Rim();
    UiNode? target;
    Rect hole;

    public TutorialUiBlocker()
    {
        Name = "tutorial blocker";
        Children = [top, bottom, left, right, rim];
    }

    /// <param name="newTarget">Null blocks everything.</param>
    public void Show(UiNode? newTarget)
    {
        target = newTarget;
        Update(0);
    }

    public void Update(float delta)
    {
        // With no target the shades stay on. With a target out of sight they go off, so that the
        // player isn't locked out by a hole that leads nowhere.
        var isThere = target is null or { IsInSight: true };
        foreach (var side in (ReadOnlySpan<UiNode>)[top, bottom, left, right]) side.Active = isThere;
        if (target is not null && isThere) ScrollView.BringIntoSight(target);
        var next = target is null || !isThere ? default : Around(target);
        if (next == hole) return;
        hole = next;
        Relayout();
    }

    public void OnPress(PointerEvent pointer) => Get<IAudioService>().Play("blocked");

    public void OnRelease(PointerEvent pointer) { }

    protected override void OnEnabled()
    {
        Update(0);
        Tween.Fade(this, 1, .2f, from: .01f);
    }

    protected override void ArrangeContent(Rect content)
    {
        // In a content of 1000 by 600 at the origin, a hole at (100, 200) of 300 by 50 gives a top
        // 200 high, a bottom 350 high from 250 on, a left 100 wide and a right 600 wide. An empty
        // hole at the origin leaves it all to the bottom shade.
        var open = hole.Within(content);
        top.Arrange(content with { Height = open.Y - content.Y });
        bottom.Arrange(new(content.X, open.Bottom, content.Width, content.Bottom - open.Bottom));
        left.Arrange(new(content.X, open.Y, open.X - content.X, open.Height));
        right.Arrange(new(open.Right, open.Y, content.Right - open.Right, open.Height));
        rim.Arrange(open);
    }

    /// <summary>In whole pixels, so that no line shows where the shades meet.</summary>
    Rect Around(UiNode control)
    {
        var unit = Get<UiRoot>().Unit;
        var open = control.WindowBounds.Grown(ClickThroughWidgetSizeOffset * unit);
        // Both corners are rounded, not the size, so the far edge is on a whole pixel too: from
        // 77.3 to 185.8 becomes 77 to 186, which is 109 wide.
        var corner = Vector2.Round(open.Position);
        return new Rect(corner, Vector2.Round(open.Position + open.Size) - corner) * (1 / unit);
    }

    sealed class Shade : UiNode
    {
        public Shade() => BlocksPointer = true;

        protected override void DrawSelf(UiCanvas canvas, Tint tint, float unit) =>
            canvas.Fill(WindowBounds, Palette.Dim, tint);
    }

    /// <summary>Rounds the corners of the hole.</summary>
    sealed class Rim : UiNode
    {
        protected override Picture Look(int width, int height) => new Opening(width, height);
    }

    sealed record Opening(int Width, int Height) : Picture(Width, Height)
    {
        const float Radius = 45, Line = 6;

        /// <summary>
        /// Room for two rounded corners and one pixel between them: 91 at a Unit of 1.
        /// </summary>
        public override int NarrowestWidth => 2 * (int)MathF.Ceiling(Radius * Unit) + 1;

        public override void Paint(Painter painter)
        {
            var box = painter.Box;
            var radius = MathF.Min(Radius, MathF.Min(box.Width, box.Height) / 2);
            using var paint = new SKPaint { Color = Palette.Dim, IsAntialias = true };
            using var inside = new SKRoundRect(box, radius);
            painter.Canvas.Save();
            // Leaves only the corners outside the rounding to be dimmed. The clip must be lifted
            // before the line is drawn, as that lies inside.
            painter.Canvas.ClipRoundRect(inside, SKClipOperation.Difference, antialias: true);
            painter.Canvas.DrawRect(box, paint);
            painter.Canvas.Restore();
            paint.Color = Palette.White;
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = Line;
            // A stroke lies half on each side of its path, so moving the path in by 3 keeps the
            // whole line of 6 within the box.
            inside.Deflate(Line / 2, Line / 2);
            painter.Canvas.DrawRoundRect(inside, paint);
        }
    }
}
