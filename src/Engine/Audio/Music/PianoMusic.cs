using System.Numerics;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Audio.Mixing;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Audio.Music;

/// <summary>Plays one little piece after the other, with time to listen to the sea in between.</summary>
sealed class PianoMusic(IAssets assets, Random random) : ISoundStream
{
    const double ShortestPause = 12, LongestPause = 35;

    /// <summary>Notes begin at the next block, a hundredth of a second late at most.</summary>
    const int BlockSize = 512;

    const float Echo = .25f;

    readonly Composer composer = new(random);
    readonly Reverb reverb = new();
    readonly List<PianoVoice> strings = [];
    readonly Queue<Note> coming = [];
    readonly Vector2[] scratch = new Vector2[BlockSize];
    Task<PianoKeys>? loading;
    double time, nextPiece;

    /// <summary>Silent until the piano samples have loaded; they load only when the music is audible.</summary>
    public int Read(Span<Vector2> frames)
    {
        frames.Clear();
        loading ??= Task.Run(() => new PianoKeys(assets));
        if (loading.IsFaulted)
        {
            Log.Exception<PianoMusic>(loading.Exception);
            return 0;
        }
        if (loading.IsCompleted)
            for (var start = 0; start < frames.Length; start += BlockSize)
                Play(loading.Result, frames[start..Math.Min(start + BlockSize, frames.Length)]);
        return frames.Length;
    }

    void Play(PianoKeys piano, Span<Vector2> frames)
    {
        if (time >= nextPiece) Begin();
        while (coming.TryPeek(out var note) && note.Start <= time)
            strings.Add(new(coming.Dequeue(), piano.Play(note.Key)));
        for (var i = strings.Count - 1; i >= 0; i--)
            if (!strings[i].MixInto(frames, scratch, time)) strings.RemoveAt(i);
        foreach (ref var frame in frames) frame += reverb.Answer(frame) * Echo;
        time += (double)frames.Length / Mixer.Rate;
    }

    void Begin()
    {
        foreach (var note in composer.Compose()) coming.Enqueue(note);
        nextPiece = coming.Last().Start + ShortestPause + (LongestPause - ShortestPause) * random.NextDouble();
        time = 0;
    }
}
