using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>Two corners as shares of a rectangle: (0, 0) is its top left, (1, 1) its bottom right.</summary>
public readonly record struct Anchors(Vector2 AnchorMin, Vector2 AnchorMax);

/// <summary>Gives its children only the share of its room that lies between its anchors.</summary>
public sealed class AnchoredArea : UiNode
{
    public Anchors Anchors { get; set => Set(ref field, value); } = new(Vector2.Zero, Vector2.One);

    protected override void ArrangeContent(Rect content) => base.ArrangeContent(new(
        content.Position + content.Size * Anchors.AnchorMin, content.Size * (Anchors.AnchorMax - Anchors.AnchorMin)));
}
