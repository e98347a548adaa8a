using System.Numerics;

namespace Kestrel.Tidewood.Engine.Audio.Mixing;

/// <summary>Sums all voices. The game thread starts them; the audio thread reads the mix.</summary>
public sealed class Mixer
{
    /// <summary>Frames a second.</summary>
    public const int Rate = 48_000;

    const int BlockSize = 512;

    readonly List<Voice> voices = [];
    readonly Vector2[] scratch = new Vector2[BlockSize];
    long framesTaken;

    /// <summary>Stops advancing when no device reads the mix.</summary>
    public long FramesTaken => Interlocked.Read(ref framesTaken);

    public void Play(Voice voice)
    {
        lock (voices) voices.Add(voice);
    }

    /// <summary>Takes the next frames.</summary>
    public void Mix(Span<Vector2> output)
    {
        output.Clear();
        lock (voices)
            for (var start = 0; start < output.Length; start += BlockSize)
                MixBlock(output[start..Math.Min(start + BlockSize, output.Length)]);
        Interlocked.Add(ref framesTaken, output.Length);
    }

    void MixBlock(Span<Vector2> output)
    {
        for (var i = voices.Count - 1; i >= 0; i--)
            if (!voices[i].MixInto(output, scratch)) voices.RemoveAt(i);
        foreach (ref var frame in output) frame = new(Limit(frame.X), Limit(frame.Y));
    }

    /// <summary>
    /// A soft limiter: leaves quiet samples alone and compresses loud ones, so that many voices don't clip.
    /// </summary>
    static float Limit(float value)
    {
        const float Knee = .7f;
        var above = MathF.Abs(value) - Knee;
        return above <= 0 ? value : MathF.CopySign(Knee + (1 - Knee) * above / (above + 1 - Knee), value);
    }
}
