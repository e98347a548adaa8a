/*
 * Holds a sound as stereo frames and plays it at any speed by interpolating between neighbours.
 * Play turns seconds and speed into a position and a step counted in frames. Each Playback has its
 * own position but shares the array, so one recording can play several times at once.
 */
using System.Numerics;

namespace Kestrel.Tidewood.Engine.Audio.Recordings;

/// <summary>Sound kept in memory, recorded or computed.</summary>
public sealed class Recording(Vector2[] frames, int rate = Mixing.Mixer.Rate) : IClip
{
    /// <summary>Quieter than this is silence.</summary>
    const float Silence = .001f;

    public Vector2[] Frames => frames;

    public double Length => (double)frames.Length / rate;

    public ISoundStream Play(double start = 0, double speed = 1, bool loops = false) =>
        new Playback(frames, start * rate, speed * rate / Mixing.Mixer.Rate, loops);

    /// <summary>Trims leading and trailing silence, so that a button's sound starts at once.</summary>
    public Recording Trim()
    {
        var first = Array.FindIndex(frames, IsHeard);
        return first < 0 ? this : new(frames[first..(Array.FindLastIndex(frames, IsHeard) + 1)], rate);
    }

    static bool IsHeard(Vector2 frame) => MathF.Abs(frame.X) > Silence || MathF.Abs(frame.Y) > Silence;

    sealed class Playback(Vector2[] frames, double at, double step, bool loops) : ISoundStream
    {
        public int Read(Span<Vector2> output)
        {
            var last = frames.Length - 1;
            for (var i = 0; i < output.Length; i++)
            {
                // Interpolation needs a frame after the current one. A single frame or none can't
                // loop, since there is nothing to wrap around.
                if (at >= last && !(loops && last > 0)) return i;
                // With 101 frames, position 100.5 becomes .5: the first frame takes the place of
                // the last.
                if (at >= last) at %= last;
                var index = (int)at;
                output[i] = Vector2.Lerp(frames[index], frames[index + 1], (float)(at - index));
                at += step;
            }
            return output.Length;
        }
    }
}
