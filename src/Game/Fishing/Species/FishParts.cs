using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Fishing.Species;

/// <summary>The pieces and patterns that sea creatures share.</summary>
static class FishParts
{
    public static bool Stripes(float along, float count, float share = .4f) => along * count % 1 < share;

    public static bool Spotted(float along, float up, float count) =>
        MathF.Sin(along * count * MathF.PI * 1.3f) * MathF.Sin(up * count * .9f + 1) > .6f;

    public static void Blob(MeshBuilder b, Vector3 at, Vector3 radii, Rgb color) =>
        b.At(at.X, at.Y, at.Z).Stretched(radii.X, radii.Y, radii.Z).Ball(0, 0, 0, 1, color, 1, 18, 12);

    public static void Eye(MeshBuilder b, Vector3 at, float size)
    {
        Blob(b, at, new(size), Palette.White);
        Blob(b, at + new Vector3(-.1f, 0, at.Z < 0 ? -.55f : .55f) * size, new(size * .62f), Palette.Ink);
    }

    /// <summary>A leg or an arm through some joints, tapering from one radius to the other.</summary>
    public static void Limb(MeshBuilder b, Rgb color, float from, float to, params ReadOnlySpan<Vector3> joints)
    {
        var radius = from;
        Blob(b, joints[0], new(radius), color);
        for (var i = 1; i < joints.Length; i++)
        {
            var next = float.Lerp(from, to, i / (joints.Length - 1f));
            var (start, way) = (joints[i - 1], joints[i] - joints[i - 1]);
            b.At(start.X, start.Y, start.Z, MathF.Atan2(way.X, way.Z))
                .Pitched(MathF.Atan2(new Vector2(way.X, way.Z).Length(), way.Y))
                .Cone(0, 0, 0, radius, next, way.Length(), 10, color);
            if (next > .02f) Blob(b, joints[i], new(next), color);
            radius = next;
        }
    }

    /// <summary>A flat piece from a point to a row of others, ribbed like a fin.</summary>
    public static void Fan(MeshBuilder b, Rgb color, Vector3 root, params ReadOnlySpan<Vector3> rim)
    {
        for (var i = 1; i < rim.Length; i++)
            b.Sheet(root, rim[i - 1], rim[i], root, color.Shaded(i % 2 == 0 ? 1 : .9f));
    }

    /// <summary>Needles along the back, spreading from forwards to backwards.</summary>
    public static void Spines(MeshBuilder b, FishShape fish, float from, float to, int count, float length, Rgb color)
    {
        for (var i = 0; i < count; i++)
        {
            var share = i / (count - 1f);
            var root = fish.At(float.Lerp(from, to, share), 1);
            Limb(b, color, .035f, .008f, root, root + Vector3.Normalize(new(share * .9f - .1f, 1, 0)) * length);
        }
    }

    /// <summary>A lower jaw full of teeth, hanging open towards -x.</summary>
    public static void Jaw(MeshBuilder b, Rgb color)
    {
        b = b.Rolled(.25f);
        Blob(b, new(-.25f, 0, 0), new(.32f, .06f, .13f), color);
        for (var i = 0; i < 4; i++) b.Cone(-.5f + i * .1f, .02f, .05f + i * .02f, .035f, 0, .15f, 6, Palette.White);
    }
}
