/*
 * Checks when the audio service plays, refuses, replaces and forgets sounds, and how loud they
 * reach each ear. The tests register assets in the library of an AudioGame, start them by key and
 * move virtual time on with Run, which first waits for loads on other threads. They then ask
 * IsPlaying about the returned id or Listen for the volume, where 1 is a hum at full strength.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Tests.Audio;

public sealed class AudioServiceTests : IDisposable
{
    /// <summary>
    /// Full volume up to 10 units, silence from 110 on, and a straight line between: at 60 it is 1
    /// - 50/100 = .5.
    /// </summary>
    static readonly AudioAsset InTheWorld = new()
    {
        Bus = AudioBus.Ambience, ShouldLoop = true, SpatialBlend = 1, MinDistance = 10, MaxDistance = 110,
    };

    readonly AudioGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_sound_plays_once_it_is_loaded_and_ends_by_the_clock()
    {
        // Another thread loads it, and could otherwise be done before Play returns.
        var mayLoad = new TaskCompletionSource();
        // The load blocks until mayLoad is set, so both calls of Play return their ids, 1 and 2,
        // while nothing can sound yet. The second is stopped in that state and must not start when
        // its clip arrives.
        var slowHum = new ClipSource(assets =>
        {
            mayLoad.Task.Wait();
            return AudioGame.Hum.Load(assets);
        });
        Register("hum", new() { Clips = [slowHum] });
        var first = Play("hum");
        var stopped = Play("hum");
        game.Service.Stop(stopped);
        mayLoad.SetResult();
        Assert.Equal((1, 2, false), (first, stopped, game.Service.IsPlaying(first)));

        game.Run(.1);
        Assert.True(game.Service.IsPlaying(first));
        Assert.False(game.Service.IsPlaying(stopped));
        // The hum lasts one second: at .9 it still plays, at 1.2 it is over.
        game.Run(.8);
        Assert.True(game.Service.IsPlaying(first));
        game.Run(.2);
        Assert.False(game.Service.IsPlaying(first));
    }

    /// <summary>
    /// AlwaysPlay has a limit too: .05 seconds after the first the second is refused, while after
    /// .5 both play. With DontPlay the second gets its turn at 1.1, because the first has ended by
    /// then.
    /// </summary>
    [Theory]
    [InlineData(MultipleInstancesPolicy.OverrideExisting, .05, "second")]
    [InlineData(MultipleInstancesPolicy.DontPlay, .5, "first")]
    [InlineData(MultipleInstancesPolicy.DontPlay, 1.1, "second")]
    [InlineData(MultipleInstancesPolicy.AlwaysPlay, .05, "first")]
    [InlineData(MultipleInstancesPolicy.AlwaysPlay, .5, "first second")]
    public void A_sound_wanted_again(MultipleInstancesPolicy policy, double later, string playing)
    {
        Register("hum", new() { WhenMultipleInstances = policy });
        var first = PlayNow("hum");
        game.Run(later);
        var second = PlayNow("hum");

        var heard = new[] { ("first", first), ("second", second) }.Where(play => game.Service.IsPlaying(play.Item2));
        Assert.Equal(playing, string.Join(' ', heard.Select(play => play.Item1)));
    }

    [Theory]
    [InlineData(AudioBus.Effects, 1, true)]
    [InlineData(AudioBus.Effects, 0, false)]
    [InlineData(AudioBus.Music, 9, false)]
    public void With_all_voices_busy_only_a_weaker_sound_of_the_same_bus_gives_way(
        AudioBus bus, int priority, bool plays)
    {
        // Fills all 32 voices, each with a key of its own, so that no rule about repeats of one
        // sound interferes. Only number 20 has priority 0: a late 1 takes its voice, a late 0
        // doesn't, and even a 9 on the music bus leaves it alone.
        for (var i = 0; i < 32; i++) Register($"hum{i}", new() { Priority = i == 20 ? 0 : 5 });
        Register("late", new() { Bus = bus, Priority = priority });
        var busy = Enumerable.Range(0, 32).Select(i => PlayNow($"hum{i}")).ToArray();

        Assert.Equal(plays, game.Service.IsPlaying(PlayNow("late")));
        Assert.Equal(!plays, game.Service.IsPlaying(busy[20]));
        Assert.Equal(plays ? 31 : 32, busy.Count(game.Service.IsPlaying));
    }

    [Fact]
    public void The_player_and_the_distance_set_the_volume()
    {
        Register("hum", InTheWorld);
        game.Camera.Target = 5 * game.Camera.Forward;
        game.Service.Play("hum", Vector3.Zero);
        game.Run(.01);
        Assert.Equal(1, game.Listen().X, .01f);

        game.Camera.Target = 60 * game.Camera.Forward;
        game.Run(.01);
        Assert.Equal(.5f, game.Listen().X, .01f);

        game.Service.SetVolume(AudioBus.Ambience, .5f);
        game.Service.SetVolume(AudioBus.Music, 0);
        game.Run(.01);
        // A volume setting of .5 multiplies the signal by about .2027, not by .5; with the
        // distance's .5 this gives about .1. GetVolume still returns the setting itself.
        Assert.Equal(.5f * .2027f, game.Listen().X, .01f);
        Assert.Equal(.5f, game.Service.GetVolume(AudioBus.Ambience));
    }

    /// <summary>
    /// The ear turned away loses .08 for each unit to the side: 5 units leave .6 and 10 leave .2.
    /// No row goes beyond MinDistance, so distance takes nothing off.
    /// </summary>
    [Theory]
    [InlineData(-10, 1, .2)]
    [InlineData(0, 1, 1)]
    [InlineData(5, .6, 1)]
    [InlineData(10, .2, 1)]
    public void A_sound_comes_from_the_side_on_which_the_player_sees_it(float units, float left, float right)
    {
        Register("hum", InTheWorld);
        var (point, _) = game.Camera.ToWindow(units * game.Camera.Right);
        Assert.Equal(Math.Sign(units), Math.Sign(MathF.Round(point.X - game.Camera.WindowSize.X / 2)));
        game.Service.Play("hum", units * game.Camera.Right);
        game.Run(.01);
        var heard = game.Listen();
        Assert.Equal((left, right), (MathF.Round(heard.X, 2), MathF.Round(heard.Y, 2)));
    }

    [Fact]
    public void Sounds_are_forgotten_after_half_a_minute_unless_pinned_or_playing()
    {
        var loads = new List<string>();
        foreach (var name in (string[])["short", "endless", "pinned"])
            Register(name, new()
            {
                ShouldLoop = name == "endless",
                Clips = [new(assets =>
                {
                    // Clips load on other threads, which may add their names at the same time;
                    // that is also why the names are sorted before they are compared.
                    lock (loads) loads.Add(name);
                    return AudioGame.Hum.Load(assets);
                })],
            });
        string[] names = ["short", "endless", "pinned"];
        game.Service.PreloadAndPreserveAsset("pinned");
        // A pin that is released again must count as none, so "short" is forgotten like an
        // unpinned sound.
        game.Service.ReleasePreservedAsset("short", game.Service.PreloadAndPreserveAsset("short"));

        foreach (var name in names) PlayNow(name);
        game.Run(29);
        foreach (var name in names) PlayNow(name);
        Assert.Equal(3, loads.Count);
        // Two minutes go by. "endless" is still playing and "pinned" is held, so only "short" has
        // to load a second time.
        for (var i = 0; i < 4; i++) game.Run(30);
        foreach (var name in names) PlayNow(name);
        Assert.Equal(["endless", "pinned", "short", "short"], loads.Order());
    }

    [Fact]
    public void A_missing_sound_is_silent_tells_the_log_and_is_tried_again()
    {
        var lines = new List<LogLine>();
        using var log = Log.To(lines.Add);
        Assert.False(game.Service.IsPlaying(PlayNow("squeak")));
        Assert.Contains("squeak", Assert.Single(lines).Text);
        // The failed load must not be remembered: the same key plays as soon as it is registered.
        Register("squeak", new());
        Assert.True(game.Service.IsPlaying(PlayNow("squeak")));
        // -1 means that no sound was started, here for an empty key and below after the loop has
        // quit.
        Assert.Equal(-1, game.Service.Play(""));
        game.Loop.Quit();
        Assert.Equal(-1, game.Service.Play("click"));
    }

    /// <summary>
    /// An asset without clips gets the hum, so tests need to state only the settings they are
    /// about.
    /// </summary>
    void Register(string key, AudioAsset asset) =>
        game.Library.Add(key, asset.Clips.Count > 0 ? asset : asset with { Clips = [AudioGame.Hum] });

    int Play(string key) => game.Service.Play(key);

    /// <summary>
    /// The short run lets the clip load and start, so IsPlaying can be asked at once, while the
    /// clock hardly moves.
    /// </summary>
    int PlayNow(string key)
    {
        var id = Play(key);
        game.Run(.001);
        return id;
    }
}
