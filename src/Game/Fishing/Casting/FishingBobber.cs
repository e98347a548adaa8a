/*
 * Builds the bobber out of nested nodes and picks the looping timeline that moves it. The
 * timelines write the position and rotation of the body, while a nibble moves its parent, so the
 * two motions add up instead of overwriting each other. Show gets the state as two flags and acts
 * only when another timeline is wanted; Nibble can play on top of whichever is running. The
 * registered components hand out the view, the knot for the line and the effects, and AddModels
 * supplies the meshes for the two keys.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Effects;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Fishing.Casting;

readonly record struct FishingBobberAnimatorComponent(FishingBobber Value);

/// <summary>Three one-shot effects by their keys, and the spray of the fight.</summary>
readonly record struct FishingBobberEffectsContainer(
    string NibblingParticleSystem, string BitingParticleSystem, string SplashParticleSystem,
    ParticleEmitter ReelingParticleSystem);

/// <summary>The bobber's view: it rocks, dips at a nibble, goes under at a bite, and thrashes in the fight.</summary>
sealed class FishingBobber : SceneObject
{
    const string Float = "fishing/bobber", Alarm = "fishing/bite-alarm";

    readonly TimelinePlayer player = new() { Wrap = WrapMode.Loop };
    readonly ModelObject alarm = new() { Key = Alarm, Still = false, Active = false, Position = new(0, .8f, 0) };
    readonly ModelObject body = new() { Key = Float, Still = false };
    readonly SceneObject dip;
    /// <summary>
    /// Built once and kept, so that Show can tell by a comparison whether the wanted one is playing
    /// already.
    /// </summary>
    readonly Timeline resting, biting, reeling;

    public FishingBobber()
    {
        // A child of the body, so the end of the line follows every rock and dip. Its height is
        // the top of the lemon tip: .28 + .22 = .5.
        var knot = body.Add(new SceneObject { Position = new(0, .5f, 0) });
        var spray = new WorldParticles(WaterEffects.Spray, WaterEffects.Drop);
        dip = new() { Children = [body] };
        resting = Bobbing(seconds: 2.2f, high: .03f, low: -.03f, lean: .08f);
        biting = Bobbing(seconds: .26f, high: -.14f, low: -.42f, lean: .3f);
        reeling = Bobbing(seconds: .22f, high: .06f, low: -.12f, lean: .6f);

        Children = [dip, alarm, spray];
        Components =
        [
            player,
            new ComponentRegister<FishingBobberAnimatorComponent>(new(this)),
            new ComponentRegister<FishingLineEndTransformComponent>(new(knot)),
            new ComponentRegister<FishingBobberEffectsContainer>(
                new(WaterEffects.Ripple, WaterEffects.Bite, WaterEffects.Splash, spray.Emitter)),
        ];
    }

    public static void AddModels(GameSetup game)
    {
        game.Model(Float, b =>
        {
            b.Ball(0, .06f, 0, .2f, Palette.White, sides: 10, rings: 6);
            b.Cone(0, .1f, 0, .21f, .17f, .09f, 10, Palette.Berry);
            b.Cone(0, .19f, 0, .17f, .04f, .11f, 10, Palette.Berry);
            b.Cone(0, .28f, 0, .03f, .03f, .22f, 6, Palette.Lemon);
        });
        game.Model(Alarm, b =>
        {
            b.Ball(0, .16f, 0, .19f, Palette.Gold, sides: 10, rings: 6);
            b.Cone(0, .48f, 0, .11f, .24f, .8f, 10, Palette.Gold);
            b.Ball(0, 1.28f, 0, .24f, Palette.Gold, .6f, sides: 10, rings: 6);
        });
    }

    public void Nibble() => new Sequence(dip)
        .Append(Tween.Move(dip, new(0, -.16f, 0), .07f, Ease.OutQuad))
        .Append(Tween.Move(dip, Vector3.Zero, .3f, Ease.OutBack));

    public void Show(bool isBitten, bool isReeled)
    {
        // Reeling goes before a bite: with both flags set the bobber thrashes and the alarm is
        // off.
        var wanted = isReeled ? reeling : isBitten ? biting : resting;
        if (player.Timeline == wanted) return;

        player.Timeline = wanted;
        player.Play();
        // Reached only on a change of timeline, so the alarm pops up once per bite and not at each
        // call.
        alarm.Active = wanted == biting;
        if (alarm.Active) Tween.Scale(alarm, 1, .25f, Ease.OutBack, from: .2f);
    }

    Timeline Bobbing(float seconds, float high, float low, float lean)
    {
        Vector3 up = new(0, high, 0), down = new(0, low, 0);
        var left = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, lean);
        var right = Quaternion.Conjugate(left);
        // Height turns at half the time and lean at a third, so the rocking looks uneven: when
        // biting, the lowest point comes at .13 s, the far lean at about .09 s. Both tracks end on
        // their first value, or the loop would jump.
        return new(seconds)
        {
            Tracks =
            [
                Track.Keys(body, ObjectProperties.Position, new(0, up), new(seconds / 2, down), new(seconds, up)),
                Track.Keys(body, ObjectProperties.Rotation, new(0, left), new(seconds / 3, right), new(seconds, left)),
            ],
        };
    }
}
