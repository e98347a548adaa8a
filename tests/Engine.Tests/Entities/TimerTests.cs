/*
 * Checks the systems that count timers down, move an entity along a curve and scale it over time.
 * Each test creates an entity with the components a system needs, lets game.Frames pass time and
 * reads the result from the entity. The expected numbers rest on one call of Frames() advancing a
 * quarter of a second. The curve takes its progress from the timer components, so its entities are
 * built by the same Timer helper.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;

namespace Kestrel.Tidewood.Engine.Tests.Entities;

public sealed class TimerTests : IDisposable
{
    readonly EntityGame game = new();

    public TimerTests()
    {
        game.Systems.Add<MoveAlongCurveSystem>();
        game.Systems.Add<TickTimerSystem>();
        game.Systems.Add<ScaleEntityOverTimeSystem>();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Timers_count_down_and_are_marked_once_until_they_start_again()
    {
        // Half a second lasts two calls of Frames: .25 is left after the first and 0 after the
        // second, which also adds the tag.
        var timer = Timer(.5);
        game.Frames();
        Assert.Equal(.25, timer.Get<TimerRemainingTime>().Value);
        Assert.False(timer.Has<TimerFinishedTag>());

        game.Frames();
        Assert.Equal(0, timer.Get<TimerRemainingTime>().Value);
        Assert.True(timer.Has<TimerFinishedTag>());

        // The second value is the moment of the end, from which the remaining time is worked out:
        // 1 - .25 = .75. The finished tag is taken off by hand as part of the restart.
        timer.Set(new TimerData(1, game.CurrentUtcTimestampDouble + 1)).Remove<TimerFinishedTag>();
        game.Frames();
        Assert.Equal(.75, timer.Get<TimerRemainingTime>().Value);
    }

    [Fact]
    public void A_flight_bends_from_origin_to_destination_while_its_timer_runs()
    {
        // The middle point pulls the path without lying on it. Halfway, the weights are .25, .5
        // and .25, which gives x = .5 * 5 + .25 * 10 = 5 and y = .5 * 10 = 5.
        var ball = Timer(.5).Set<WorldPosition>()
            .Set(new CurveMovementData(Vector3.Zero, new(5, 10, 0), new(10, 0, 0)));
        // With no duration there is no progress to divide by, and the entity has to stand at its
        // destination after the first step.
        var instant = Timer(0).Set<WorldPosition>().Set(new CurveMovementData(Vector3.Zero, Vector3.Zero, Vector3.One));
        game.Frames();
        Assert.Equal(new(5, 5, 0), ball.Get<WorldPosition>().Value);
        Assert.Equal(Vector3.One, instant.Get<WorldPosition>().Value);

        game.Frames();
        Assert.Equal(new(10, 0, 0), ball.Get<WorldPosition>().Value);
    }

    /// <summary>
    /// From 1 to 3 in half a second, a quarter of a second reaches 2. With zero seconds the target
    /// is reached at once.
    /// </summary>
    [Theory]
    [InlineData(.5f, 2, 3)]
    [InlineData(0, 3, 3)]
    public void Scaling_takes_its_time_and_ends_at_the_target(float seconds, float first, float last)
    {
        var growing = game.World.Create().Set<WorldScale>()
            .Set(new ScaleEntityProcessData(1, 3)).Set(new ScaleEntityProcessTime(seconds));
        game.Frames();
        Assert.Equal(first, growing.Get<WorldScale>().Value.X);

        game.Frames();
        Assert.Equal(last, growing.Get<WorldScale>().Value.X);
        // Losing its process data is what ends the scaling.
        Assert.False(growing.Has<ScaleEntityProcessData>());
    }

    /// <summary>
    /// The remaining time starts at its default and is filled in by the tick, so it means nothing
    /// before the first frame.
    /// </summary>
    Entity Timer(double seconds) => game.World.Create().Set<TimerRemainingTime>()
        .Set(new TimerData(seconds, game.CurrentUtcTimestampDouble + seconds));
}
