/*
 * Makes surf by filtering the white noise that the base class supplies. The base class calls
 * Change before the first frame and then once every 256 frames, which retunes the filters and
 * moves the three waves on. Next runs for each frame and adds the waves to the murmur, with the
 * gains that the last Move left.
 */
using System.Numerics;

namespace Kestrel.Tidewood.Engine.Audio.Nature;

/// <summary>
/// Waves that roll on a beach, one after the other and never quite alike, over the murmur of the open sea.
/// </summary>
sealed class Sea(Random random) : NatureSound(random)
{
    /// <summary>
    /// The waves start at different points of their course, so that they don't break together.
    /// </summary>
    readonly Wave[] waves = [new(random, 0), new(random, .4), new(random, .75)];
    Filter murmur;

    protected override void Change(double seconds)
    {
        murmur.Tune(260);
        foreach (var wave in waves) wave.Move(seconds);
    }

    protected override Vector2 Next(Vector2 noise)
    {
        murmur.Pass(noise);
        var sum = murmur.Low * .25f;
        foreach (var wave in waves) sum += wave.Next(noise);
        return sum;
    }

    /// <summary>Swells up, breaks, and runs back hissing.</summary>
    sealed class Wave(Random random, double progress)
    {
        const double Breaking = .35;

        Filter water, foam;
        double duration = 9;
        float size = .7f, side, roar, hiss;

        public void Move(double seconds)
        {
            progress += seconds / duration;
            if (progress >= 1)
            {
                // Keeps the overshoot instead of starting at 0. Swell and retreat are about 0
                // here, so the jump to new values isn't heard.
                progress -= 1;
                duration = 7 + 5 * random.NextDouble();
                size = .5f + .5f * random.NextSingle();
                side = .5f * (random.NextSingle() - .5f);
            }
            // Both branches give 1 at the breaking point, so the loudness has no step there.
            var swell = (float)(progress < Breaking
                ? Math.Pow(progress / Breaking, 2.5)
                : Math.Pow((1 - progress) / (1 - Breaking), 2));
            // A hump from progress .30 to .90 with its peak at .60.
            var retreat = (float)Math.Max(0, Math.Sin(Math.PI * Math.Clamp((progress - Breaking + .05) / .6, 0, 1)));
            roar = size * swell * .4f;
            hiss = size * retreat * retreat * .05f;
            water.Tune(250 + 900 * swell * size);
            foam.Tune(3200);
        }

        public Vector2 Next(Vector2 noise)
        {
            water.Pass(noise);
            foam.Pass(noise);
            return (water.Low * roar + foam.High * hiss) * new Vector2(1 - side, 1 + side);
        }
    }
}
