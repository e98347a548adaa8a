using Kestrel.Tidewood.Engine.Audio.Music;
using Kestrel.Tidewood.Engine.Audio.Nature;

namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>Clips that no recording was needed for.</summary>
public sealed class SynthesizedSounds(Random random)
{
    public ClipSource Sea => new(_ => new EndlessClip(() => new Sea(NewRandom())));

    public ClipSource Wind => new(_ => new EndlessClip(() => new Wind(NewRandom())));

    /// <param name="wash">How loud the water is beside the motor, from 0 to 1.</param>
    public ClipSource Boat(float strokesPerSecond, float wash) =>
        new(_ => new EndlessClip(() => new Boat(NewRandom(), strokesPerSecond, wash)));

    /// <summary>Calm pieces, made up as they play.</summary>
    public ClipSource Piano => new(assets => new EndlessClip(() => new PianoMusic(assets, NewRandom())));

    public ClipSource Splash => new(_ => ImpactSounds.Splash(NewRandom()));

    public ClipSource Plop => new(_ => ImpactSounds.Plop());

    public ClipSource Bite => new(_ => ImpactSounds.Bite());

    /// <summary>Made to loop.</summary>
    public ClipSource Ratchet => new(_ => ImpactSounds.Ratchet());

    public ClipSource Bark => new(_ => AnimalSounds.Bark(NewRandom()));

    /// <summary>Sounds are made on other threads, and chance belongs to one.</summary>
    Random NewRandom()
    {
        lock (random) return new(random.Next());
    }

    sealed class EndlessClip(Func<ISoundStream> play) : IClip
    {
        public double Length => double.PositiveInfinity;

        public ISoundStream Play(double start, double speed, bool loops) => play();
    }
}
