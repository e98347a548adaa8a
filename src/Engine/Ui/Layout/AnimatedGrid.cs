using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>
/// A row of equal cells in a lower corner. An element that leaves glides out beyond that corner's side, and the others
/// close the gap. Its children are <see cref="AnimatedGridElement"/>s; those that are switched off begin outside.
/// </summary>
public sealed class AnimatedGrid : UiNode
{
    const float SamePlace = .01f;

    readonly List<AnimatedGridElement> elements = [];

    public Vector2 CellSize { get; init; } = new(126);

    /// <summary>With a Y, the cells form a stair.</summary>
    public Vector2 Spacing { get; init; }

    /// <summary>The row fills from the right edge; otherwise from the left.</summary>
    public bool FromRight { get; init; }

    /// <summary>Outside, the first element waits nearest to the edge.</summary>
    public bool FlipAnimation { get; init; }

    public Ease Ease { get; init; } = Ease.Linear;
    public float Seconds { get; init; } = 1;

    /// <summary>Towards the side where the row begins: 1 is right.</summary>
    int Outward => FromRight ? 1 : -1;

    protected override void OnCreated()
    {
        foreach (var element in Children.OfType<AnimatedGridElement>())
        {
            element.Order = elements.Count;
            elements.Add(element);
            element.SetInsideGridSilently(element.Active);
            element.IsInRow = element.Active;
            element.Opacity = element.Active ? 1 : 0;
            element.Moved += Toggle;
        }
        foreach (var element in elements) element.Position = PlaceOf(element);
    }

    protected override Vector2 MeasureContent(Vector2 available)
    {
        var count = elements.Count(element => element.IsInRow);
        return new(MathF.Max(0, count * (CellSize.X + Spacing.X) - Spacing.X), CellSize.Y);
    }

    /// <summary>All elements are laid out in the corner cell; their positions lead from there.</summary>
    protected override void ArrangeContent(Rect content)
    {
        var corner = new Vector2(FromRight ? content.Right - CellSize.X : content.X, content.Bottom - CellSize.Y);
        foreach (var child in Placed) child.Arrange(new(corner, CellSize));
    }

    void Toggle(AnimatedGridElement moved)
    {
        moved.IsInRow = !moved.IsInRow;
        moved.Active = true;
        Relayout();
        foreach (var element in elements)
        {
            var place = PlaceOf(element);
            if (element.IsMoving || Vector3.Distance(element.Position, place) > SamePlace)
                element.MoveTo(place, Seconds, Ease);
        }
    }

    Vector3 PlaceOf(AnimatedGridElement element)
    {
        var step = new Vector3(Outward * (CellSize.X + Spacing.X), -Outward * Spacing.Y, 0);
        if (element.IsInRow) return -step * elements.Take(element.Order).Count(before => before.IsInRow);
        var slot = FlipAnimation ? element.Order : elements.Count - Outward * (element.Order + 1);
        var beyondEdge = CellSize.X + (FromRight ? Padding.Right : Padding.Left);
        return new Vector3(Outward * beyondEdge, 0, 0) + step * slot;
    }
}
