using System.Numerics;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>An upright rectangle: x to the right, y down.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public Rect(Vector2 position, Vector2 size) : this(position.X, position.Y, size.X, size.Y) { }

    public Vector2 Position => new(X, Y);

    public Vector2 Size => new(Width, Height);

    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public float Right => X + Width;

    public float Bottom => Y + Height;

    public bool IsEmpty => Width <= 0 || Height <= 0;

    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Bottom;

    /// <summary>Whether all of it lies in here, also right at the edge.</summary>
    public bool Contains(Rect other) =>
        other.X >= X && other.Y >= Y && other.Right <= Right && other.Bottom <= Bottom;

    public bool Overlaps(Rect other) => !Within(other).IsEmpty;

    /// <summary>What both have in common; empty if they don't touch.</summary>
    public Rect Within(Rect other)
    {
        var corner = Vector2.Max(Position, other.Position);
        var opposite = Vector2.Min(new(Right, Bottom), new(other.Right, other.Bottom));
        return new(corner, Vector2.Max(Vector2.Zero, opposite - corner));
    }

    public static Rect operator *(Rect rect, float factor) => new(rect.Position * factor, rect.Size * factor);

    /// <summary>Larger by <paramref name="edge"/> on each side; smaller if it is negative.</summary>
    public Rect Grown(float edge) => new(X - edge, Y - edge, Width + 2 * edge, Height + 2 * edge);

    public Rect Moved(Vector2 by) => new(Position + by, Size);

    /// <summary>The smallest upright rectangle around a rectangle that was moved, turned or scaled.</summary>
    public static Rect Around(Rect rect, Matrix3x2 place)
    {
        var a = Vector2.Transform(rect.Position, place);
        var b = Vector2.Transform(new(rect.Right, rect.Y), place);
        var c = Vector2.Transform(new(rect.X, rect.Bottom), place);
        var d = Vector2.Transform(new(rect.Right, rect.Bottom), place);
        var least = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        return new(least, Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)) - least);
    }
}
