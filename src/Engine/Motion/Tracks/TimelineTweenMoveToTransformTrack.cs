using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion.Tracks;

/// <summary>
/// Tweens the world position towards other objects, wherever they are at the moment. Overlapping clips blend by weight
/// around the same base; a clip that ends inside another one never becomes the base of later ones.
/// </summary>
public sealed class TimelineTweenMoveToTransformTrack(
    SceneObject? moved, params TimelineTweenClip<SceneObject?>[] clips)
    : ClipTrack<TimelineTweenClip<SceneObject?>>(clips)
{
    Vector3? original;

    internal override void Show(float time)
    {
        if (moved is not { Exists: true }) return;
        var start = original ??= moved.WorldPosition;
        foreach (var clip in Clips)
            if (time >= clip.End && WeightOf(clip, time) <= 0 && !EndsInAnotherClip(clip))
                start = ValueOf(clip, start, clip.End);
        var way = Vector3.Zero;
        foreach (var clip in Clips) way += WeightOf(clip, time) * (ValueOf(clip, start, time) - start);
        Place(moved, start + way);
    }

    internal override void Stop()
    {
        if (moved is { Exists: true } && original is { } position) Place(moved, position);
        original = null;
    }

    bool EndsInAnotherClip(Clip clip)
    {
        foreach (var other in Clips)
            if (!ReferenceEquals(other, clip) && other.Start <= clip.End && clip.End <= other.End) return true;
        return false;
    }

    static Vector3 ValueOf(TimelineTweenClip<SceneObject?> clip, Vector3 from, float time) =>
        clip.Target is { Exists: true } goal ? Blend.Vector(from, goal.WorldPosition, clip.TargetShareAt(time)) : from;

    static void Place(SceneObject target, Vector3 worldPosition)
    {
        if (Matrix4x4.Invert(target.Parent?.WorldMatrix ?? Matrix4x4.Identity, out var toLocal))
            target.Position = Vector3.Transform(worldPosition, toLocal);
    }
}
