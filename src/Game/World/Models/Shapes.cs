using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>Shapes and turns that the mesh builder lacks.</summary>
public static class Shapes
{
    /// <summary>The signs of x and z at the four corners of a square.</summary>
    public static readonly (float X, float Z)[] Corners = [(-1, -1), (1, -1), (-1, 1), (1, 1)];

    /// <summary>What stands upright in the result leans towards -x.</summary>
    public static MeshBuilder Rolled(this MeshBuilder b, float angle) => b.At(Matrix4x4.CreateRotationZ(angle));

    /// <summary>What stands upright in the result leans towards +z; at a quarter turn, a cone is a wheel.</summary>
    public static MeshBuilder Pitched(this MeshBuilder b, float angle = MathF.PI / 2) =>
        b.At(Matrix4x4.CreateRotationX(angle));

    public static MeshBuilder Stretched(this MeshBuilder b, float x, float y, float z) =>
        b.At(Matrix4x4.CreateScale(x, y, z));

    /// <summary>The builder of one of several things that stand in a circle, each along its own +x.</summary>
    public static MeshBuilder Around(this MeshBuilder b, float index, int count) =>
        b.At(0, 0, 0, index * MathF.Tau / count);

    /// <summary>A round body from the bottom up, given by its radius at each height.</summary>
    public static void Turned(this MeshBuilder b, Rgb color, params ReadOnlySpan<(float Y, float Radius)> outline)
    {
        const int Sides = 28;
        for (var i = 1; i < outline.Length; i++)
        {
            var (low, high) = (outline[i - 1], outline[i]);
            b.Cone(0, low.Y, 0, low.Radius, high.Radius, high.Y - low.Y, Sides, color);
        }
    }

    /// <summary>A pole or a rope between two points.</summary>
    public static void Rod(this MeshBuilder b, Vector3 from, Vector3 to, float radius, Rgb color, int sides = 5)
    {
        var way = to - from;
        var pitch = MathF.Atan2(new Vector2(way.X, way.Z).Length(), way.Y);
        b.At(from.X, from.Y, from.Z, MathF.Atan2(way.X, way.Z)).Pitched(pitch)
            .Cone(0, 0, 0, radius, radius, way.Length(), sides, color);
    }

    /// <summary>A quad that can be seen from both sides.</summary>
    public static void Sheet(this MeshBuilder b, Vector3 p, Vector3 q, Vector3 r, Vector3 s, Rgb color)
    {
        b.Quad(p, q, r, s, color);
        b.Quad(s, r, q, p, color);
    }

    /// <summary>A leaf that rises along +x and droops at its tip.</summary>
    public static void Frond(this MeshBuilder b, float length, float width, Rgb color)
    {
        Vector3 rib = new(length * .5f, length * .24f, 0), tip = new(length, -length * .1f, 0);
        Vector3 left = rib + new Vector3(0, -width * .3f, width / 2), right = left with { Z = -left.Z };
        b.Sheet(default, left, tip, rib, color);
        b.Sheet(default, rib, tip, right, color.Shaded(1.1f));
    }

    /// <summary>Turns round and round about y, by so many radians a second.</summary>
    public static void Turning(this MeshBuilder b, float speed, Action<MeshBuilder> shape) =>
        b.Moving(seconds => Matrix4x4.CreateRotationY(seconds * speed), shape);

    /// <summary>Swings to and fro about x, like what hangs from a beam.</summary>
    public static void Swinging(this MeshBuilder b, float reach, float speed, Action<MeshBuilder> shape) =>
        b.Moving(seconds => Matrix4x4.CreateRotationX(reach * MathF.Sin(seconds * speed)), shape);
}
