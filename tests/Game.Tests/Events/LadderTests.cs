/*
 * Checks how a number of points is placed on a ladder of reward thresholds: the progress shown,
 * the next requirement and the cells of the delivery list. The tests share one static ladder,
 * whose brackets loop, end or open with a free step. Steps hold the points added since the step
 * before, so expected requirements are running sums.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Game.Events.Thresholds;

namespace Kestrel.Tidewood.Game.Tests.Events;

public sealed class LadderTests
{
    const int Looping = 1, Ending = 2, WithPresent = 3;

    /// <summary>
    /// LoopStartIndex counts from one: after 10, 30 and 60 the steps of 20 and 30 repeat, giving
    /// 80, 110, 130 and 160.
    /// </summary>
    static readonly ThresholdEventType Ladder = new()
    {
        Id = new(1),
        LevelBrackets =
        [
            new() { LevelBracketId = Looping, LoopStartIndex = 2, Threshold = [Step(10), Step(20), Step(30)] },
            new() { LevelBracketId = Ending, Threshold = [Step(10), Step(10), Step(10)] },
            new() { LevelBracketId = WithPresent, Threshold = [Step(5, isFree: true), Step(10), Step(10)] },
        ],
    };

    static readonly DesignData Design = new() { ThresholdEvents = [Ladder] };

    /// <summary>
    /// Exactly at a lap's end the progress stays full: 60 points still show goal 60, though 80 is
    /// next. The last step of an ending ladder overflows: (35 - 20) / 10 = 1.5. A free step's 5
    /// points count for the next requirement, but not for the progress.
    /// </summary>
    [Theory]
    [InlineData(Looping, 20, 1, .5, 30, 30)]
    [InlineData(Looping, 60, 3, 1, 60, 80)]
    [InlineData(Looping, 80, 4, 0, 110, 110)]
    [InlineData(Looping, 110, 5, 1, 110, 130)]
    [InlineData(Looping, 145, 6, .5, 160, 160)]
    [InlineData(Ending, 10, 1, 0, 20, 20)]
    [InlineData(Ending, 35, 3, 1.5, 30, 30)]
    [InlineData(WithPresent, 0, 1, 0, 10, 5)]
    [InlineData(WithPresent, 5, 1, .5, 10, 15)]
    public void Points_find_their_place_on_the_ladder(
        int bracket, int points, int level, double progress, int shownGoal, int nextRequirement)
    {
        Assert.Equal(
            new(level, progress, shownGoal), Design.GetThresholdEventProgressInformation(Ladder.Id, points, bracket));
        Assert.Equal(nextRequirement, EventThresholdReachableCondition.GetPointRequirementForNextThreshold(
            new() { Points = points }, Ladder, bracket));
    }

    [Fact]
    public void The_delivery_list_holds_what_is_collected_and_seven_more()
    {
        var cells = new ThresholdEventCellViewDataFactory(Ladder)
            .FillWithCellViewData(30, 54, Looping, out var claimed);

        Assert.Equal(2, claimed);
        Assert.Equal([10, 30, 60, 80, 110, 130, 160, 180, 210], cells.Select(cell => cell.PointRequirement));
        // 54 points are .8 of the way from 30 to 60; the third cell shows that less half a step.
        Assert.Equal([1, 1, .3, 0], cells.Take(4).Select(cell => Math.Round(cell.ProgressBarFillPercentage, 2)));
    }

    [Fact]
    public void Of_the_thresholds_that_wait_only_the_first_can_be_collected()
    {
        var delivered = 0;
        var cells = new ThresholdEventCellViewDataFactory(Ladder)
            .FillWithCellViewData(10, 100, Looping, points => Task.FromResult(delivered = points), out _);

        _ = Assert.Single(cells, cell => cell.IsReadyToCollect).CollectCallbackAsync();

        // Of 30, 60 and 80 only 30 is ready, and its callback gets the step's 20 points, not the
        // total.
        Assert.Equal(20, delivered);
        Assert.Equal(1, Assert.Single(cells, cell => cell.IsThresholdCompleted).ThresholdNumber);
    }

    static EventThreshold Step(int points, bool isFree = false) =>
        new() { AdditionalRequiredPoints = points, FreeReward = isFree };
}
