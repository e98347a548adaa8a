using System.Numerics;

namespace Kestrel.Tidewood.Engine.Audio.Mixing;

/// <summary>One playing sound. The game sets a target volume; the mixer ramps to it to avoid clicks.</summary>
public sealed class Voice(ISoundStream sound, double delay = 0, double fadeTime = 0)
{
    /// <summary>Even an immediate stop fades over this many seconds, to avoid a click.</summary>
    const double ShortestFade = .01;

    readonly float step = (float)(1 / (Math.Max(fadeTime, ShortestFade) * Mixer.Rate));
    volatile float volume;
    volatile bool isStopped;
    int silence = (int)(delay * Mixer.Rate);
    float? heard = fadeTime > 0 ? 0 : null;

    public float Volume
    {
        get => volume;
        set => volume = value;
    }

    public void Stop() => isStopped = true;

    /// <summary>Adds its samples to the mix. False once it has ended.</summary>
    internal bool MixInto(Span<Vector2> output, Span<Vector2> own)
    {
        if (isStopped && heard is null or 0) return false;
        var skipped = Math.Min(silence, output.Length);
        silence -= skipped;
        output = output[skipped..];
        if (output.IsEmpty) return true;

        var count = sound.Read(own[..output.Length]);
        var wanted = isStopped ? 0 : volume;
        var level = heard ?? wanted;
        for (var i = 0; i < count; i++)
        {
            level += Math.Clamp(wanted - level, -step, step);
            output[i] += own[i] * level;
        }
        heard = level;
        return count == output.Length;
    }
}
