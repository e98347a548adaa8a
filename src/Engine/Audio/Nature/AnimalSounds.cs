using System.Numerics;
using Kestrel.Tidewood.Engine.Audio.Mixing;
using Kestrel.Tidewood.Engine.Audio.Recordings;

namespace Kestrel.Tidewood.Engine.Audio.Nature;

/// <summary>Voices: a buzzing tone and some breath, sent through the resonances of a mouth.</summary>
static class AnimalSounds
{
    /// <summary>A small dog barks twice.</summary>
    public static Recording Bark(Random random)
    {
        var frames = new Vector2[Mixer.Rate / 2];
        Woof(frames.AsSpan(0, Mixer.Rate / 7), pitch: 400, random);
        Woof(frames.AsSpan(Mixer.Rate * 2 / 9, Mixer.Rate / 6), pitch: 440, random);
        return new(frames);
    }

    static void Woof(Span<Vector2> frames, float pitch, Random random)
    {
        Filter throat = new(), mouth = new();
        var phase = 0f;
        for (var i = 0; i < frames.Length; i++)
        {
            // The jaw opens quickly and closes slowly; pitch, vowel and volume follow it.
            var open = MathF.Sin(MathF.PI * MathF.Pow((float)i / frames.Length, .6f));
            if (i % 64 == 0)
            {
                throat.Tune(380 + 480 * open, sharpness: 2.5f);
                mouth.Tune(950 + 600 * open, sharpness: 3);
            }
            phase = (phase + pitch * (.65f + .45f * open) / Mixer.Rate) % 1;
            var voice = new Vector2(phase - .5f + .35f * (random.NextSingle() - .5f));
            throat.Pass(voice);
            mouth.Pass(voice);
            frames[i] = (throat.Band + mouth.Band * .5f) * (.45f * open);
        }
    }
}
