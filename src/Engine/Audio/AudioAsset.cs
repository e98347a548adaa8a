namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>The kinds of sound, each with its own volume setting.</summary>
public enum AudioBus { Effects, Music, Ambience }

/// <summary>What happens when a sound is wanted again while it still plays.</summary>
public enum MultipleInstancesPolicy
{
    /// <summary>It starts again from the beginning.</summary>
    OverrideExisting,

    /// <summary>It plays on undisturbed.</summary>
    DontPlay,

    /// <summary>It plays twice, unless it began only <see cref="AudioAsset.PreventRepetitionTime"/> ago.</summary>
    AlwaysPlay,
}

public enum RollOffType
{
    /// <summary>Fades evenly and is gone at the largest distance.</summary>
    Standard,

    /// <summary>Halves with each doubling of the distance, up to the largest.</summary>
    Log,
}

/// <summary>How a sound plays. Times are in seconds, distances in world units.</summary>
public sealed record AudioAsset
{
    /// <summary>Variations, picked at random, never the same twice in a row.</summary>
    public IReadOnlyList<ClipSource> Clips { get; init; } = [];

    public AudioBus Bus { get; init; }

    public bool ShouldLoop { get; init; }

    public float Volume { get; init; } = 1;

    /// <summary>By how much the volume may differ, up or down.</summary>
    public float VolumeVariation { get; init; }

    /// <summary>How fast it plays; 2 is an octave higher.</summary>
    public float Pitch { get; init; } = 1;

    /// <summary>By how many semitones it may sound higher, and by half as many lower.</summary>
    public float PitchVariation { get; init; }

    /// <summary>When all voices are busy, a sound gives way to one of higher priority on its bus.</summary>
    public int Priority { get; init; }

    public MultipleInstancesPolicy WhenMultipleInstances { get; init; } = MultipleInstancesPolicy.DontPlay;

    public float PreventRepetitionTime { get; init; } = .1f;

    public float DelayTime { get; init; }

    /// <summary>The actual delay is at least a tenth of this.</summary>
    public bool ShouldDelayTimeBeRandom { get; init; }

    public bool ShouldStartAtRandomPosition { get; init; }

    /// <summary>The probability that a play is skipped.</summary>
    public float SkipProbability { get; init; }

    /// <summary>The duration of the fade-in and, when stopped, of the fade-out.</summary>
    public float FadeTime { get; init; }

    /// <summary>0 sounds the same everywhere, 1 fades with the distance.</summary>
    public float SpatialBlend { get; init; }

    public RollOffType RollOff { get; init; }

    /// <summary>Within this distance it plays at full volume.</summary>
    public float MinDistance { get; init; } = 2;

    public float MaxDistance { get; init; } = 160;

    /// <summary>The share of the volume that is left at this distance from the listener.</summary>
    public float VolumeAt(float distance)
    {
        distance = Math.Clamp(distance, MinDistance, MaxDistance);
        var left = RollOff == RollOffType.Log
            ? MinDistance / distance
            : (MaxDistance - distance) / (MaxDistance - MinDistance);
        return 1 - SpatialBlend * (1 - left);
    }
}
