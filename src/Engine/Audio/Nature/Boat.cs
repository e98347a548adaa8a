using System.Numerics;
using Kestrel.Tidewood.Engine.Audio.Mixing;

namespace Kestrel.Tidewood.Engine.Audio.Nature;

/// <summary>A small motor boat: each stroke is a puff of low noise, and water hisses along the hull.</summary>
sealed class Boat(Random random, float strokesPerSecond, float wash) : NatureSound(random)
{
    readonly SmoothRandom swell = new(random, .4f, 1.2f);
    Filter exhaust, water;
    float stroke, force;

    protected override void Change(double seconds)
    {
        force = swell.Move(seconds);
        exhaust.Tune(110 + 4 * strokesPerSecond, sharpness: 3);
        water.Tune(700 + 500 * force);
    }

    protected override Vector2 Next(Vector2 noise)
    {
        stroke = (stroke + strokesPerSecond / Mixer.Rate) % 1;
        var puff = (1 - stroke) * (1 - stroke);
        exhaust.Pass(new(noise.X * puff * puff));
        water.Pass(noise);
        return exhaust.Band * 1.6f + water.Band * (wash * (.4f + .6f * force));
    }
}
