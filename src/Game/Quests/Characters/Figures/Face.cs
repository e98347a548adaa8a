/*
 * Builds eyes, brows and mouth from triangles that follow the curve of the skull. Draw picks
 * shapes by emotion for a picture, while DrawForIsland makes a much coarser face. The picture's
 * shapes go through Oval, Line and Patch, whose corners At puts on the skull's surface. The layer
 * number decides what lies in front: a higher one stands nearer the viewer.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Quests.Characters.Figures;

/// <summary>Eyes, brows and mouth, laid on the skull in thin layers.</summary>
sealed class Face(MeshBuilder b, FigureLook look)
{
    /// <summary>
    /// Places are measured from the middle of the skull, and EyeWidth and EyeHeight are half
    /// extents: an eye at .18 spans x from .093 to .267.
    /// </summary>
    const float EyeX = .18f, EyeY = -.01f, EyeWidth = .087f, EyeHeight = .104f, MouthY = -.205f, LayerDepth = .005f;
    static readonly Rgb Ink = 0x33201C, Tongue = 0xF2808A, Blush = 0xFF6F6F, Tear = 0x8FDCFA;

    public void Draw(CharacterEmotion emotion, bool isBlinking)
    {
        foreach (var side in Parts.Sides)
        {
            var blush = look.Skin.Mixed(Blush, emotion == CharacterEmotion.Happy ? .42f : .26f);
            Oval(new(side * .285f, -.15f), .068f, .045f, blush, 0);
            // The freckles fall inside the blush, which is on layer 0, so they need layer 1 to
            // show.
            if (look.HasFreckles) Freckles(side);
            Brow(side, emotion);
            // Happy is tested before the blink, so a happy face is the same with and without one.
            // A positive bend arches the lid upwards, a negative one lets it sag.
            if (emotion == CharacterEmotion.Happy) ClosedEye(side, bend: .055f);
            else if (isBlinking) ClosedEye(side, bend: -.03f);
            else OpenEye(side, emotion);
        }

        Mouth(emotion);
        if (emotion == CharacterEmotion.Sad) Teardrop(new(.255f, -.15f));
    }

    /// <summary>Bold and plain: on the island, finer features would fall apart.</summary>
    public void DrawForIsland()
    {
        foreach (var side in Parts.Sides)
            b.At(Matrix4x4.CreateTranslation(At(new(side * EyeX, EyeY), 0))).Stretched(1, 1.3f, .6f)
                .Ball(0, 0, 0, .066f, Ink, 1, 8, 5);
        // The mouth is one flat triangle over a curved skull, hence the high layers. At x = .1 the
        // skull is .347 deep and layer 5 adds .03, which makes .377. The straight upper edge so
        // passes in front of the skull's .358 at x = 0.
        Vector3 left = At(new(-.1f, MouthY), 5), right = At(new(.1f, MouthY), 5);
        b.Tri(left, At(new(0, MouthY - .08f), 8), right, look.Lips);
    }

    void OpenEye(float side, CharacterEmotion emotion)
    {
        var eye = new Vector2(side * EyeX, EyeY);
        // Only the white and its outline grow with wide; the iris is a share of the plain eye, so
        // a surprised eye shows more white. A gaze multiplied by side turns both eyes towards the
        // nose, while the one for Thinking sends both the same way.
        var (wide, iris, gaze) = emotion switch
        {
            CharacterEmotion.Surprised => (1.12f, .7f, Vector2.Zero),
            CharacterEmotion.Thinking => (1, .8f, new(.012f, .021f)),
            CharacterEmotion.Sad => (1, .92f, new(-side * .005f, -.006f)),
            _ => (1f, .9f, new(-side * .007f, .004f)),
        };
        var (width, height) = (EyeWidth * wide, EyeHeight * wide);
        var pupil = eye + gaze;
        // Raised by .008 and taller by .008, the outline ends level with the white below but
        // stands .016 above it, which gives a heavy upper lid.
        Oval(eye + new Vector2(0, .008f), width + .006f, height + .008f, Ink, 1);
        Oval(eye, width, height, Rgb.White, 2);
        Oval(pupil, EyeWidth * iris, EyeHeight * iris, look.Eyes, 3);
        Oval(pupil + new Vector2(0, .008f), EyeWidth * iris * .76f, EyeHeight * iris * .76f, Ink, 4);
        // The glints are not mirrored by side: the light must fall on both eyes from the same
        // direction.
        Oval(pupil + new Vector2(-.026f, .038f) * iris, .029f * iris, .031f * iris, Rgb.White, 5);
        Oval(pupil + new Vector2(.032f, -.036f) * iris, .014f * iris, .014f * iris, Rgb.White, 5);
        if (look.HasLashes)
            Line(eye + new Vector2(side * .06f, .07f) * wide, eye + new Vector2(side * .112f, .088f) * wide,
                -.008f, .011f, Ink);
    }

    void ClosedEye(float side, float bend)
    {
        var outer = new Vector2(side * (EyeX + .075f), EyeY - .02f);
        Line(outer with { X = side * (EyeX - .075f) }, outer, bend, .016f, Ink);
        if (look.HasLashes) Line(outer, outer + new Vector2(side * .035f, .02f), 0, .01f, Ink);
    }

    void Brow(float side, CharacterEmotion emotion)
    {
        // Heights of the brow's inner and outer ends. Inner above outer looks worried, as in Sad;
        // Thinking lifts just the brow at +x.
        var (inner, outer, bend) = emotion switch
        {
            CharacterEmotion.Happy => (.145f, .125f, .025f),
            CharacterEmotion.Sad => (.185f, .115f, -.014f),
            CharacterEmotion.Surprised => (.19f, .165f, .032f),
            CharacterEmotion.Thinking => side > 0 ? (.195f, .17f, .028f) : (.138f, .128f, .004f),
            _ => (.152f, .138f, .018f),
        };
        Line(new(side * .11f, inner), new(side * .25f, outer), bend, look.BrowWidth, look.Brows);
    }

    void Mouth(CharacterEmotion emotion)
    {
        const float Stroke = .016f;
        switch (emotion)
        {
            case CharacterEmotion.Happy or CharacterEmotion.Greeting:
                // The lower half of the rim drops to .035 - .13 = -.095, while the upper half dips
                // only from .035 to .027. The result is an open mouth with a nearly straight top.
                Patch(new(0, MouthY - .02f), look.Lips, 2, angle => new(
                    .135f * MathF.Cos(angle), .035f + MathF.Sin(angle) * (MathF.Sin(angle) < 0 ? .13f : -.008f)));
                Oval(new(0, MouthY - .08f), .066f, .031f, Tongue, 4);
                Line(new(-.088f, MouthY - .003f), new(.088f, MouthY - .003f), -.005f, .012f, Rgb.White);
                break;
            case CharacterEmotion.Sad:
                // The bend raises the middle above the corners, which makes a frown; the default
                // mouth uses a negative bend for a smile.
                Line(new(-.075f, MouthY - .062f), new(.075f, MouthY - .062f), .042f, Stroke, look.Lips);
                break;
            case CharacterEmotion.Surprised:
                Oval(new(0, MouthY - .042f), .06f, .068f, look.Lips, 2);
                Oval(new(0, MouthY - .08f), .036f, .024f, Tongue, 4);
                break;
            case CharacterEmotion.Thinking: // one corner goes up: curious, not glum
                Line(new(-.03f, MouthY - .048f), new(.1f, MouthY - .012f), -.013f, Stroke, look.Lips);
                break;
            default:
                Line(new(-.105f, MouthY + .004f), new(.105f, MouthY + .004f), -.056f, Stroke, look.Lips);
                break;
        }
    }

    void Teardrop(Vector2 middle)
    {
        // Above the middle the width shrinks as the height grows, which draws the top to a point.
        // At 45 degrees x is .036 * .707 * .505 = .013 instead of .025.
        Patch(middle, Tear, 4, angle => new(
            .036f * MathF.Cos(angle) * (1 - .7f * MathF.Max(0, MathF.Sin(angle))),
            MathF.Sin(angle) * (MathF.Sin(angle) > 0 ? .062f : .036f)));
        Oval(middle + new Vector2(-.01f, -.004f), .009f, .013f, Rgb.White, 5);
    }

    void Freckles(float side)
    {
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(.25f, -.14f), (.3f, -.125f), (.29f, -.17f)])
            Oval(new(side * x, y), .009f, .009f, look.Skin.Mixed(0x9A4E26, .6f), 1);
    }

    void Oval(Vector2 middle, float width, float height, Rgb color, int layer) =>
        Patch(middle, color, layer, angle => new(width * MathF.Cos(angle), height * MathF.Sin(angle)));

    /// <param name="rim">From the middle to the edge, counter-clockwise.</param>
    void Patch(Vector2 middle, Rgb color, int layer, Func<float, Vector2> rim)
    {
        // Tiny spots such as freckles make do with 10 corners. The size is judged by the rim at
        // angle 0 alone, so a shape that is narrow there but tall elsewhere also gets 10.
        var corners = rim(0).Length() > .02f ? 24 : 10;
        for (var i = 0; i < corners; i++)
            b.Tri(At(middle, layer), At(middle + rim(i * MathF.Tau / corners), layer),
                At(middle + rim((i + 1) * MathF.Tau / corners), layer), color);
    }

    /// <summary>A stroke with round ends, whose middle is raised by <paramref name="bend"/>.</summary>
    void Line(Vector2 from, Vector2 to, float bend, float radius, Rgb color)
    {
        const int Pieces = 12, Layer = 5;
        for (var i = 0; i < Pieces; i++)
            b.Quad(Edge(i, -1), Edge(i + 1, -1), Edge(i + 1, 1), Edge(i, 1), color);
        Oval(from, radius, radius, color, Layer);
        Oval(to, radius, radius, color, Layer);

        Vector3 Edge(int piece, int side)
        {
            var share = (float)piece / Pieces;
            // The factor 4 makes the parabola reach exactly bend at share = .5, where share * (1 -
            // share) is .25; both ends stay where they are.
            var point = Vector2.Lerp(from, to, share) + new Vector2(0, 4 * bend * share * (1 - share));
            // The slope of that curve, turned a quarter to the left for the stroke's width. The
            // two ends must differ: with equal ends the vector is zero at the middle and can't be
            // normalized.
            var along = Vector2.Normalize(to - from + new Vector2(0, 4 * bend * (1 - 2 * share)));
            return At(point + new Vector2(-along.Y, along.X) * radius * side, Layer);
        }
    }

    /// <summary>
    /// The + 1 keeps even layer 0 off the skull, by .005; layer 5 stands .03 in front.
    /// </summary>
    static Vector3 At(Vector2 place, int layer) => Skull.Surface(place, (layer + 1) * LayerDepth);
}
