using System.Numerics;

namespace Kestrel.Tidewood.Engine.Audio.Mixing;

/// <summary>One sound that plays. The game says how loud it shall be, the mixer gets there without a crackle.</summary>
public sealed class Voice(ISoundStream sound, double delay = 0, double fadeTime = 0)
{
    /// <summary>Even a hard stop takes so many seconds, or it would crackle.</summary>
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

    /// <summary>Adds itself to the others. False once it has ended.</summary>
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
