/*
 * Puts a ten-second looping timeline on a mill and checks the player that runs it: jumping to a
 * moment with Show, playing on with test.Run, and moving between named ranges. The constructor
 * builds mill, smoke, tracks, cues and ranges anew for each test. Cues write their time into a
 * shared list, which shows how often and in what order they fired.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.Tracks;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Tests.Motion;

public sealed class TimelineTests : IDisposable
{
    readonly TestStage test = new();
    readonly SceneObject mill, smoke;
    readonly List<double> cues = [];
    readonly TimelinePlayer player;

    public TimelineTests()
    {
        // The resting state, x at 7 and smoke off, differs from what the tracks set, so a test can
        // tell rest from animation.
        smoke = new() { Active = false };
        mill = test.Add(new SceneObject { Position = new(7, 0, 0), Children = [smoke] });
        // The mill slides from x 0 at second 1 to x 4 at second 3. The ranges differ in their end:
        // idle loops, producing follows Progress, and ready freezes while its LeaveOffset tells
        // where to go on.
        player = mill.Add(new TimelinePlayer
        {
            Wrap = WrapMode.Loop,
            Timeline = new(10)
            {
                Tracks =
                [
                    Track.Keys(mill, ObjectProperties.Position,
                        new(1, Vector3.Zero),
                        new(3, new(4, 0, 0), Ease.Linear)),
                    Track.On(smoke, from: 4, to: 6),
                    Track.Cue(0, () => cues.Add(0)),
                    Track.Cue(1.5f, () => cues.Add(1.5)),
                ],
                Ranges =
                [
                    new("idle", 0, 2),
                    new("producing", 4, 8, RangeEnd.Follow),
                    new("ready", 8, 9, RangeEnd.Freeze, LeaveOffset: .5f),
                ],
            },
        });
    }

    public void Dispose() => test.Dispose();

    [Fact]
    public void Tracks_show_any_moment_and_return_to_rest()
    {
        // Before the first key the track leaves the mill at its resting place.
        player.Show(.5);
        Assert.Equal(7, mill.Position.X);
        player.Show(2);
        Assert.Equal(2, mill.Position.X);
        player.Show(5);
        Assert.Equal((4f, true), (mill.Position.X, smoke.Active));

        // Play begins at 0, before the first key and before the smoke's span, so both go back to
        // rest.
        player.Play();

        Assert.Equal((7f, false), (mill.Position.X, smoke.Active));
    }

    [Fact]
    public void The_current_range_loops_and_its_cues_sound_each_time()
    {
        player.Play();
        player.Range = "idle";

        // Five seconds in a range of two pass through it twice and end at 1. The cue at 0 fires
        // three times and the one at 1.5 twice.
        test.Run(5);

        Assert.Equal(1, player.Time, .02);
        Assert.Equal([0, 1.5, 0, 1.5, 0], cues);
    }

    [Fact]
    public void A_building_goes_through_its_day()
    {
        player.Play();
        player.Range = "idle";
        test.Run(3);

        // Naming a new range does not jump. Idle stands at 1 after 3 s, so one more second brings
        // it to 2, and it plays on from there to 4.
        player.Range = "producing";
        test.Run(1);
        Assert.Equal((2, false), (Math.Round(player.Time, 1), player.IsFollowing));
        test.Run(5);
        Assert.Equal((4, true), (player.Time, player.IsFollowing));
        // Half of the range from 4 to 8 is 6. Until Progress was set, the time stood still at 4.
        player.Progress = .5;
        test.Run(1);
        Assert.Equal(6, player.Time);
        player.Progress = 1;
        test.Run(.01);

        player.Range = "ready";
        test.Run(5);
        Assert.Equal((9, true), (player.Time, player.IsPlaying));

        // Leaving goes to the end of ready plus its LeaveOffset, 9 + .5. The next second runs over
        // the end at 10 and arrives at .5 in idle.
        player.LeaveRangeFor("idle");
        Assert.Equal(9.5, player.Time);
        test.Run(1);
        Assert.Equal(.5, player.Time, .02);
    }

    /// <summary>
    /// Progress is kept between 0 and .98 of the length, so an entry never lands on the range's
    /// end: idle gives 2 * .98 = 1.96, producing 4 + 4 * .98 = 7.92. NaN counts as full progress,
    /// and an unknown range leaves the time at 0.
    /// </summary>
    [Theory]
    [InlineData("idle", .5, 1)]
    [InlineData("idle", 1, 1.96)]
    [InlineData("idle", double.NaN, 1.96)]
    [InlineData("producing", .25, 5)]
    [InlineData("producing", 1.5, 7.92)]
    [InlineData("ready", -1, 8)]
    [InlineData("ready", 1, 8.98)]
    [InlineData("unknown", 1, 0)]
    public void Jumping_into_a_range_lands_inside_it(string range, double progress, double time)
    {
        player.Play();

        player.EnterRange(range, progress);

        Assert.Equal(time, player.Time, .0001);
    }

    [Theory]
    [InlineData(WrapMode.Hold, true, 10)]
    [InlineData(WrapMode.Loop, true, 2)]
    [InlineData(WrapMode.None, false, 10)]
    public void Awaiting_takes_as_long_as_the_timeline_whatever_comes_after(WrapMode wrap, bool isPlaying, double time)
    {
        var playing = player.PlayAsync(player.Timeline, wrap);
        test.Run(9.9);
        Assert.False(playing.IsCompleted);
        // At 12 s in total the wait of 10 s is over in all three modes. Hold stays at 10 and goes
        // on playing, Loop is 2 s into its next round, and None has stopped.
        test.Run(2.1);

        Assert.True(playing.IsCompletedSuccessfully);
        Assert.Equal(isPlaying, player.IsPlaying);
        Assert.Equal(time, player.Time, .02);
        Assert.True(player.PlayAsync(null).IsCompleted);
    }

    [Fact]
    public void Closing_the_view_ends_the_wait_and_showing_it_again_goes_on()
    {
        var playing = player.PlayAsync(player.Timeline);
        test.Run(2);

        // Deactivating cancels the wait, but the player keeps its place: the 5 s in between don't
        // count, and it stands at 2 afterwards.
        mill.Active = false;
        test.Run(5);
        mill.Active = true;

        Assert.True(playing.IsCanceled);
        Assert.Equal(2, player.Time, .02);
    }

    [Fact]
    public void Out_of_view_only_the_time_runs()
    {
        player.Play();
        player.IsInView = false;
        // The cues at 0 and 1.5 are passed in silence. Back in view, the mill is where second 2
        // puts it.
        test.Run(2);
        Assert.Equal((7f, 0), (mill.Position.X, cues.Count));

        player.IsInView = true;
        test.Run(.01);
        Assert.Equal(2, mill.Position.X, .05f);
    }

    [Theory]
    [InlineData(5, 10, 8)]
    [InlineData(10, 5, 6)]
    public void A_number_counts_in_whole_steps(long from, long to, long expected)
    {
        var shown = 0L;
        var count = new CountNumberTrack(0, 10, number => shown = number);
        count.SetValues(from, to);
        player.Timeline = new(10) { Tracks = [count] };

        // At .7 of the way the values are 8.5 and 6.5. The fraction is cut off in both directions,
        // giving 8 and 6, and the last moment gives the target itself.
        player.Show(7);
        Assert.Equal(expected, shown);
        player.Show(10);
        Assert.Equal(to, shown);
    }
}
