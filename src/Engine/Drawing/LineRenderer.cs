using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>A line through points of the world, drawn as a ribbon that faces the camera.</summary>
public sealed class LineRenderer : Component
{
    /// <summary>A line that has only moved keeps its model.</summary>
    const float SameShape = .001f;

    readonly ModelObject ribbon = new() { Still = false };
    readonly Effects effects = new();
    Vector3[] shape = [];

    /// <summary>In world units.</summary>
    public float Width { get; init; } = .12f;

    public Rgb Color { get; init; } = Rgb.White;

    public Appearance Material
    {
        get => effects.Appearance;
        set => effects.Appearance = value;
    }

    public int PositionCount => shape.Length;

    public Vector3 GetPosition(int index) => ribbon.Position + shape[index];

    public void SetPositions(ReadOnlySpan<Vector3> points)
    {
        if (!points.IsEmpty) ribbon.Position = points[0];
        if (HasShapeOf(points)) return;
        shape = new Vector3[points.Length];
        for (var i = 0; i < points.Length; i++) shape[i] = points[i] - points[0];
        if (IsEnabled) ribbon.Model = Build();
    }

    /// <summary>The ribbon stands at the root, because the points don't move with this object.</summary>
    protected override void OnCreated() => Stage.Root.Add(ribbon).Add(effects);

    protected override void OnEnabled() => ribbon.Model = Build();

    protected override void OnDisabled() => ribbon.Model = null;

    protected override void OnDestroyed() => ribbon.Destroy();

    bool HasShapeOf(ReadOnlySpan<Vector3> points)
    {
        if (points.Length != shape.Length) return false;
        for (var i = 0; i < points.Length; i++)
            if (Vector3.Distance(points[i] - points[0], shape[i]) > SameShape) return false;
        return true;
    }

    Model? Build()
    {
        if (shape.Length < 2) return null;
        var forward = Get<WorldCamera>().Forward;
        var vertices = new List<Vertex>();
        for (var i = 1; i < shape.Length; i++)
        {
            Vector3 from = shape[i - 1], to = shape[i], fromSide = Side(i - 1), toSide = Side(i);
            foreach (var corner in (ReadOnlySpan<Vector3>)
                     [from - fromSide, to + toSide, to - toSide, from - fromSide, from + fromSide, to + toSide])
                vertices.Add(new(corner, Vector3.UnitY, Color, 0));
        }
        return new([.. vertices]);

        Vector3 Side(int at)
        {
            var side = Vector3.Cross(forward, shape[Math.Min(at + 1, shape.Length - 1)] - shape[Math.Max(at - 1, 0)]);
            return side == Vector3.Zero ? side : Vector3.Normalize(side) * Width / 2;
        }
    }
}
