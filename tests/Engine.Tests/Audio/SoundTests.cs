/*
 * Checks recorded and synthesized clips for length, an early start and a sensible loudness, and
 * the mixer for clean sums and endings. A source is loaded into a clip, whose Play gives a stream;
 * the tests read frames from it directly or through voices in a mixer.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Audio.Mixing;

namespace Kestrel.Tidewood.Engine.Tests.Audio;

public class SoundTests
{
    static readonly SynthesizedSounds Made = new(new(5));

    public static TheoryData<string, ClipSource, double> Sounds => new()
    {
        { "mp3", "click", .2 },
        { "wave", "bell", 6.5 },
        { "vorbis", "../music/piano/60", 16 },
        { "splash", Made.Splash, 1 },
        { "sea", Made.Sea, double.PositiveInfinity },
        { "wind", Made.Wind, double.PositiveInfinity },
        { "piano", Made.Piano, double.PositiveInfinity },
    };

    [Theory, MemberData(nameof(Sounds))]
    public void Every_sound_starts_soon_and_is_neither_faint_nor_distorted(
        string name, ClipSource source, double length)
    {
        var clip = source.Load(new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets")));
        Assert.Equal(length, clip.Length, .5);

        var stream = clip.Play();
        var frames = new Vector2[Mixer.Rate / 5];
        // The piano may begin with silence, so it is read again and again, .2 seconds of sound at
        // a time, for up to a minute.
        if (name == "piano") Assert.True(SpinWait.SpinUntil(() => IsHeard(stream, frames), 60_000));
        else Assert.True(IsHeard(stream, frames));

        // Twenty seconds is more than the longest finite sound, so only an endless one fills the
        // buffer.
        frames = new Vector2[20 * Mixer.Rate];
        var count = stream.Read(frames);
        var loudest = frames.Max(frame => Vector2.Abs(frame).Length());
        // The click lasts about .2 seconds, and the read before may have used it up, so silence is
        // allowed here.
        Assert.InRange(loudest, name is "mp3" ? 0 : .05f, 1.2f);
        Assert.Equal(double.IsInfinity(length), count == frames.Length);
    }

    [Fact]
    public void Many_voices_together_dont_distort_and_stopping_one_doesnt_crackle()
    {
        var mixer = new Mixer();
        var voices = Enumerable.Range(0, 32)
            .Select(_ => new Voice(AudioGame.Hum.Load(new FolderAssets("")).Play(loops: true)) { Volume = 1 })
            .ToArray();
        foreach (var voice in voices) mixer.Play(voice);
        var frames = new Vector2[1000];
        mixer.Mix(frames);
        // 32 hums of .1 add up to 3.2, which the mixer must bring down to 1 or less.
        Assert.InRange(frames[^1].X, .9f, 1);

        foreach (var voice in voices) voice.Stop();
        mixer.Mix(frames);
        // First is the later frame of a pair, so the difference is the drop: at most .01 a frame,
        // and never a rise.
        Assert.All(frames.Skip(1).Zip(frames), pair => Assert.InRange(pair.Second.X - pair.First.X, 0, .01f));
        Assert.Equal(0, frames[^1].X);
    }

    static bool IsHeard(ISoundStream stream, Span<Vector2> frames)
    {
        stream.Read(frames);
        foreach (var frame in frames)
            if (frame.Length() > .01f) return true;
        return false;
    }
}
