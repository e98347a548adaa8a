using System.Numerics;
using Kestrel.Tidewood.Engine.Audio.Mixing;

namespace Kestrel.Tidewood.Engine.Audio.Music;

/// <summary>A note that sounds, until its string is still.</summary>
sealed class PianoVoice(Note note, ISoundStream recording)
{
    /// <summary>How fast it falls silent once the key is let go, and when nobody hears it any more.</summary>
    const float Damping = 4, Still = .0005f;

    /// <summary>Keys that are pressed softly sound darker.</summary>
    readonly float brightness = .1f + .45f * note.Strength;

    float level = 2 * note.Strength * note.Strength;
    Vector2 soft;

    /// <summary>Adds itself to the others. False once it is still.</summary>
    public bool MixInto(Span<Vector2> frames, Span<Vector2> own, double time)
    {
        var count = recording.Read(own[..frames.Length]);
        var fading = time >= note.Start + note.Length ? 1 - Damping / Mixer.Rate : 1;
        for (var i = 0; i < count; i++)
        {
            level *= fading;
            soft = Vector2.Lerp(soft, own[i], brightness);
            frames[i] += soft * level;
        }
        return count == frames.Length && level > Still;
    }
}
