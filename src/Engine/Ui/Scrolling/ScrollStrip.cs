using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>What slides behind a scroll window. The window itself gives its children their places.</summary>
sealed class ScrollStrip : UiNode
{
    protected override Vector2 MeasureContent(Vector2 available) => Vector2.Zero;

    protected override void ArrangeContent(Rect content) { }

    /// <summary>Cells come and go while it scrolls; that changes nobody's size.</summary>
    protected override void ChildChanged() { }
}
