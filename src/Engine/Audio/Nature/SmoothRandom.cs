/*
 * Glides along half a cosine from one random value to the next, each glide starting where the last
 * one ended.
 */
namespace Kestrel.Tidewood.Engine.Audio.Nature;

/// <summary>A random value between 0 and 1 that changes smoothly over time.</summary>
sealed class SmoothRandom(Random random, double shortest, double longest)
{
    double from = random.NextDouble(), to = random.NextDouble(), passed, duration = 1;

    public float Move(double seconds)
    {
        passed += seconds;
        if (passed >= duration)
        {
            from = to;
            to = random.NextDouble();
            passed = 0;
            duration = shortest + (longest - shortest) * random.NextDouble();
        }
        // The slope is 0 at both ends, so glides join without a kink.
        return (float)(from + (to - from) * (1 - Math.Cos(Math.PI * passed / duration)) / 2);
    }
}
