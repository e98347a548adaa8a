/*
 * Holds the space on four sides; Size is its total per axis, so a plain 8 converts to edges of
 * size (16, 16).
 */
using System.Numerics;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>Free space around something, in layout units.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Edges(float horizontal, float vertical) : this(horizontal, vertical, horizontal, vertical) { }

    public Vector2 Size => new(Left + Right, Top + Bottom);

    public static implicit operator Edges(float all) => new(all, all, all, all);
}
