/*
 * Builds alternative looks for buildings and registers them by name in the ModelLibrary. AddTo
 * hands over one method per skin with a count of 3, and that method draws the model for the level
 * it is given, where a higher level adds height or parts. Mills and the whale also pass Moving a
 * function from seconds to a matrix and a callback that draws the moving part around its own
 * centre. Doors, windows and chimneys come from Parts, so a skin mostly supplies the body they are
 * set against.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>Other looks for workshops and the fountain.</summary>
static class WorkshopSkins
{
    /// <summary>
    /// A quarter turn, which takes a window made for the front wall round to the wall at +x.
    /// </summary>
    const float Side = MathF.PI / 2;

    /// <summary>
    /// Mostly read with a modulo, but the lollipops use Sweets[i] directly, so there must be at
    /// least as many colours as levels.
    /// </summary>
    static readonly Rgb[] Sweets = [Palette.Berry, Palette.Wheat, Palette.Teal, Palette.Plum];

    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("skin/sunflower-mill", 3, SunflowerMill);
        models.AddLevels("skin/pinwheel-mill", 3, PinwheelMill);
        models.AddLevels("skin/gingerbread", 3, Gingerbread);
        models.AddLevels("skin/cupcake", 3, Cupcake);
        models.AddLevels("skin/cheese-wheel", 3, CheeseWheel);
        models.AddLevels("skin/whale", 3, Whale);
    }

    /// <summary>A stalk in a flowerpot; its petals are the sails.</summary>
    static void SunflowerMill(MeshBuilder b, int level)
    {
        // Height of the flower's centre: 2.25, 2.6 and 2.95. The stalk, arm and flower are placed
        // from it and move up together.
        var top = 1.9f + level * .35f;
        b.Cone(0, 0, -.2f, .8f, .98f, 1.1f, 10, Palette.RoofRed);
        b.Cone(0, 1.1f, -.2f, 1.06f, 1.06f, .18f, 10, Palette.Brick);
        b.Cone(0, 1.28f, -.2f, .92f, .9f, .01f, 10, Palette.SoilDark);
        // Starts at 1.2 and is top - 1 high, so it ends at top + .2, above the arm that carries
        // the flower.
        b.Cone(0, 1.2f, -.1f, .42f, .28f, top - 1, 8, Palette.Leaf);
        b.Box(0, top - .12f, .4f, .22f, .22f, .9f, Palette.Leaf);
        Parts.Door(b.At(0, .2f, .74f), Palette.RoofGreen);
        for (var i = 0; i <= level; i++)
            b.At(0, 1.5f + i * .22f, -.1f, i * 2.6f).Ball(.62f, 0, 0, .38f, Palette.LeafLight, .25f, 6, 3);
        b.At(0, top, .92f).Moving(Turning, flower =>
        {
            flower.At(Matrix4x4.CreateScale(1, 1, .4f)).Ball(0, 0, .1f, .42f, Palette.Hair, 1, 10, 5);
            // A petal is flattened and set .78 out along x before it is turned, so twelve turns of
            // 30 degrees make a ring. The two shades keep neighbours apart.
            for (var i = 0; i < 12; i++)
                flower.At(Matrix4x4.CreateRotationZ(i * MathF.Tau / 12)).At(Matrix4x4.CreateScale(1, .42f, .14f))
                    .Ball(.78f, 0, 0, .44f, Palette.Wheat.Shaded(i % 2 == 0 ? 1 : .92f), 1, 6, 4);
        });
    }

    /// <summary>A striped tower with a child's pinwheel.</summary>
    static void PinwheelMill(MeshBuilder b, int level)
    {
        var rings = 4 + level;
        for (var i = 0; i < rings; i++)
        {
            var stripe = i % 2 == 0 ? Palette.Teal : Palette.White;
            // A ring's upper radius, .9 - i * .05, equals the next ring's lower one, so the
            // stripes join in one smooth taper.
            b.Cone(0, i * .42f, -.2f, .95f - i * .05f, .9f - i * .05f, .42f, 10, stripe);
        }
        var top = rings * .42f;
        b.Ball(0, top + .15f, -.2f, .72f, Palette.Blossom, .8f, 10, 6);
        b.Cone(0, top + .65f, -.2f, .15f, 0, .4f, 6, Palette.Wheat);
        b.Box(0, top - .25f, .55f, .12f, .12f, .7f, Palette.White);
        Parts.Door(b.At(0, .2f, .72f), Palette.Berry);
        b.At(0, top - .2f, .88f).Moving(Turning, wheel =>
        {
            wheel.Ball(0, 0, .12f, .13f, Palette.White);
            for (var i = 0; i < 8; i++)
            {
                var blade = wheel.At(Matrix4x4.CreateRotationZ(i * MathF.Tau / 8));
                // The fold lies .18 in front of the plane through the centre and tip, which gives
                // the blade its slant.
                Vector3 tip = new(1.35f, 0, 0), fold = new(.6f, .55f, .18f);
                blade.Tri(Vector3.Zero, tip, fold, Sweets[i % Sweets.Length]);
                // The same triangle with two corners swapped, so that the blade has a face towards
                // the back as well.
                blade.Tri(tip, Vector3.Zero, fold, Sweets[i % Sweets.Length]);
            }
        });
    }

    /// <summary>
    /// The minus makes it run clockwise seen from the front (+z). At .7 radians a second a turn
    /// takes about 9 seconds. Both mills use it.
    /// </summary>
    static Matrix4x4 Turning(float seconds) => Matrix4x4.CreateRotationZ(-seconds * .7f);

    /// <summary>Icing and sweets on the roof; one more lollipop with each level.</summary>
    static void Gingerbread(MeshBuilder b, int level)
    {
        var height = level < 3 ? 1.1f : 1.5f;
        var house = b.At(0, 0, -.25f);
        Houses.Body(house, 2, height, 1.5f, Palette.Wood);
        var roof = house.At(0, height + .2f, 0);
        Roofs.Gable(roof, 2, 1.1f, 1.5f, Palette.White, Palette.Wood);
        for (var i = 0; i < 15; i++)
        {
            // Whole-number division gives rows 0, 1 and 2, five sweets in each. The drop of 1.47
            // per unit of z follows the roof, which falls 1.1 over half its depth of .75: sweet 14
            // lies at z .66 and height .27.
            var z = i / 5 * .33f;
            roof.Ball(-.9f + i % 5 * .45f, 1.24f - z * 1.47f, z, .13f, Sweets[i % Sweets.Length], 1, 6, 4);
        }
        // Stacks .2 high pieces into striped corner posts. The count rounds up: a wall of 1.1
        // gives 5.5 and so 6 pieces, one of 1.5 gives 8, and the last piece rises .1 above the
        // wall.
        foreach (var x in Parts.Sides)
            for (var i = 0; i < height / .2f; i++)
                house.Cone(x, .2f + i * .2f, .75f, .1f, .1f, .2f, 6, i % 2 == 0 ? Palette.Berry : Palette.White);
        Parts.Door(b.At(.4f, .2f, .5f), Palette.Blossom);
        Parts.Window(b.At(-.4f, .58f, .5f), Palette.Blossom);
        Parts.Window(b.At(1, .58f, -.25f, Side), Palette.Blossom);
        Parts.Chimney(roof.At(-.55f, .6f, -.4f));
        for (var i = 0; i < level; i++)
        {
            b.Box(-1.15f + i * .48f, 0, 1.2f, .05f, .6f, .05f, Palette.White);
            b.At(-1.15f + i * .48f, .7f, 1.2f).At(Matrix4x4.CreateScale(1, 1, .35f)).Ball(0, 0, 0, .21f, Sweets[i]);
        }
    }

    /// <summary>One more swirl of cream with each level.</summary>
    static void Cupcake(MeshBuilder b, int level)
    {
        var cake = b.At(0, 0, -.1f);
        cake.Cone(0, 0, 0, 1.35f, 1.4f, .08f, 14, Palette.White);
        cake.Cone(0, .08f, 0, .9f, 1.1f, 1.15f, 14, Palette.Teal);
        Parts.Door(cake.At(0, .28f, 1.03f), Palette.Wood);
        Parts.Window(cake.At(1.04f, .55f, 0, Side), Palette.White);
        cake.Ball(0, 1.3f, 0, 1.2f, Palette.WoodLight, .25f, 12, 4);
        var swirl = cake.At(0, 1.55f, 0);
        // Draws level + 1 layers. The builder is replaced after each by one .44 higher and .74 as
        // large, both measured in the current layer's size, so the steps shrink too: .44, .33,
        // .24.
        for (var layer = 0; layer <= level; layer++)
        {
            swirl.Ball(0, 0, 0, 1.05f, layer % 2 == 0 ? Palette.Blossom : Palette.White, .4f, 12, 5);
            // Steps of .8 are close to an eighth of a circle; adding layer turns the dots so they
            // don't line up from one layer to the next.
            for (var i = 0; i < 8; i++)
                swirl.At(0, .2f, 0, i * .8f + layer).Ball(.9f, 0, 0, .08f, Sweets[i % Sweets.Length], 1, 5, 3);
            swirl = swirl.At(0, .44f, 0, 0, .74f);
        }
        // After the loop swirl already stands above the last layer, so the berry lands on top at
        // any level and shrinks with the cream: its radius is about .25 at level 1 and .13 at
        // level 3.
        swirl.Ball(0, .3f, 0, .45f, Palette.Berry);
        Parts.Chimney(cake.At(-.7f, 1.6f, -.45f), .8f);
    }

    /// <summary>One more wheel on the stack with each level.</summary>
    static void CheeseWheel(MeshBuilder b, int level)
    {
        var wheel = b.At(0, 0, -.1f);
        for (var layer = 0; layer <= level; layer++)
        {
            wheel.Cone(0, 0, 0, 1.25f, 1.25f, 1.1f, 14, layer % 2 == 0 ? Palette.Wheat : Palette.Berry);
            wheel.Cone(0, 1.1f, 0, 1.15f, 1.1f, .04f, 14, Palette.Wheat.Shaded(1.1f));
            // Holes go into the even, wheat-coloured layers. Counting from 1 leaves out the slot
            // at angle 0, where the door stands on the lowest wheel.
            for (var i = 1; layer % 2 == 0 && i < 11; i++)
                wheel.At(0, .25f + i % 3 * .3f, 0, i * MathF.Tau / 11).At(Matrix4x4.CreateScale(1, 1, .3f))
                    .Ball(0, 0, 4.05f, .12f + i % 2 * .05f, Palette.Carrot, 1, 6, 4);
            // The next wheel stands on this one's rind (1.1 + .04) at .64 of its size. That leaves
            // a ledge on the first wheel, where the chimney stands.
            wheel = wheel.At(0, 1.14f, 0, 0, .64f);
        }
        Parts.Door(b.At(0, .2f, 1.14f), Palette.RoofBlue);
        Parts.Chimney(b.At(-.85f, 1.1f, -.55f));
        Parts.Barrel(b.At(1.15f, 0, 1.1f));
    }

    /// <summary>Its spout gets higher with each level.</summary>
    static void Whale(MeshBuilder b, int level)
    {
        b.Cone(0, 0, 0, 1, .95f, .28f, 12, Palette.Sand);
        // A cone of height 0 is a flat disc. It lies .005 above the basin's top, so the stone
        // doesn't cover the water.
        b.Cone(0, .285f, 0, .82f, .82f, 0, 12, Palette.Glass);
        b.At(Matrix4x4.CreateScale(1.3f, 1, 1)).Ball(.1f, .55f, 0, .44f, Palette.RoofBlue, .9f, 10, 6);
        b.Cone(-.55f, .35f, 0, .2f, .08f, .6f, 6, Palette.RoofBlue);
        foreach (var side in Parts.Sides)
        {
            b.Ball(-.57f, .98f, side * .16f, .2f, Palette.RoofBlue, .35f, 6, 3);
            b.Ball(.2f, .38f, side * .48f, .17f, Palette.RoofBlue, .35f, 6, 3);
            b.Ball(.48f, .64f, side * .3f, .055f, Palette.Hair, 1, 5, 3);
        }
        // The spout is .45, .7 or .95 high, and the spray is set at its upper end by the same
        // value.
        var height = .2f + level * .25f;
        b.Cone(.2f, .9f, 0, .04f, .09f, height, 6, Palette.Ice);
        // CreateRotationY takes the seconds as radians, so the spray turns once in about 6.3
        // seconds.
        b.At(.2f, .9f + height, 0).Moving(Matrix4x4.CreateRotationY, spray =>
        {
            // Gives 5, 7 or 9 drops. Steps of 2.4 radians with a growing radius and a slow fall
            // lay them out as a spiral.
            for (var i = 0; i < 3 + level * 2; i++)
                spray.At(0, 0, 0, i * 2.4f).Ball(.1f + i * .025f, -i * .02f, 0, .08f, Palette.Ice, 1, 5, 3);
        });
    }
}
