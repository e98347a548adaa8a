/*
 * Builds the doghouse, the treats in their bowls, the dog's portrait and the icons out of simple
 * solids. AddTo registers models, icons and bark under the keys by which other code asks for them.
 * Body, Head and Tail are each drawn around an origin of their own, so Portrait can set them in
 * one pose while Doghouse keeps head and tail moving. The number of sides is handed down to the
 * dog's parts, which lets the same shapes serve both the island and close-ups.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Events.LuckyTreats;

/// <summary>How the dog holds tail and head, in radians.</summary>
readonly record struct DogPose(float Wag, float Tilt, bool AreEyesShut = false);

/// <summary>A ginger pup with one dark ear, his house and his treats. He sits and faces +z.</summary>
static class DogModels
{
    public const string Icon = "pup", Bark = "bark";

    /// <summary>The turn at which something faces the camera.</summary>
    const float ToCamera = .6f;

    /// <summary>Sides of a ball: few on the island, many close up.</summary>
    const int Coarse = 9, Fine = 26;

    static readonly Rgb Fur = Palette.Mango.Mixed(Palette.WoodLight, .55f), DarkFur = Palette.WoodDark;
    /// <summary>
    /// Joints in the dog's space. Head and Tail are drawn from an origin moved here, so a rotation
    /// turns them about neck and rump and not about the ground. Whoever moves them must move the
    /// matching shapes in Body too.
    /// </summary>
    static readonly Vector3 Neck = new(0, .78f, .12f), Rump = new(0, .16f, -.36f);

    public static void AddTo(GameSetup game)
    {
        game.Model(DoghouseView.Key, Doghouse);
        game.Model("treat/bone", BowlOf(Bone));
        game.Model("treat/heart", BowlOf(Heart));
        var portraits = game.Get<Portraits>();
        portraits.AddIcon(Icon, b => Head(b.At(0, 0, 0, ToCamera).Pitched(-.55f).Rolled(.15f), Fine, false));
        portraits.AddIcon("lucky-treat", b => Bone(b.At(0, 0, 0, ToCamera).Pitched(-.6f).Rolled(.6f)));
        portraits.AddIcon("community-treat", b => Heart(b.At(0, 0, 0, ToCamera).Pitched(-.6f)));
        game.Sound(Bark, new() { Clips = [new SynthesizedSounds(new()).Bark], PitchVariation = 2, Volume = .8f });
    }

    /// <summary>Leaned back to look the camera in the eye. His mat keeps all poses in the same frame.</summary>
    public static void Portrait(MeshBuilder b, DogPose pose)
    {
        // Each transform builds on the frame before it. The backward lean lies between turns of .6
        // and -.4, which without it would add up to .2; the head then turns another .3 by itself,
        // which brings the face closer to the camera than the body.
        var dog = b.At(0, 0, 0, ToCamera).Pitched(-.42f).At(0, 0, 0, -.4f);
        dog.Cone(0, -.06f, 0, 1, 1, .05f, 40, Palette.Turquoise);
        dog.Cone(0, -.01f, 0, .86f, .86f, .01f, 40, Palette.Lagoon.Mixed(Palette.White, .45f));
        Body(dog, Fine);
        Head(At(dog, Neck).At(0, 0, 0, .3f).Rolled(pose.Tilt), Fine, pose.AreEyesShut);
        // On the centre line the tail would stand behind the body, so it is moved .2 aside and
        // leans out by .65 radians when Wag is 0. Wag swings it around that lean.
        Tail(At(dog, Rump with { X = .2f }).Rolled(pose.Wag - .65f), Fine);
    }

    static MeshBuilder At(MeshBuilder b, Vector3 place) => b.At(place.X, place.Y, place.Z);

    /// <summary>
    /// The last argument is two thirds of the sides in whole numbers: 9 sides give 6, and 26 give
    /// 17. Squash works both ways, as .2 flattens an eye to a slit and 3 draws out the tail.
    /// </summary>
    static void Round(MeshBuilder b, float x, float y, float z, float radius, Rgb color, int sides, float squash = 1) =>
        b.Ball(x, y, z, radius, color, squash, sides, sides * 2 / 3);

    static void Doghouse(MeshBuilder b)
    {
        House(b.At(-.55f, 0, -.75f));
        var dog = b.At(1.05f, 0, .6f, -.45f, 1.05f);
        Body(dog, Coarse);
        // Doubling the sine before clamping makes the head rest at each end: wherever the sine is
        // beyond .5 either way, the tilt stays at .3 radians, a third of the cycle on each side.
        // In System.Numerics the left factor acts first, so he tilts, then nods around -.3, and
        // only then turns by .85.
        At(dog, Neck).Moving(
            seconds => Matrix4x4.CreateRotationZ(.3f * Math.Clamp(2 * MathF.Sin(seconds * .9f), -1, 1))
                * Matrix4x4.CreateRotationX(.04f * MathF.Sin(seconds * 7) - .3f) * Matrix4x4.CreateRotationY(.85f),
            head => Head(head, Coarse, areEyesShut: false));
        // At 13 radians a second the tail makes about two full wags a second, .85 radians to
        // either side.
        At(dog, Rump).Moving(
            seconds => Matrix4x4.CreateRotationZ(.85f * MathF.Sin(seconds * 13)), tail => Tail(tail, Coarse));
        BowlOf(Bone)(b.At(-.85f, 0, 1.05f, 0, .5f));
        b.Ball(.35f, .17f, 1.5f, .18f, Palette.Berry, sides: 8);
    }

    static void House(MeshBuilder b)
    {
        b.Box(0, 0, 0, 1.75f, .12f, 1.75f, Palette.Wood);
        b.Box(0, .12f, 0, 1.5f, 1, 1.5f, Palette.Turquoise);
        Roofs.Gable(b.At(0, 1.12f, 0, MathF.PI / 2), 1.5f, .68f, 1.5f, Palette.Coral, Palette.Turquoise);
        // The wall is 1.5 deep around the centre, so its front lies at .75. The arches at .755 and
        // .77 stand just before it, one in front of the other; at the same depth the surfaces
        // would flicker through each other.
        Arch(b.At(0, .12f, .755f), .44f, Palette.White);
        Arch(b.At(0, .12f, .77f), .35f, Palette.Timber);
        Bone(b.At(0, 1.27f, .78f, 0, .36f));
        b.Box(0, 0, 1.1f, .8f, .04f, .5f, Palette.Lemon);
    }

    /// <summary>
    /// A panel .45 high with a disc centred on its upper edge, so the arch is .45 + radius high:
    /// .89 for a radius of .44.
    /// </summary>
    static void Arch(MeshBuilder b, float radius, Rgb color)
    {
        Parts.Panel(b, 0, 0, .01f, 2 * radius, .45f, color);
        b.At(0, .45f, 0).Pitched().Cone(0, 0, 0, radius, radius, .01f, 12, color);
    }

    static void Body(MeshBuilder b, int sides)
    {
        Round(b.At(0, .42f, 0).Pitched(.3f), 0, 0, 0, .33f, Fur, sides, squash: 1.35f);
        Round(b, 0, .5f, .19f, .21f, Palette.White, sides, squash: 1.25f);
        foreach (var side in Parts.Sides)
        {
            Round(b, side * .25f, .2f, -.1f, .22f, Fur, sides);
            Round(b.At(side * .36f, .06f, .12f).Stretched(1, 1, 1.4f), 0, 0, 0, .1f, Palette.White, sides, .7f);
            b.Rod(new(side * .15f, .05f, .32f), new(side * .17f, .55f, .2f), .085f, Fur, sides);
            Round(b, side * .15f, .07f, .36f, .11f, Palette.White, sides, squash: .75f);
        }
        b.At(0, .7f, .1f).Pitched(.3f).Cone(0, 0, 0, .28f, .26f, .09f, sides, Palette.Berry);
        Round(b, 0, .59f, .41f, .065f, Palette.Gold, sides);
    }

    static void Head(MeshBuilder b, int sides, bool areEyesShut)
    {
        Round(b.At(0, .3f, .04f).Stretched(1.1f, .95f, 1), 0, 0, 0, .37f, Fur, sides);
        Round(b.At(0, .4f, .3f).Pitched(-.45f).Stretched(.6f, 1, .75f), 0, 0, 0, .12f, Palette.White, sides, 1.9f);
        Round(b.At(0, .18f, .34f).Stretched(1.2f, .8f, 1), 0, 0, 0, .17f, Palette.White, sides);
        Round(b.At(0, .25f, .495f).Stretched(1.3f, 1, 1), 0, 0, 0, .052f, Palette.Ink, sides);
        Round(b.At(0, .11f, .44f).Stretched(1.3f, .6f, .7f), 0, 0, 0, .075f, Palette.Cocoa, sides);
        Round(b.At(0, .05f, .48f).Pitched(-.3f).Stretched(1, 1.45f, .45f), 0, 0, 0, .06f, Palette.Flower, sides);
        foreach (var side in Parts.Sides)
        {
            Round(b, side * .165f, .37f, .34f, .062f, Palette.Ink, sides, squash: areEyesShut ? .2f : 1.15f);
            // The highlight is shifted .02 the same way in both eyes, not mirrored by side, as if
            // one light shone on them. Shut eyes have none, since it would float before the
            // flattened ball.
            if (!areEyesShut) Round(b, side * .165f + .02f, .4f, .385f, .021f, Palette.White, sides);
            var ear = b.At(side * .3f, .57f, .04f).Rolled(side * .5f).Stretched(.55f, 1.45f, .95f);
            Round(ear, side * .08f, -.15f, 0, .19f, side < 0 ? DarkFur : Palette.Wood, sides);
        }
    }

    /// <summary>
    /// Drawn upwards from the origin, so a caller's rotation swings the tip and leaves the root in
    /// place.
    /// </summary>
    static void Tail(MeshBuilder b, int sides)
    {
        var raised = b.At(0, 0, 0, 0, 1.15f).Pitched(-.55f);
        Round(raised, 0, .26f, 0, .1f, Fur, sides, squash: 3);
        Round(raised, 0, .51f, 0, .078f, Palette.White, sides, squash: 1.7f);
    }

    /// <summary>
    /// Returns a builder instead of drawing, so that a bowl can be registered as a model and also
    /// be called directly, as Doghouse does at half size.
    /// </summary>
    static Action<MeshBuilder> BowlOf(Action<MeshBuilder> treat) => b =>
    {
        b.Cone(0, 0, 0, .75f, .6f, .32f, 14, Palette.RoofBlue);
        b.Cone(0, .32f, 0, .5f, .5f, .01f, 14, Palette.Navy);
        treat(b.At(0, .55f, 0, ToCamera, .65f).Pitched(-.6f).Rolled(.25f));
    };

    /// <summary>Upright, like <see cref="Heart"/>.</summary>
    static void Bone(MeshBuilder b)
    {
        var flat = b.Stretched(1, 1, .7f);
        flat.Rod(new(-.6f, 0, 0), new(.6f, 0, 0), .21f, Palette.WallWarm, sides: 14);
        foreach (var (x, y) in Shapes.Corners) Round(flat, x * .62f, y * .18f, 0, .25f, Palette.WallWarm, 14);
    }

    static void Heart(MeshBuilder b)
    {
        Layer(b.Pitched(), Palette.WoodLight);
        // The second layer is .8 as large and set .1 further forward, which leaves a rim of the
        // first one visible around it.
        Layer(b.At(0, .02f, .1f, 0, .8f).Pitched(), Palette.Flower);

        static void Layer(MeshBuilder flat, Rgb color)
        {
            // The square below has edges of .8 and is turned by 45 degrees, so the middle of an
            // edge lies .4 * cos 45° = .283 from the centre on both axes. Discs of radius .4
            // placed there span two neighbouring edges exactly and round off the heart.
            foreach (var side in Parts.Sides) flat.Cone(side * .283f, 0, -.283f, .4f, .4f, .16f, Fine, color);
            flat.At(0, 0, 0, MathF.PI / 4).Box(0, 0, 0, .8f, .16f, .8f, color);
        }
    }
}
