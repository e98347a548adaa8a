namespace Kestrel.Tidewood.Engine.Motion.Tracks;

/// <summary>A stretch of a track, in seconds of its timeline.</summary>
public record Clip(float Start, float End)
{
    /// <summary>Seconds in which its weight rises from 0 at its start.</summary>
    public float EaseIn { get; init; }

    /// <summary>Seconds in which its weight falls to 0 at its end.</summary>
    public float EaseOut { get; init; }

    public float Duration => End - Start;
}

/// <summary>A track made of clips. Where two of them overlap, they cross-fade by their weights.</summary>
public abstract class ClipTrack<TClip>(TClip[] clips) : Track where TClip : Clip
{
    protected TClip[] Clips => clips;

    /// <summary>0 outside the clip, 1 inside. Its end belongs to it, unless the next clip starts there.</summary>
    protected float WeightOf(TClip clip, float time)
    {
        if (time < clip.Start || time > clip.End) return 0;
        var (fadeIn, fadeOut) = (clip.EaseIn, clip.EaseOut);
        foreach (var other in clips)
        {
            if (other.Start > clip.Start && other.Start == time && time == clip.End) return 0;
            if (other.Start < clip.Start && other.End > clip.Start)
                fadeIn = MathF.Min(other.End, clip.End) - clip.Start;
            if (other.Start > clip.Start && other.Start < clip.End && other.End >= clip.End)
                fadeOut = clip.End - other.Start;
        }
        return Ramp(time - clip.Start, fadeIn) * Ramp(clip.End - time, fadeOut);
    }

    protected bool IsInAnyClip(float time)
    {
        foreach (var clip in clips)
            if (time >= clip.Start && time <= clip.End) return true;
        return false;
    }

    static float Ramp(float elapsed, float seconds) => elapsed < seconds ? elapsed / seconds : 1;
}
