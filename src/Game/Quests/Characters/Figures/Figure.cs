/*
 * Assembles a character from shared shapes and the colours and drawing actions of its look. Parts
 * for pictures are built on first use and kept, so later requests get the same models. Stand
 * composes the island figure instead: it reuses the body and arms, but draws its own coarser head
 * and lets the head and one arm move over time.
 */
using System.Collections.Concurrent;
using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Quests.Characters.Figures;

/// <summary>A character's model in parts that move: body, arms and a head for each face. It looks along +z.</summary>
sealed class Figure(FigureLook look)
{
    /// <summary>Radians from the body.</summary>
    public const float ArmsAtRest = .42f;

    const float ArmLength = .34f, HeadY = 1.22f;
    public static readonly Vector3 Neck = new(0, .86f, 0);
    static readonly Rgb Shoes = 0x5C3B28;

    /// <summary>The threads that paint pictures ask for heads too.</summary>
    readonly ConcurrentDictionary<(CharacterEmotion, bool), Model> heads = [];

    public FigureLook Look => look;

    public Model Body => field ??= Build(DrawBody);

    /// <summary>The arm at -x, at rest.</summary>
    public Model WavingArm => field ??= Build(b => DrawArm(b, -1));

    /// <summary>
    /// DrawArm returns a builder that leans with the arm, so the opposite roll sets the held thing
    /// upright again.
    /// </summary>
    public Model HoldingArm => field ??= Build(b => look.Holds(DrawArm(b, 1).Rolled(-ArmsAtRest)));

    /// <summary>All but the head, at rest and with empty hands.</summary>
    public Model Bust => field ??= Build(b =>
    {
        b.Add(Body);
        foreach (var side in Parts.Sides) DrawArm(b, side);
    });

    public static Vector3 Shoulder(float side) => new(side * .225f, .72f, .03f);

    /// <summary>
    /// Threads that ask for the same missing head at once may each build it, but GetOrAdd hands
    /// them all the one that was stored. The build must therefore have no side effects beyond its
    /// own builder.
    /// </summary>
    public Model Head(CharacterEmotion emotion, bool isBlinking = false) => heads.GetOrAdd((emotion, isBlinking),
        _ => Build(b => DrawHead(b, Skull.PictureSides, face => face.Draw(emotion, isBlinking))));

    /// <summary>For the island: it looks up at the camera, sways, and waves now and then.</summary>
    public void Stand(MeshBuilder b)
    {
        b.Add(Body);
        b.Add(HoldingArm);
        // The colour shifts the clock, so that figures of different colours don't wave in step.
        // The pivot must be the shoulder, or the arm would come off the body.
        b.Moving(seconds => Matrix4x4.CreateRotationZ(-Wave(seconds + look.Color.R), Shoulder(-1)),
            arm => arm.Add(WavingArm));
        // The tilt comes first and the sway second, both around the neck. The sway reaches .06
        // radians to each side.
        b.Moving(seconds => Matrix4x4.CreateRotationX(-.3f, Neck)
                * Matrix4x4.CreateRotationZ(.06f * MathF.Sin(seconds * 1.3f + look.Color.G), Neck),
            head => DrawHead(head, Skull.IslandSides, face => face.DrawForIsland()));

        static float Wave(float seconds) =>
            Math.Clamp(6 * MathF.Sin(seconds * .7f) - 4.4f, 0, 1) * (1.6f + .3f * MathF.Sin(seconds * 11));
    }

    static Model Build(Action<MeshBuilder> shape)
    {
        var builder = new MeshBuilder(turnsOver: true);
        shape(builder);
        return builder.ToModel();
    }

    void DrawHead(MeshBuilder b, int sides, Action<Face> drawFace)
    {
        var head = b.At(0, HeadY, 0);
        Skull.Draw(head, look.Skin, sides);
        drawFace(new(head, look));
        look.Head(head);
    }

    void DrawBody(MeshBuilder b)
    {
        foreach (var side in Parts.Sides)
        {
            b.Cone(side * .115f, .05f, 0, .085f, .1f, .26f, 8, look.Legs);
            b.At(side * .125f, .065f, .04f, side * .25f).Stretched(1, .65f, 1.4f).Ball(0, 0, 0, .105f, Shoes, 1, 8, 5);
        }

        var torso = b.Stretched(1, 1, Garments.Depth);
        // The three cones meet at heights .3 and .72 with equal radii, so the torso has no steps
        // there.
        torso.Cone(0, .24f, 0, .27f, .3f, .06f, 12, look.Top.Shaded(.9f));
        torso.Cone(0, .3f, 0, Garments.Girth(.3f), Garments.Girth(.72f), .42f, 12, look.Top);
        torso.Cone(0, .72f, 0, Garments.Girth(.72f), .12f, .1f, 12, look.Top);
        b.Cone(0, .8f, 0, .1f, .1f, .1f, 8, look.Skin.Shaded(.9f));
        // Clothes get the builder without the flattening, so garments have to apply Garments.Depth
        // themselves.
        look.Clothes(b);
    }

    /// <summary>Returns the place of the hand.</summary>
    MeshBuilder DrawArm(MeshBuilder b, float side)
    {
        var arm = b.At(Matrix4x4.CreateTranslation(Shoulder(side))).Rolled(side * ArmsAtRest);
        arm.Ball(0, 0, 0, .082f, look.Top, 1, 8, 5);
        arm.Cone(0, .07f - ArmLength, 0, .072f, .082f, ArmLength - .07f, 8, look.Top);
        arm.Cone(0, .06f - ArmLength, 0, .082f, .082f, .04f, 8, look.Top.Mixed(Rgb.White, .45f));
        var hand = arm.At(0, -ArmLength, 0);
        hand.Ball(0, 0, 0, .078f, look.Skin, 1, 8, 6);
        // A thumb, on the side towards the body and a little to the front.
        hand.Ball(-side * .06f, .015f, .035f, .034f, look.Skin, 1, 6, 4);
        return hand;
    }
}
