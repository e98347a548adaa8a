using System.Numerics;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Audio.Mixing;

namespace Kestrel.Tidewood.Engine.Audio.Music;

/// <summary>Plays one little piece after the other, with time to listen to the sea in between.</summary>
sealed class PianoMusic(IAssets assets, Random random) : ISoundStream
{
    const double ShortestPause = 12, LongestPause = 35;

    /// <summary>How fast a string falls silent once its key is let go.</summary>
    const float Damping = 4;

    sealed class Sounding(Note note, ISoundStream strings)
    {
        public double End => note.Start + note.Length;
        public ISoundStream Strings => strings;
        public float Level = 2 * note.Strength * note.Strength;
        /// <summary>Keys that are pressed softly sound darker.</summary>
        public readonly float Brightness = .1f + .45f * note.Strength;
        public Vector2 Soft;
    }

    readonly Composer composer = new(random);
    readonly Room room = new();
    readonly List<Sounding> sounding = [];
    readonly Queue<Note> coming = [];
    readonly Vector2[] scratch = new Vector2[512];
    Task<PianoKeys>? loading;
    double time, nextPiece;

    public int Read(Span<Vector2> frames)
    {
        frames.Clear();
        loading ??= Task.Run(() => new PianoKeys(assets));
        if (loading.IsCompletedSuccessfully) Play(loading.Result, frames);
        return loading.IsFaulted ? 0 : frames.Length;
    }

    void Play(PianoKeys piano, Span<Vector2> frames)
    {
        if (time >= nextPiece) Begin();
        while (coming.TryPeek(out var note) && note.Start <= time)
            sounding.Add(new(coming.Dequeue(), piano.Play(note.Key)));
        for (var i = sounding.Count - 1; i >= 0; i--)
            if (!Add(sounding[i], frames)) sounding.RemoveAt(i);
        foreach (ref var frame in frames) frame += room.Answer(frame) * .25f;
        time += (double)frames.Length / Mixer.Rate;
    }

    void Begin()
    {
        (time, sounding.Capacity) = (0, 32);
        foreach (var note in composer.Compose()) coming.Enqueue(note);
        nextPiece = coming.Max(note => note.Start) + ShortestPause + (LongestPause - ShortestPause) * random.NextDouble();
    }

    bool Add(Sounding note, Span<Vector2> frames)
    {
        var count = note.Strings.Read(scratch.AsSpan(0, frames.Length));
        var fading = time >= note.End ? 1 - Damping / Mixer.Rate : 1;
        for (var i = 0; i < count; i++)
        {
            note.Level *= fading;
            note.Soft = Vector2.Lerp(note.Soft, scratch[i], note.Brightness);
            frames[i] += note.Soft * note.Level;
        }
        return count == frames.Length && note.Level > .0005f;
    }
}
