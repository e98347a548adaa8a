/*
 * Binds the shared tween track to three kinds of value. Each class supplies only a property, made
 * of a way to read, write and blend; the base class reads the original value, runs the clips and
 * writes the result.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Motion.Tracks;

/// <summary>Tweens the local scale.</summary>
public sealed class TimelineTweenScaleTrack(SceneObject? target, params TimelineTweenClip<Vector3>[] clips)
    : TimelineTweenTrack<SceneObject, Vector3>(target, ObjectProperties.Scale, clips);

/// <summary>Tweens the world rotation angle by angle, in degrees: from 350 to 10 it goes the long way round.</summary>
public sealed class TimelineTweenRotateTrack(SceneObject? target, params TimelineTweenClip<Vector3>[] clips)
    : TimelineTweenTrack<SceneObject, Vector3>(target, WorldAngles, clips)
{
    /// <summary>
    /// Writing turns world angles into a local rotation: the inverse cancels what the parents add.
    /// With a parent at 90 degrees around y and 120 wanted, the object itself gets 30.
    /// </summary>
    static readonly Property<SceneObject, Vector3> WorldAngles = new(
        turned => EulerAngles.Of(WorldRotation(turned)),
        (turned, degrees) =>
            turned.Rotation = Quaternion.Inverse(WorldRotation(turned.Parent)) * EulerAngles.ToRotation(degrees),
        Blend.Vector);

    /// <summary>
    /// The parent of a root is null and counts as unrotated, which ends the recursion.
    /// </summary>
    static Quaternion WorldRotation(SceneObject? of) =>
        of is null ? Quaternion.Identity : WorldRotation(of.Parent) * of.Rotation;
}

public sealed class TimelineTweenAnchorsTrack(AnchoredArea? target, params TimelineTweenClip<Anchors>[] clips)
    : TimelineTweenTrack<AnchoredArea, Anchors>(target, Corners, clips)
{
    static readonly Property<AnchoredArea, Anchors> Corners = new(
        area => area.Anchors,
        (area, anchors) => area.Anchors = anchors,
        (from, to, share) => new(
            Vector2.Lerp(from.AnchorMin, to.AnchorMin, share), Vector2.Lerp(from.AnchorMax, to.AnchorMax, share)));
}
