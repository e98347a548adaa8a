using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>
/// Collects the triangles of a <see cref="Model"/>. A shape's y is its base; triangles wind counter-clockwise seen from
/// outside.
/// </summary>
public sealed class MeshBuilder
{
    const float LargestSway = .25f;

    /// <summary>The camera looks down on everything: faces turned down more steeply than this are left out.</summary>
    const float LowestSeen = -.82f;

    /// <summary>Dark in the middle; here "sway" tells how dark.</summary>
    static readonly Model SoftDisc = new([.. Enumerable.Range(0, 10).SelectMany(i =>
    {
        Vertex At(Vector3 place, byte darkness) => new(place, Vector3.UnitY, 0x1A3326, darkness);
        Vector3 Rim(int at) => new(MathF.Cos(at * MathF.Tau / 10), 0, -MathF.Sin(at * MathF.Tau / 10));
        return (Vertex[])[At(default, 140), At(Rim(i), 0), At(Rim(i + 1), 0)];
    })]);

    readonly VertexList vertices;
    readonly List<ModelPart> parts;
    readonly Matrix4x4 place;
    readonly float sway, root;
    readonly bool turnsOver;

    public MeshBuilder() : this(turnsOver: false) { }

    /// <param name="turnsOver">Keeps the faces that look down, for what is also seen from the side.</param>
    public MeshBuilder(bool turnsOver) : this(new(), [], Matrix4x4.Identity, 0, 0, turnsOver) { }

    MeshBuilder(VertexList vertices, List<ModelPart> parts, Matrix4x4 place, float sway, float root, bool turnsOver)
    {
        this.vertices = vertices;
        this.parts = parts;
        this.place = place;
        this.sway = sway;
        this.root = root;
        this.turnsOver = turnsOver;
    }

    public Model ToModel() => new(vertices.Vertices, [.. parts]);

    /// <summary>A builder for the same model whose shapes are moved, turned (radians) and scaled.</summary>
    public MeshBuilder At(float x, float y, float z, float turn = 0, float scale = 1) =>
        At(Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(x, y, z));

    public MeshBuilder At(Matrix4x4 inner) => new(vertices, parts, inner * place, sway, root, turnsOver);

    /// <summary>A builder whose shapes sway in the wind, by this much per unit of height above its origin.</summary>
    public MeshBuilder Swaying(float amount = .035f) =>
        new(vertices, parts, place, amount, place.Translation.Y, turnsOver);

    /// <summary>Adds a part that moves by itself: <paramref name="motion"/> gets the seconds since the start.</summary>
    public void Moving(Func<float, Matrix4x4> motion, Action<MeshBuilder> shape, PartKind kind = PartKind.Solid)
    {
        var part = new MeshBuilder(turnsOver: true);
        shape(part);
        parts.Add(new(part.ToModel(), place, motion, kind));
    }

    /// <summary>A soft round shadow for a model that walks about.</summary>
    public void Shade(float radius) =>
        parts.Add(new(SoftDisc, Matrix4x4.CreateScale(radius) * place, _ => Matrix4x4.Identity, PartKind.Shade));

    /// <summary>Adds a model that exists already: much cheaper than building it again.</summary>
    public void Add(Model model)
    {
        vertices.Add(model, place);
        foreach (var part in model.Parts) parts.Add(part with { Place = part.Place * place });
    }

    public void Tri(Vector3 a, Vector3 b, Vector3 c, Rgb color)
    {
        a = Vector3.Transform(a, place);
        b = Vector3.Transform(b, place);
        c = Vector3.Transform(c, place);
        var normal = Vector3.Cross(b - a, c - a);
        if (normal.LengthSquared() < 1e-12f) return; // the tip of a cone has no width
        normal = Vector3.Normalize(normal);
        if (normal.Y < LowestSeen && !turnsOver) return;
        vertices.Add(Corner(a, normal, color));
        vertices.Add(Corner(b, normal, color));
        vertices.Add(Corner(c, normal, color));
    }

    Vertex Corner(Vector3 position, Vector3 normal, Rgb color)
    {
        var reach = sway * Math.Max(0, position.Y - root) / LargestSway;
        return new(position, normal, color, (byte)(255 * Math.Min(1, reach)));
    }

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Rgb color)
    {
        Tri(a, b, c, color);
        Tri(a, c, d, color);
    }

    /// <summary>A box without a bottom. Its top is smaller by <paramref name="taper"/> on each side.</summary>
    public void Box(float x, float y, float z, float width, float height, float depth, Rgb color, float taper = 0)
    {
        float left = x - width / 2, right = x + width / 2, top = y + height;
        float back = z - depth / 2, front = z + depth / 2;
        Vector3 a = new(left, y, front), b = new(right, y, front), c = new(right, y, back), d = new(left, y, back);
        Vector3 e = new(left + taper, top, front - taper), f = new(right - taper, top, front - taper);
        Vector3 g = new(right - taper, top, back + taper), h = new(left + taper, top, back + taper);
        Quad(a, b, f, e, color);
        Quad(b, c, g, f, color);
        Quad(c, d, h, g, color);
        Quad(d, a, e, h, color);
        Quad(e, f, g, h, color);
    }

    /// <summary>A round shape that ends with the radius <paramref name="top"/>: a cone, a post or a tower.</summary>
    public void Cone(float x, float y, float z, float radius, float top, float height, int sides, Rgb color)
    {
        Band(x, y, z, radius, top, height, sides, color);
        Band(x, y + height, z, top, 0, 0, sides, color);
    }

    /// <summary>A faceted ball around (x, y, z); <paramref name="squash"/> below 1 makes it flatter.</summary>
    public void Ball(float x, float y, float z, float radius, Rgb color, float squash = 1, int sides = 7, int rings = 5)
    {
        for (var ring = 0; ring < rings; ring++)
        {
            var (low, high) = (MathF.PI * ring / rings, MathF.PI * (ring + 1) / rings);
            var bottom = -MathF.Cos(low) * radius * squash;
            var top = -MathF.Cos(high) * radius * squash;
            Band(x, y + bottom, z, radius * MathF.Sin(low), radius * MathF.Sin(high), top - bottom, sides, color);
        }
    }

    void Band(float x, float y, float z, float radius, float top, float height, int sides, Rgb color)
    {
        var last = Edge(0);
        for (var i = 1; i <= sides; i++)
        {
            var next = Edge(i);
            Quad(last.Low, next.Low, next.High, last.High, color);
            last = next;
        }

        (Vector3 Low, Vector3 High) Edge(int i)
        {
            var angle = MathF.Tau * i / sides;
            var (across, forward) = (MathF.Cos(angle), MathF.Sin(angle));
            return (new(x + radius * across, y, z - radius * forward),
                new(x + top * across, y + height, z - top * forward));
        }
    }
}
