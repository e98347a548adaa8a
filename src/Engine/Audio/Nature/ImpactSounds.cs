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

    /// <summary>One bubble that bursts.</summary>
    public static Recording Plop()
    {
        var frames = new Vector2[Mixer.Rate / 4];
        Ring(frames, 0, 420, decay: 26, .4f, glide: 6);
        return new(frames);
    }

    /// <summary>A deep gulp, and a little bell that rings twice.</summary>
    public static Recording Bite()
    {
        var frames = new Vector2[Mixer.Rate];
        Ring(frames, 0, 260, decay: 14, .5f, glide: -5);
        Ring(frames, .02f, 1568, decay: 9, .22f);
        Ring(frames, .13f, 2093, decay: 7, .25f);
        return new(frames);
    }

    /// <summary>The quick clicks of a reel.</summary>
    public static Recording Ratchet()
    {
        const int Clicks = 10;
        var frames = new Vector2[Mixer.Rate / 2];
        for (var click = 0; click < Clicks; click++)
        {
            var begin = .5f * click / Clicks;
            Ring(frames, begin, 1900 + 140 * (click % 2), decay: 260, .25f);
            Ring(frames, begin, 720, decay: 180, .18f);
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
