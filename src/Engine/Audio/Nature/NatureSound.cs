using System.Numerics;
using Kestrel.Tidewood.Engine.Audio.Mixing;

namespace Kestrel.Tidewood.Engine.Audio.Nature;

/// <summary>
/// An endless sound synthesized from noise. Its parameters change slowly, so they are not updated for every sample.
/// </summary>
abstract class NatureSound(Random random) : ISoundStream
{
    const int Stretch = 256;

    int left;

    public int Read(Span<Vector2> frames)
    {
        foreach (ref var frame in frames)
        {
            if (left-- == 0)
            {
                Change((double)Stretch / Mixer.Rate);
                left = Stretch - 1;
            }
            frame = Next(new(random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1));
        }
        return frames.Length;
    }

    protected abstract void Change(double seconds);

    protected abstract Vector2 Next(Vector2 noise);
}
