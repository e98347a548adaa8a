using System.Numerics;

namespace Kestrel.Tidewood.Engine.Audio.Mixing;

/// <summary>Adds up all voices. The game starts them, another thread takes the sum.</summary>
public sealed class Mixer
{
    /// <summary>Frames a second.</summary>
    public const int Rate = 48_000;

    const int BlockSize = 512;

    readonly List<Voice> voices = [];
    readonly Vector2[] scratch = new Vector2[BlockSize];

    public void Play(Voice voice)
    {
        lock (voices) voices.Add(voice);
    }

    public void Mix(Span<Vector2> output)
    {
        output.Clear();
        for (var start = 0; start < output.Length; start += BlockSize)
        {
            var block = output[start..Math.Min(start + BlockSize, output.Length)];
            lock (voices)
                for (var i = voices.Count - 1; i >= 0; i--)
                    if (!voices[i].MixInto(block, scratch)) voices.RemoveAt(i);
            foreach (ref var frame in block) frame = new(Limit(frame.X), Limit(frame.Y));
        }
    }

    /// <summary>Leaves quiet sound as it is and bends the loudest, so that many voices together don't distort.</summary>
    static float Limit(float value)
    {
        const float Knee = .7f;
        var above = MathF.Abs(value) - Knee;
        return above <= 0 ? value : MathF.CopySign(Knee + (1 - Knee) * above / (above + 1 - Knee), value);
    }
}
