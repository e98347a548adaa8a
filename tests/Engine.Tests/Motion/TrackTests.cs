/*
 * Puts single tracks on a UI node and checks the values they give at chosen moments, what Stop
 * restores, and the objects that tracks or a spawner create. The Play helper wraps tracks into a
 * ten-second timeline and starts it; tests then jump with Show or let time pass with test.Run.
 * Spawning relies on the pooling service and the loaf template that the constructor sets up.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.States;
using Kestrel.Tidewood.Engine.Motion.Tracks;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Engine.Tests.Motion;

public sealed class TrackTests : IDisposable
{
    readonly TestStage test = new();
    readonly UiNode thing;

    public TrackTests()
    {
        // The service needs the templates when it is created, so they come first. It is added to
        // the stage and to the tools.
        thing = test.Add(new UiNode());
        var templates = test.Stage.Tools.AddTool(new Templates());
        templates.Register("loaf", () => new());
        test.Stage.Tools.AddTool(test.Add(new ScenePoolingService(templates)));
    }

    public void Dispose() => test.Dispose();

    [Theory]
    [InlineData(.5, 0)]
    [InlineData(1.25, .5)]
    [InlineData(2.75, .25)]
    public void Opacity_is_the_weighted_sum_of_its_clips_until_the_timeline_stops(double time, float opacity)
    {
        // A rest value of .9 shows that time without a clip means 0 and not the rest value. At
        // 1.25 the first clip is half eased in. At 2.75 it has a quarter of its overlap left, so
        // the sum is .25 * 1 + .75 * 0.
        thing.Opacity = .9f;
        var player = Play(new UiGroupTrack(thing, new(1, 3, Alpha: 1) { EaseIn = .5f }, new(2, 4, Alpha: 0)));

        player.Show(time);
        Assert.Equal(opacity, thing.Opacity, .001f);
        player.Stop();
        Assert.Equal(.9f, thing.Opacity);
    }

    [Theory]
    [InlineData(.5, false, 1)]
    [InlineData(2, false, 1.5)]
    [InlineData(3.5, false, 2.5)]
    [InlineData(9, false, 3)]
    [InlineData(1, true, 2)]
    [InlineData(3, true, 1)]
    public void Tween_clips_start_from_the_result_of_those_before(double time, bool isFrom, float scale)
    {
        // The first clip goes from 1 to 2 and the second from there to 3, so 3.5 gives 2.5, and
        // the last result holds after the clips. With IsFrom the first clip runs from 2 back to
        // the resting 1.
        var player = Play(new TimelineTweenScaleTrack(thing, new(1, 3, new(2)) { IsFrom = isFrom }, new(3, 4, new(3))));

        player.Show(time);
        Assert.Equal(scale, thing.Scale.X, .001f);
        player.Stop();
        Assert.Equal(Vector3.One, thing.Scale);
    }

    [Fact]
    public void A_rotation_goes_angle_by_angle_in_the_world()
    {
        // Parent and child add up to 350 degrees around y. Halfway to 10 is 180, since the numbers
        // themselves are blended; the short way round would pass 0 instead.
        thing.Rotation = EulerAngles.ToRotation(new(0, 300, 0));
        var child = thing.Add(new SceneObject { Rotation = EulerAngles.ToRotation(new(20, 50, 30)) });

        Play(new TimelineTweenRotateTrack(child, new TimelineTweenClip<Vector3>(0, 2, new(20, 10, 30)))).Show(1);

        Assert.True(Vector3.Distance(new(20, 180, 30), EulerAngles.Of(thing.Rotation * child.Rotation)) < .1f);
    }

    [Theory]
    [InlineData(1, 0, 5)]
    [InlineData(1.25f, 5, 5)]
    public void A_move_starts_from_the_last_target_unless_the_clips_touch(float secondStart, float x, float y)
    {
        var east = test.Add(new SceneObject { Position = new(10, 0, 0) });
        var up = test.Add(new SceneObject { Position = new(0, 10, 0) });
        // With a gap between the clips, the second starts from east, so halfway it is at (5, 5).
        // When it begins right at the end of the first, it starts from the original place, which
        // gives (0, 5).
        var player = Play(new TimelineTweenMoveToTransformTrack(
            thing, new(0, 1, east), new(secondStart, secondStart + 1, up)));

        player.Show(secondStart + .5);

        Assert.Equal(new(x, y, 0), thing.Position);
    }

    [Fact]
    public void A_jump_marker_repeats_its_section_while_the_condition_holds()
    {
        // The condition counts down as it is asked, so it holds twice. The 5 s are spent on 0 to
        // 2, twice on 1 to 2, and then on 2 to 3.
        var repeats = 2;
        var player = Play(new NotificationMarkerTrack(new JumpToMarkerByCondition(2, new(1), () => repeats-- > 0)));

        test.Run(5);

        Assert.Equal(3, player.Time, .05);
    }

    [Fact]
    public void A_spawned_object_lives_as_long_as_its_clip()
    {
        Play(new TimelineObjectSpawningTrack(thing, new TimelineObjectSpawningClip(1, 2, "loaf")));

        test.Run(1.5);
        Assert.Single(thing.Children);
        test.Run(1);
        Assert.Empty(thing.Children);
    }

    [Fact]
    public void Spawned_objects_take_the_free_tracks_in_order()
    {
        // One track is bound already and one is free, for two shelves. The first loaf gets the
        // free track and scale 2, the second finds none left and keeps 1.
        var taken = new AnimationTrack(ObjectProperties.Scale) { Binding = thing };
        var free = new AnimationTrack(ObjectProperties.Scale, new Keyframe<Vector3>(0, new(2)));
        SceneObject[] shelves = [thing.Add(new SceneObject()), thing.Add(new SceneObject())];
        var spawner = thing.Add(new DynamicAnimationObjectSpawner(Play(taken, free), shelves));

        spawner.SetDynamicAnimationObjects("loaf");
        Assert.Equal([2, 1], shelves.Select(shelf => shelf.Children.Single().Scale.X));

        // Disposing takes back the bindings made for loaves and leaves the one that was there
        // before.
        spawner.DisposeSpawnedObjects();
        Assert.Equal((thing, null), (taken.Binding, free.Binding));
        Assert.All(shelves, shelf => Assert.Empty(shelf.Children));
    }

    /// <summary>
    /// Playing before Show matters to tests that call Stop afterwards to see the rest values
    /// return.
    /// </summary>
    TimelinePlayer Play(params Track[] tracks)
    {
        var player = thing.Add(new TimelinePlayer { Timeline = new(10) { Tracks = tracks } });
        player.Play();
        return player;
    }
}
