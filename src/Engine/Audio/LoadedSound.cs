namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>A sound in memory, and what must be remembered between two plays.</summary>
sealed class LoadedSound(AudioAsset asset, IClip[] clips)
{
    /// <summary>What a semitone adds to the speed.</summary>
    const float Semitone = .083f;

    int lastClip = -1;

    public AudioAsset Asset => asset;

    public double LastStart { get; set; } = double.NegativeInfinity;

    /// <summary>Null if this play is skipped at random.</summary>
    public IClip? PickClip(Random random)
    {
        if (clips.Length == 0 || random.NextSingle() > 1 - asset.SkipProbability) return null;
        var pick = random.Next(clips.Length);
        if (pick == lastClip) pick = (pick + 1) % clips.Length;
        lastClip = pick;
        return clips[pick];
    }

    public float PickVolume(Random random) => asset.Volume + asset.VolumeVariation * (2 * random.NextSingle() - 1);

    public float PickPitch(Random random) =>
        Math.Clamp(asset.Pitch + asset.PitchVariation * Semitone * (1.5f * random.NextSingle() - .5f), .1f, 3);

    public float PickDelay(Random random) =>
        asset.DelayTime * (asset.ShouldDelayTimeBeRandom ? .1f + .9f * random.NextSingle() : 1);

    /// <summary>Late enough to vary, early enough to hear something.</summary>
    public double PickStart(Random random, double length) =>
        !asset.ShouldStartAtRandomPosition || double.IsInfinity(length) ? 0
            : random.NextDouble() * (length > 2 ? length - 1 : length);
}
