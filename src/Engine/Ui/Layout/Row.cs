using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>Children side by side; what they leave over goes to those that grow.</summary>
public class Row : Line
{
    protected override Vector2 Turned(Vector2 size) => size;
}

/// <summary>Children one below the other; what they leave over goes to those that grow.</summary>
public class Column : Line
{
    protected override Vector2 Turned(Vector2 size) => new(size.Y, size.X);
}

/// <summary>Rows and columns alike. Inside, x runs along the line; <see cref="Turned"/> changes between that and the screen.</summary>
public abstract class Line : UiNode
{
    public float Spacing { get; set => Set(ref field, value); }

    /// <summary>Where the children gather if nobody grows.</summary>
    public Align Gather { get; set => Set(ref field, value); } = Align.Start;

    protected abstract Vector2 Turned(Vector2 size);

    protected override Vector2 MeasureContent(Vector2 available)
    {
        var room = Turned(available);
        var (length, breadth) = (0f, 0f);
        foreach (var child in Placed)
        {
            var size = Turned(child.MeasureWithMargin(Turned(new(MathF.Max(0, room.X - length), room.Y))));
            length += size.X + Spacing;
            breadth = MathF.Max(breadth, size.Y);
        }
        return Turned(new(MathF.Max(0, length - Spacing), breadth));
    }

    protected override void ArrangeContent(Rect content)
    {
        var room = Turned(content.Size);
        var (fixedLength, growth, count) = (0f, 0f, 0);
        foreach (var child in Placed)
        {
            count++;
            growth += child.Grow;
            if (child.Grow == 0) fixedLength += Turned(child.MeasureWithMargin(Turned(room))).X;
        }
        var left = MathF.Max(0, room.X - fixedLength - Spacing * Math.Max(0, count - 1));
        var at = growth > 0 ? 0 : Gather switch { Align.Center => left / 2, Align.End => left, _ => 0 };
        foreach (var child in Placed)
        {
            var length = child.Grow > 0 ? left * child.Grow / growth : Turned(child.MeasureWithMargin(Turned(room))).X;
            var corner = content.Position + Turned(new Vector2(at, 0));
            child.ArrangeWithMargin(new(corner, Turned(new(length, room.Y))));
            at += length + Spacing;
        }
    }
}
