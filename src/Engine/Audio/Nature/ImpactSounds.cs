using System.Numerics;
using Kestrel.Tidewood.Engine.Audio.Mixing;
using Kestrel.Tidewood.Engine.Audio.Recordings;

namespace Kestrel.Tidewood.Engine.Audio.Nature;

/// <summary>Short sounds of things that meet: computed once, then played like recordings.</summary>
static class ImpactSounds
{
    /// <summary>Something falls into water: a splash, and drops that follow it.</summary>
    public static Recording Splash(Random random)
    {
        var frames = new Vector2[Mixer.Rate];
        var spray = new Filter();
        for (var i = 0; i < frames.Length; i++)
        {
            var time = (float)i / Mixer.Rate;
            if (i % 64 == 0) spray.Tune(600 + 3400 * MathF.Exp(-9 * time), sharpness: .9f);
            spray.Pass(new(random.NextSingle() - .5f, random.NextSingle() - .5f));
            frames[i] = spray.Band * (Math.Min(1, time * 150) * MathF.Exp(-6 * time) * 1.3f);
        }
        for (var drop = 0; drop < 5; drop++)
        {
            var begin = .03f + .08f * (drop + random.NextSingle());
            Ring(frames, begin, 500 + 700 * random.NextSingle(), decay: 28, .2f / (drop + 1), glide: -5);
        }
        return new(frames);
    }

    /// <summary>Three strokes of a hammer on wood.</summary>
    public static Recording Hammering(Random random)
    {
        var frames = new Vector2[Mixer.Rate * 6 / 5];
        for (var stroke = 0; stroke < 3; stroke++)
        {
            var begin = stroke * .33f + .02f * random.NextSingle();
            var force = .8f + .2f * random.NextSingle();
            var plank = 300 + 40 * random.NextSingle();
            Ring(frames, begin, plank, decay: 32, .35f * force);
            Ring(frames, begin, plank * 2.71f, decay: 48, .22f * force);
            Ring(frames, begin, plank * 5.15f, decay: 80, .13f * force);
            Ring(frames, begin, plank * 8.43f, decay: 160, .1f * force);
        }
        return new(frames);
    }

    /// <summary>Adds a tone that dies away. Glide is how fast its pitch rises or, below 0, falls.</summary>
    static void Ring(Vector2[] frames, float begin, float pitch, float decay, float volume, float glide = 0)
    {
        var phase = 0f;
        for (var i = (int)(begin * Mixer.Rate); i < frames.Length; i++)
        {
            var time = (float)i / Mixer.Rate - begin;
            phase += MathF.Tau * pitch * MathF.Exp(glide * time) / Mixer.Rate;
            frames[i] += new Vector2(MathF.Sin(phase) * volume * Math.Min(1, time * 1500) * MathF.Exp(-decay * time));
        }
    }
}
