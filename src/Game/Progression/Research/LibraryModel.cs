/*
 * Builds the library's mesh from simple solids and shared parts. Build lays the base, whose top is
 * at -.1 + .28 = .18, and sets hall, tower, books and bush on that height. Each of them has an
 * origin of its own through At, so it can be moved as a whole.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Progression.Research;

/// <summary>A reading hall with a domed tower, and a telescope that looks for the weather.</summary>
static class LibraryModel
{
    public static void Build(MeshBuilder b)
    {
        b.Box(0, -.1f, 0, 4.4f, .28f, 3.4f, Palette.Stone, .05f);
        var hall = b.At(-.45f, .18f, -.3f);
        hall.Box(0, 0, 0, 3, 1.8f, 2, Palette.Wall);
        Roofs.Hip(hall.At(0, 1.8f, 0), 3, .95f, 2, Palette.Plum);
        // The wall's face is at 1, half the depth of 2; .01 more keeps the door out of the same
        // plane.
        Parts.Door(hall.At(0, 0, 1.01f), Palette.Plum);
        Parts.Windows(hall.At(0, .85f, 1), 2, 2.1f, Palette.Plum);
        Parts.Windows(hall.At(-1.5f, .85f, 0, -MathF.PI / 2), 2, .9f, Palette.Plum);
        foreach (var side in Parts.Sides) hall.Cone(side * .55f, 0, 1.55f, .11f, .09f, 1.35f, 7, Palette.White);
        Roofs.Gable(hall.At(0, 1.35f, 1.25f), 1.4f, .5f, .75f, Palette.Plum, Palette.White);
        Tower(b.At(1.35f, .18f, -.3f));
        Books(b.At(1.3f, .18f, 1.2f));
        Parts.Bush(b.At(-1.8f, .18f, 1.25f), Palette.Leaf);
    }

    static void Tower(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .8f, .72f, 2.9f, 10, Palette.WallWarm);
        // Each piece starts where the one below ends: the rim at 2.9, the dome at 2.9 + .14 =
        // 3.04.
        b.Cone(0, 2.9f, 0, .86f, .86f, .14f, 10, Palette.White);
        b.Ball(0, 3.04f, 0, .72f, Palette.Teal, 1, 10, 6);
        Parts.Window(b.At(0, 1.9f, .73f), Palette.Plum, flowers: false);
        Parts.Window(b.At(.75f, 1.1f, 0, MathF.PI / 2), Palette.Plum, flowers: false);
        b.At(0, 3.2f, 0).Turning(.15f, dome => dome.Rod(Vector3.Zero, new(0, .75f, 1), .12f, Palette.Gold, 7));
    }

    static void Books(MeshBuilder b)
    {
        Rgb[] covers = [Palette.RoofBlue, Palette.RoofRed, Palette.RoofGreen];
        for (var i = 0; i < covers.Length; i++)
        {
            // A book is .04 + .12 + .04 = .2 high, which is the step from one to the next.
            var book = b.At(0, i * .2f, 0, i * .4f);
            book.Box(0, 0, 0, .8f, .04f, .6f, covers[i]);
            book.Box(0, .04f, 0, .74f, .12f, .54f, Palette.Paper);
            book.Box(0, .16f, 0, .8f, .04f, .6f, covers[i]);
        }
    }
}
