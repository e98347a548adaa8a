using System.Numerics;
using Kestrel.Tidewood.Engine.Audio.Mixing;

namespace Kestrel.Tidewood.Engine.Audio.Nature;

/// <summary>Splits a signal into its low-pass, band-pass and high-pass parts.</summary>
struct Filter
{
    Vector2 first, second;
    float slope, damping, share;

    public Vector2 Low { get; private set; }

    public Vector2 Band { get; private set; }

    public Vector2 High { get; private set; }

    /// <param name="frequency">Where to cut, in hertz.</param>
    /// <param name="sharpness">The resonance at the cutoff; .7 for none.</param>
    public void Tune(float frequency, float sharpness = .7f)
    {
        slope = MathF.Tan(MathF.PI * Math.Min(frequency, Mixer.Rate * .45f) / Mixer.Rate);
        damping = 1 / sharpness;
        share = 1 / (1 + slope * (slope + damping));
    }

    public void Pass(Vector2 input)
    {
        High = (input - (slope + damping) * first - second) * share;
        Band = slope * High + first;
        Low = slope * Band + second;
        first = slope * High + Band;
        second = slope * Band + Low;
    }
}
