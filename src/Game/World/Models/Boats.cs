/*
 * Builds a small sailing boat into a caller's MeshBuilder. SailBoat starts with Hull, which can
 * also be called alone for a boat without sails, then adds the mast and two cloths through Sail.
 * Rocking is separate from the mesh: it is a pure function of the seconds passed, and the caller
 * has to apply its matrix to the finished boat.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>Boats float: their y = 0 is the water. Their bow points to +z.</summary>
public static class Boats
{
    /// <summary>
    /// The leftmost matrix acts first: roll, then pitch, then lift, so the boat tilts about its own
    /// waterline before it rises. The three rates differ, which keeps the motions from falling into
    /// step.
    /// </summary>
    public static Matrix4x4 Rocking(float seconds) =>
        Matrix4x4.CreateRotationZ(.05f * MathF.Sin(seconds * 1.3f))
        * Matrix4x4.CreateRotationX(.03f * MathF.Sin(seconds * 1.7f))
        * Matrix4x4.CreateTranslation(0, .04f * MathF.Sin(seconds), 0);

    public static void SailBoat(MeshBuilder b, Rgb foresail)
    {
        Hull(b, Palette.RoofBlue);
        b.Box(0, .1f, .1f, .08f, 2.6f, .08f, Palette.WoodDark);
        Sail(b, new(0, .6f, .04f), new(.25f, .6f, -1.1f), new(0, 2.6f, .04f), Palette.White);
        Sail(b, new(.15f, .6f, 1.1f), new(0, .6f, .18f), new(0, 2.2f, .18f), foresail);
    }

    /// <summary>Rings of the same outline, from the keel up over the rim and down to the deck.</summary>
    public static void Hull(MeshBuilder b, Rgb color)
    {
        ReadOnlySpan<(float X, float Z)> outline = [(-.45f, .5f), (0, 1.3f), (.45f, .5f), (.4f, -1), (-.4f, -1)];
        ReadOnlySpan<(float Scale, float Y, Rgb Color)> rings =
        [
            (.75f, -.2f, color), (1, .36f, Palette.WoodLight), (.84f, .36f, Palette.Wood),
            (.8f, .12f, Palette.WoodLight), (0, .12f, Palette.WoodLight),
        ];
        for (var ring = 0; ring < rings.Length - 1; ring++)
            for (var i = 0; i < outline.Length; i++)
            {
                static Vector3 At((float X, float Z) corner, (float Scale, float Y, Rgb) ring) =>
                    new(corner.X * ring.Scale, ring.Y, corner.Z * ring.Scale);
                var from = outline[i];
                // The modulus closes the outline, joining corner 4 back to corner 0. The 5 is the
                // outline's length, so a new corner needs a new number here.
                var to = outline[(i + 1) % 5];
                var low = rings[ring];
                var high = rings[ring + 1];
                // A strip takes its lower ring's colour. The last ring has scale 0, so the deck's
                // quads narrow to triangles that meet in the middle.
                b.Quad(At(from, low), At(to, low), At(to, high), At(from, high), low.Color);
            }
    }

    /// <summary>A cloth seen from both sides.</summary>
    static void Sail(MeshBuilder b, Vector3 tack, Vector3 clew, Vector3 head, Rgb color)
    {
        b.Tri(tack, clew, head, color);
        // The same corners in the opposite winding, so this triangle faces the other way.
        b.Tri(clew, tack, head, color);
    }
}
