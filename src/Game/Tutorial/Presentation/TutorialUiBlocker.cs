using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Pointer;

namespace Kestrel.Tidewood.Game.Tutorial.Presentation;

/// <summary>
/// Dims the window and takes the pointer, but for a hole over one control. It is only there while that control is.
/// </summary>
sealed class TutorialUiBlocker : UiNode, IUpdated, IPressable
{
    /// <summary>Layout units that the hole is larger than the control, on each side.</summary>
    const float ClickThroughWidgetSizeOffset = 12;

    readonly UiNode top = new Shade(), bottom = new Shade(), left = new Shade(), right = new Shade();
    UiNode? target;
    Rect hole;

    public TutorialUiBlocker()
    {
        Name = "tutorial blocker";
        Children = [top, bottom, left, right];
    }

    /// <param name="newTarget">Null blocks everything.</param>
    public void Show(UiNode? newTarget)
    {
        target = newTarget;
        Update(0);
    }

    public void Update(float delta)
    {
        var isThere = target is null or { IsEnabled: true };
        foreach (var side in (ReadOnlySpan<UiNode>)[top, bottom, left, right]) side.Active = isThere;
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
        var open = hole.Within(content);
        top.Arrange(content with { Height = open.Y - content.Y });
        bottom.Arrange(new(content.X, open.Bottom, content.Width, content.Bottom - open.Bottom));
        left.Arrange(new(content.X, open.Y, open.X - content.X, open.Height));
        right.Arrange(new(open.Right, open.Y, content.Right - open.Right, open.Height));
    }

    Rect Around(UiNode control) =>
        (control.WindowBounds * (1 / Get<UiRoot>().Unit)).Grown(ClickThroughWidgetSizeOffset);

    sealed class Shade : UiNode
    {
        public Shade() => BlocksPointer = true;

        protected override void DrawSelf(UiCanvas canvas, Tint tint, float unit) =>
            canvas.Fill(WindowBounds, Palette.Dim, tint);
    }
}
