using System.Numerics;

namespace Kestrel.Tidewood.Engine.Audio.Mixing;

/// <summary>One playing sound. The game sets volume and balance; the mixer ramps to them to avoid clicks.</summary>
public sealed class Voice(ISoundStream sound, double delay = 0, double fadeTime = 0)
{
    /// <summary>Even an immediate stop fades over this many seconds, to avoid a click.</summary>
    const double ShortestFade = .01;

    readonly float step = (float)(1 / (Math.Max(fadeTime, ShortestFade) * Mixer.Rate));
    volatile float volume, balance;
    volatile bool isStopped;
    int silence = (int)(delay * Mixer.Rate);
    Vector2? heard = fadeTime > 0 ? Vector2.Zero : null;

    public float Volume
    {
        get => volume;
        set => volume = value;
    }

    /// <summary>From -1, only on the left, to 1, only on the right.</summary>
    public float Balance
    {
        get => balance;
        set => balance = value;
    }

    public void Stop() => isStopped = true;

    /// <summary>Adds its samples to the mix. False once it has ended.</summary>
    internal bool MixInto(Span<Vector2> output, Span<Vector2> own)
    {
        if (isStopped && (heard ?? Vector2.Zero) == Vector2.Zero) return false;
        var skipped = Math.Min(silence, output.Length);
        silence -= skipped;
        output = output[skipped..];
        if (output.IsEmpty) return true;

        var count = sound.Read(own[..output.Length]);
        var sides = new Vector2(1 - MathF.Max(balance, 0), 1 + MathF.Min(balance, 0));
        var wanted = isStopped ? Vector2.Zero : volume * sides;
        var level = heard ?? wanted;
        for (var i = 0; i < count; i++)
        {
            level += Vector2.Clamp(wanted - level, new(-step), new(step));
            output[i] += own[i] * level;
        }
        heard = level;
        return count == output.Length;
    }
}
