/*
 * Filters white noise in two bands: Change moves the random values and retunes once every 256
 * frames, Next mixes each frame.
 */
using System.Numerics;

namespace Kestrel.Tidewood.Engine.Audio.Nature;

/// <summary>A mild breeze: noise around a pitch that rises with its strength.</summary>
sealed class Wind(Random random) : NatureSound(random)
{
    readonly SmoothRandom strength = new(random, 2, 7), pitch = new(random, 1, 4);
    Filter air, leaves;
    float force;

    protected override void Change(double seconds)
    {
        force = strength.Move(seconds);
        // Between 180 and 560, as both random values stay between 0 and 1.
        air.Tune(180 + 260 * force + 120 * pitch.Move(seconds), sharpness: 1.4f);
        leaves.Tune(2600);
    }

    protected override Vector2 Next(Vector2 noise)
    {
        air.Pass(noise);
        leaves.Pass(noise);
        return air.Band * (.1f + .3f * force) + leaves.Band * (.012f * force * force);
    }
}
