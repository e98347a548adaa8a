/*
 * Puts the fisherman together from nested nodes and gives each animation state its timeline. The
 * rod hangs on the arms, the arms on the body and the body on a turning node: timelines tilt arms
 * and body, while the rotation systems turn the node above, so neither overwrites the other. Show
 * may be called every frame and starts a timeline only when the state changes. The swings also
 * carry a cue to the handler, which creates the CastTriggered entity.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Fishing.Casting;

namespace Kestrel.Tidewood.Game.Fishing.Crew;

/// <summary>Who stands on the deck of the ship's view, facing +z, with the rod and all the motions of a cast.</summary>
public sealed class Fisherman : SceneObject
{
    const float RotationSpeed = 14, RotationThreshold = 1e-4f;

    /// <summary>How far the arms are raised, in radians: at 0 they point ahead.</summary>
    const float Hanging = -1.25f, Ready = .25f, Holding = .05f;

    readonly TimelinePlayer player = new();
    readonly FishermanAnimationEventHandler handler = new();
    readonly ModelObject body = new() { Key = FishermanModels.Body, Still = false };
    readonly ModelObject arms = new() { Key = FishermanModels.Arms, Still = false };
    /// <summary>
    /// Null until the first Show, so that Idle too, the first value of the enum, starts its
    /// timeline.
    /// </summary>
    FishermanAnimationState? shown;

    public Fisherman()
    {
        var rod = arms.Add(new ModelObject { Key = FishermanModels.Rod, Still = false, Active = false });
        // A child of the rod, so the start of the line swings along with it.
        var tip = rod.Add(new SceneObject { Position = FishermanModels.RodTip });
        body.Add(arms).Position = FishermanModels.Shoulders;
        // Its pose at this point is stored below as the rest pose, so it must not be turned before
        // that.
        var turning = Add(new SceneObject { Children = [body] });
        Components =
        [
            player,
            handler,
            new ComponentRegister<FishermanAnimator>(new(this)),
            new ComponentRegister<FishermanRotationData>(
                new(RotationSpeed, RotationThreshold, turning.Position, turning.Rotation, turning)),
            new ComponentRegister<FishingRodContainerComponent>(new(rod)),
            new ComponentRegister<FishingLineStartTransformComponent>(new(tip)),
        ];
    }

    internal void Show(FishermanAnimationState state)
    {
        // Without this, a call in each frame would start the timeline over and hold it at its
        // beginning.
        if (shown == state) return;
        shown = state;

        (player.Timeline, player.Wrap) = state switch
        {
            FishermanAnimationState.Moving => (Swaying(.9f, Hanging + .5f, Hanging + .6f, -.14f, -.06f), WrapMode.Loop),
            FishermanAnimationState.WaitingToCast => (Swaying(2.4f, Ready, Ready + .07f, 0, .03f), WrapMode.Loop),
            FishermanAnimationState.Casting_Near => (Swing(.18f, back: .9f), WrapMode.Hold),
            FishermanAnimationState.Casting_Mid => (Swing(.26f, back: 1.5f), WrapMode.Hold),
            FishermanAnimationState.Casting_Far => (Swing(.36f, back: 2), WrapMode.Hold),
            FishermanAnimationState.Reeling => (Swaying(.34f, .15f, .5f, .15f, .35f), WrapMode.Loop),
            _ => (Swaying(3, Hanging, Hanging + .06f, 0, .02f), WrapMode.Loop),
        };
        player.Play();
    }

    /// <summary>To and fro between two heights of the arms, and two leans backwards.</summary>
    Timeline Swaying(float seconds, float low, float high, float upright, float leaning) => new(seconds)
    {
        Tracks =
        [
            Raise(arms, (0, low), (seconds / 2, high), (seconds, low)),
            Raise(body, (0, upright), (seconds / 2, leaning), (seconds, upright)),
        ],
    };

    /// <summary>
    /// Wind up, throw, settle. A near cast winds up until .18 s, lets the bobber go at .24, ends
    /// the throw at .32 and has settled at .78. The body leans a seventh as far as the arms, first
    /// back, then forward.
    /// </summary>
    Timeline Swing(float windUp, float back)
    {
        var (thrown, settled) = (windUp + .14f, windUp + .6f);
        return new(settled)
        {
            Tracks =
            [
                Raise(arms, (0, Ready), (windUp, back), (thrown, -.3f), (settled, Holding)),
                Raise(body, (0, 0), (windUp, back / 7), (thrown, -back / 7), (settled, 0)),
                Track.Cue(windUp + .06f, handler.OnCast),
            ],
        };
    }

    static Track Raise(SceneObject part, params (float Time, float Angle)[] keys) => Track.Keys(
        part, ObjectProperties.Rotation,
        [.. keys.Select(key => new Keyframe<Quaternion>(key.Time, Tilted(key.Angle)))]);

    /// <summary>
    /// Around -x, a positive angle lifts arms that point to +z and leans an upright body back.
    /// Hanging, -1.25, is about 72 degrees below level.
    /// </summary>
    static Quaternion Tilted(float backwards) => Quaternion.CreateFromAxisAngle(-Vector3.UnitX, backwards);
}
