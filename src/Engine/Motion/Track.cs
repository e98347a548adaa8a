using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>One thing that changes along a timeline.</summary>
public abstract class Track
{
    /// <summary>Leads a property from key to key. Before the first key it rests as it was found.</summary>
    public static Track Keys<TTarget, T>(
        TTarget target, Property<TTarget, T> property, params Keyframe<T>[] keys)
        where TTarget : class where T : struct => new KeyTrack<TTarget, T>(target, property, keys);

    /// <summary>Switches an object on for a while, and off for the rest.</summary>
    public static Track On(SceneObject target, float from, float to) => new SwitchTrack(target, from, to);

    /// <summary>A call or a sound, each time the timeline plays past it; jumps don't count.</summary>
    public static Track Cue(float time, Action call) => new CueTrack(time, call);

    /// <summary>How things are at a moment, whatever was shown before.</summary>
    internal abstract void Show(float time);

    /// <summary>Was played from one moment up to another.</summary>
    internal virtual void Pass(TimelinePlayer player, double from, double to) { }

    /// <summary>Leaves its object as it found it.</summary>
    internal virtual void Rest() { }

    /// <summary>The timeline was stopped or replaced, or has ended without holding.</summary>
    internal virtual void Stop() { }
}

/// <param name="Ease">Leads to this key from the one before.</param>
public readonly record struct Keyframe<T>(float Time, T Value, Ease Ease = Ease.InOutSine) where T : struct;

sealed class KeyTrack<TTarget, T>(TTarget target, Property<TTarget, T> property, Keyframe<T>[] keys) : Track
    where TTarget : class where T : struct
{
    T? rest;

    internal override void Show(float time)
    {
        rest ??= property.Read(target);
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time) next++;
        property.Write(target, next == 0 ? rest.Value
            : next == keys.Length ? keys[^1].Value
            : Between(keys[next - 1], keys[next], time));
    }

    internal override void Rest()
    {
        if (rest is { } value) property.Write(target, value);
    }

    T Between(Keyframe<T> from, Keyframe<T> to, float time) =>
        property.Blend(from.Value, to.Value, to.Ease.Evaluate(time - from.Time, to.Time - from.Time));
}

sealed class SwitchTrack(SceneObject target, float from, float to) : Track
{
    bool? rest;

    internal override void Show(float time)
    {
        rest ??= target.Active;
        target.Active = time >= from && time < to;
    }

    internal override void Rest() => target.Active = rest ?? target.Active;
}

sealed class CueTrack(float time, Action call) : Track
{
    internal override void Show(float time) { }

    internal override void Pass(TimelinePlayer player, double from, double to)
    {
        if (from <= time && time < to) call();
    }
}
