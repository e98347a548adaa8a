using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Fishing.Species;

/// <summary>All that is seen of a fish before it is caught. A shadow swims towards +z, around its own middle.</summary>
public static class FishShadows
{
    /// <summary>Just above the water, which would hide it.</summary>
    const float Lift = .03f;

    static readonly Dictionary<string, (float Length, float Width, float Beat)> Sizes = new()
    {
        ["fish/shadow-small"] = (1, .38f, 9),
        ["fish/shadow-medium"] = (1.45f, .5f, 7),
        ["fish/shadow-flat"] = (1.05f, .8f, 5),
        ["fish/shadow-long"] = (2, .32f, 6),
        ["fish/shadow-large"] = (1.9f, .68f, 5),
        ["fish/shadow-wide"] = (1.7f, 1.6f, 3),
        ["fish/shadow-giant"] = (2.8f, .85f, 3.5f),
    };

    public static IEnumerable<string> Keys => Sizes.Keys;

    /// <summary>From a shadow's middle to its mouth.</summary>
    public static float MouthOf(string key) => Sizes[key].Length / 2;

    public static string IconOf(string key) => key.Replace('/', '-');

    internal static void AddTo(ModelLibrary models)
    {
        foreach (var (key, (length, width, beat)) in Sizes)
            models.Add(key, b => Shadow(b.At(0, Lift, 0), length, width, beat));
    }

    static void Shadow(MeshBuilder b, float length, float width, float beat)
    {
        Outline(b, length, width, (.5f, 0), (.45f, .22f), (.33f, .42f), (.15f, .5f), (-.1f, .42f), (-.3f, .22f));
        foreach (var side in Parts.Sides)
        {
            Vector3 At(float x, float z) => new(side * (width * .45f + x * length), 0, z * length);
            b.Sheet(At(0, .22f), At(.15f, .02f), At(0, .06f), At(0, .22f), Palette.FishShadow);
        }
        b.At(0, 0, -.24f * length).Moving(
            seconds => Matrix4x4.CreateRotationY(.35f * MathF.Sin(seconds * beat)),
            tail => Outline(tail, length, Math.Min(width, length * .4f), (.04f, .28f), (-.2f, .1f), (-.42f, .5f)));
    }

    /// <summary>A flat shape from front to rear, given by its half width at each place, both as shares.</summary>
    static void Outline(MeshBuilder b, float length, float width, params ReadOnlySpan<(float Z, float X)> edge)
    {
        Vector3 At((float Z, float X) place, float side) => new(side * place.X * width, 0, place.Z * length);
        for (var i = 1; i < edge.Length; i++)
            b.Quad(At(edge[i - 1], -1), At(edge[i - 1], 1), At(edge[i], 1), At(edge[i], -1), Palette.FishShadow);
    }
}
