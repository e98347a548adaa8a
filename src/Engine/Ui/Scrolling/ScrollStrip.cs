using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>The moving content of a scroll view. The view itself positions its children.</summary>
sealed class ScrollStrip : UiNode
{
    protected override Vector2 MeasureContent(Vector2 available) => Vector2.Zero;

    protected override void ArrangeContent(Rect content) { }

    /// <summary>Cells are added and removed while scrolling, which needs no new layout.</summary>
    protected override void ChildChanged() { }
}
