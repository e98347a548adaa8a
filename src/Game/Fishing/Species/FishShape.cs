using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;
using static Kestrel.Tidewood.Game.Fishing.Species.FishParts;

namespace Kestrel.Tidewood.Game.Fishing.Species;

/// <summary>
/// A fish seen from its side: the nose at x = -1, the root of the tail at x = 1. Places on it are given as "along",
/// from 0 at the nose to 1 at the tail, and "up", from -1 at the belly to 1 at the back.
/// </summary>
sealed record FishShape(Rgb Back, Rgb Belly)
{
    const int Slices = 44, Sides = 28;

    /// <summary>From the middle, where the body is largest.</summary>
    public float Height { get; init; } = .34f;
    public float Width { get; init; } = .17f;

    /// <summary>How far along the body is largest.</summary>
    public float Widest { get; init; } = .38f;

    /// <summary>0.5 is a round head, 1 a pointed one.</summary>
    public float Pointed { get; init; } = .65f;

    /// <summary>The body's size at the tail, as a share of its largest.</summary>
    public float TailRoot { get; init; } = .22f;

    /// <summary>How far the body winds up and down, as that of an eel.</summary>
    public float Winding { get; init; }

    public Rgb? Fins { get; init; }

    /// <summary>A fork of 1 is cut in to the root, 0 straight, below 0 a round fan.</summary>
    public (float Length, float Spread, float Fork) Tail { get; init; } = (.45f, .36f, .5f);

    /// <summary>Those of negative height are under the belly.</summary>
    public (float From, float To, float Height)[] Crests { get; init; } = [(.33f, .6f, .2f), (.65f, .8f, -.12f)];

    public float EyeSize { get; init; } = .085f;

    /// <summary>The colour at "along" and "up"; null = the plain one.</summary>
    public Func<float, float, Rgb?>? Pattern { get; init; }

    /// <summary>Whatever else it has: a sword, a lamp, teeth.</summary>
    public Action<MeshBuilder, FishShape>? Extras { get; init; }

    /// <summary>A place on the skin of the side that faces +z.</summary>
    public Vector3 At(float along, float up) => Skin(along, MathF.Asin(up));

    public void Build(MeshBuilder b)
    {
        for (var slice = 0; slice < Slices; slice++)
            for (var side = 0; side < Sides; side++)
            {
                float front = slice / (float)Slices, rear = (slice + 1f) / Slices;
                float low = side * MathF.Tau / Sides, high = (side + 1) * MathF.Tau / Sides;
                b.Quad(Skin(front, low), Skin(rear, low), Skin(rear, high), Skin(front, high),
                    ColorAt((front + rear) / 2, MathF.Sin((low + high) / 2)));
            }
        AddTail(b);
        foreach (var crest in Crests) AddCrest(b, crest);
        var eye = At(Math.Min(.14f, Widest * .45f), .3f);
        var fin = At(.3f, -.3f);
        foreach (var side in Parts.Sides)
        {
            Eye(b, eye with { Z = side * (eye.Z - EyeSize * .3f) }, EyeSize);
            var root = fin with { Z = side * fin.Z };
            Vector3 Tip(float x, float y) => root + new Vector3(x, y, side * .3f) * Math.Min(.36f, Height);
            Fan(b, FinColor, root, Tip(.9f, .1f), Tip(.9f, -.25f), Tip(.65f, -.55f));
        }
        Extras?.Invoke(b, this);
    }

    Rgb FinColor => Fins ?? Back;

    Rgb ColorAt(float along, float up) =>
        Pattern?.Invoke(along, up) ?? Belly.Mixed(Back, Math.Clamp(.55f + up * 1.4f, 0, 1));

    Vector3 Skin(float along, float angle)
    {
        var size = along < Widest
            ? MathF.Pow(Math.Max(0, 1 - MathF.Pow(1 - along / Widest, 2)), Pointed)
            : float.Lerp(TailRoot, 1, .5f + .5f * MathF.Cos(MathF.PI * (along - Widest) / (1 - Widest)));
        return Spine(along) + new Vector3(0, MathF.Sin(angle) * Height, MathF.Cos(angle) * Width) * size;
    }

    Vector3 Spine(float along) => new(2 * along - 1, Winding * MathF.Sin(along * 9 + .8f), 0);

    void AddTail(MeshBuilder b)
    {
        var rim = new Vector3[11];
        for (var i = 0; i < rim.Length; i++)
        {
            var up = i / 5f - 1;
            var reach = Tail.Fork < 0 ? 1 + Tail.Fork * up * up : 1 - Tail.Fork * (1 - MathF.Abs(up));
            rim[i] = Spine(1) + new Vector3(Tail.Length * reach, Tail.Spread * up, 0);
        }
        Fan(b, FinColor, Spine(.92f), rim);
    }

    /// <summary>A fin that rises steeply and falls off towards the tail.</summary>
    void AddCrest(MeshBuilder b, (float From, float To, float Height) crest)
    {
        var ribs = Math.Max(4, (int)((crest.To - crest.From) * 28));
        Vector3 Root(int rib) => At(float.Lerp(crest.From, crest.To, rib / (float)ribs), MathF.Sign(crest.Height));
        Vector3 Tip(int rib) => Root(rib) + new Vector3(MathF.Abs(crest.Height) * .45f, crest.Height, 0)
            * (rib == 0 ? 0 : 1 - .75f * MathF.Pow((rib - 1f) / (ribs - 1), 1.5f));
        for (var rib = 0; rib < ribs; rib++)
            b.Sheet(Root(rib), Root(rib + 1), Tip(rib + 1), Tip(rib), FinColor.Shaded(rib % 2 == 0 ? 1 : .9f));
    }
}
