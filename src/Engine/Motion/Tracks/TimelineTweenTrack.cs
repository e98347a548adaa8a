using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion.Tracks;

/// <summary>Moves a value from where it is to a target.</summary>
public sealed record TimelineTweenClip<T>(float Start, float End, T Target, Ease Ease = Ease.Linear) : Clip(Start, End)
{
    /// <summary>It runs from its target back to the value it starts from.</summary>
    public bool IsFrom { get; init; }

    /// <summary>The ease, from 0 to 1, where <see cref="Ease"/> is <see cref="Ease.Custom"/>.</summary>
    public Func<float, float>? CustomCurve { get; init; }

    /// <summary>How much of the target is in the value at a moment of the timeline.</summary>
    internal float TargetShareAt(float time)
    {
        var progress = Ease.Linear.Evaluate(time - Start, Duration);
        var eased = Ease == Ease.Custom && CustomCurve is { } curve ? curve(progress) : Ease.Evaluate(progress);
        return IsFrom ? 1 - eased : eased;
    }
}

/// <summary>
/// Chains tween clips. Each frame starts from the value that the object was found with: the finished clips apply their
/// end state in order, then the running ones their current state. When the timeline stops, that value returns.
/// </summary>
public abstract class TimelineTweenTrack<TTarget, T>(
    TTarget? target, Property<TTarget, T> property, TimelineTweenClip<T>[] clips)
    : ClipTrack<TimelineTweenClip<T>>(clips) where TTarget : SceneObject where T : struct
{
    const float EndTolerance = .001f;

    T? original;

    internal override void Show(float time)
    {
        if (target is not { Exists: true }) return;
        var value = original ??= property.Read(target);
        foreach (var clip in Clips)
            if (clip.End - time < EndTolerance)
                value = property.Blend(value, clip.Target, clip.TargetShareAt(clip.End));
        foreach (var clip in Clips)
            if (WeightOf(clip, time) > 0) value = property.Blend(value, clip.Target, clip.TargetShareAt(time));
        property.Write(target, value);
    }

    internal override void Stop()
    {
        if (target is { Exists: true } && original is { } value) property.Write(target, value);
        original = null;
    }
}
