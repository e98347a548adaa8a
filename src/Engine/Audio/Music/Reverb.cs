using System.Numerics;
using Kestrel.Tidewood.Engine.Audio.Mixing;

namespace Kestrel.Tidewood.Engine.Audio.Music;

/// <summary>A small hall's reverb: four delay lines that feed each other through a low-pass filter.</summary>
sealed class Reverb
{
    /// <summary>Of the sound that comes back each time.</summary>
    const float Kept = .8f, Dulled = .35f;

    readonly Vector2[][] paths =
        [.. new[] { .0297, .0371, .0411, .0437 }.Select(seconds => new Vector2[(int)(seconds * Mixer.Rate)])];
    readonly Vector2[] dull = new Vector2[4];
    long time;

    public Vector2 Answer(Vector2 sound)
    {
        var sum = Vector2.Zero;
        for (var i = 0; i < paths.Length; i++)
        {
            var arriving = paths[i][time % paths[i].Length];
            dull[i] = Vector2.Lerp(arriving, dull[i], Dulled);
            sum += dull[i];
        }
        for (var i = 0; i < paths.Length; i++)
        {
            var crossed = i % 2 == 0 ? sound : new(sound.Y, sound.X);
            paths[i][time % paths[i].Length] = crossed + (sum / 2 - dull[i]) * Kept;
        }
        time++;
        return sum / 2;
    }
}
