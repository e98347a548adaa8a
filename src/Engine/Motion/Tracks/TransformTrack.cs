using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion.Tracks;

/// <summary>Null leaves a channel alone. The rotation is in <see cref="EulerAngles"/>.</summary>
public sealed record TransformClip(
    float Start, float End, Vector3? Position = null, Vector3? Rotation = null, Vector3? Scale = null)
    : Clip(Start, End);

/// <summary>
/// Sets local position, rotation and scale to the weighted sum of its clips. A channel that any clip modifies is zero
/// between the clips; nothing is restored.
/// </summary>
public sealed class TransformTrack(SceneObject? target, params TransformClip[] clips) : ClipTrack<TransformClip>(clips)
{
    internal override void Show(float time)
    {
        if (target is not { Exists: true }) return;
        if (Mix(time, clip => clip.Position) is { } position) target.Position = position;
        if (Mix(time, clip => clip.Rotation) is { } degrees) target.Rotation = EulerAngles.ToRotation(degrees);
        if (Mix(time, clip => clip.Scale) is { } scale) target.Scale = scale;
    }

    Vector3? Mix(float time, Func<TransformClip, Vector3?> channel)
    {
        Vector3? sum = null;
        foreach (var clip in Clips)
            if (channel(clip) is { } value) sum = (sum ?? Vector3.Zero) + WeightOf(clip, time) * value;
        return sum;
    }
}
