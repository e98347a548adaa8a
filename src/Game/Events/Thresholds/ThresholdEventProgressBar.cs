/*
 * Shows how far a player has come towards the next threshold, as a bar, a pair of numbers and the
 * threshold's number or a present. Both public methods take point totals from before and after,
 * and LevelData turns them into levels and shares of a level. One method sets the result at once;
 * the other starts at the old level and lets the bar climb. While it climbs, the bar's level event
 * calls ShowThresholdNumber, which reads the state that LevelData stored in a field. Lookups that
 * fail are logged and leave the display with fallback values.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <summary>The way to the next threshold of a ladder, whose number stands at the bar's end.</summary>
public sealed class ThresholdEventProgressBar : UiNode
{
    readonly LocalizerNumberAnimator progress = new() { Style = null, MaxLines = 1 };
    readonly Localizer number = new() { Style = TextStyles.On(Palette.Blue, 36), MaxLines = 1 };
    readonly IconView extraReward = new("gift", 51) { Active = false };
    readonly ItemIcon pointsIcon = new(size: 78) { AlignX = Align.Start };
    readonly AnimatedLevelProgressBar bar;
    /// <summary>
    /// Set by LevelData and read by ShowThresholdNumber, also later when the bar changes level in
    /// the middle of an animation.
    /// </summary>
    EventThresholdParam? shown;

    public ThresholdEventProgressBar()
    {
        (MinWidth, Height) = (480, 81);
        bar = new() { Height = 48, Margin = new(45, 0), FlashOnLevelChange = true, Children = [progress] };
        // Keeps the number at the end in step with the level that the animation has come to.
        bar.ProgressLevelChangedEvent += ShowThresholdNumber;
        Children =
        [
            bar,
            pointsIcon,
            new Panel
            {
                Style = Plates.Button(Palette.Blue), Width = 81, AlignX = Align.End, Children = [number, extraReward],
            },
        ];
    }

    DesignData Design => Get<IBalancingDataService>().Current;

    /// <summary>Points count the free ones, too; the bar takes them off.</summary>
    public void UpdateDisplayWithoutAnimation(long previousPoints, long currentPoints, EventThresholdParam? state)
    {
        // Must come before ShowThresholdNumber, which needs the state stored here.
        var (data, points, next) = LevelData(previousPoints, currentPoints, state);
        ShowThresholdNumber(data.CurrentLevel);
        progress.SetTwoValuesWithoutAnimation(points, next);
        bar.SetValueWithoutAnimation((float)data.CurrentPercentage);
    }

    public Task AnimateProgressAsync(long previousPoints, long currentPoints, EventThresholdParam? state)
    {
        var (data, points, next) = LevelData(previousPoints, currentPoints, state);
        // Starts with the old level; the bar's event brings the later ones. The texts already aim
        // at the new points.
        ShowThresholdNumber(data.PreviousLevel);
        progress.SetProportionalValue(points, next);
        return bar.AnimateProgressAsync(data);
    }

    static void Error(string text) => Log.Error<ThresholdEventProgressBar>(text);

    (LevelProgressData Data, long Points, int Next) LevelData(long previous, long current, EventThresholdParam? state)
    {
        // Stored before the checks, so a failed call doesn't leave the state of an earlier one
        // behind.
        shown = state;
        var free = FreePoints(state);
        if (state is null) return Fail("Event threshold param was null, can't display progress");
        if (!Get<IEventService>().TryGetEventParamByServerId(state.EventId, out var run))
            return Fail($"Found no active event with id {state.EventId}");
        if (Design.EventOf(run) is not { } type) return Fail($"Found no event balancing for id {run.BalancingId}");
        if (Design.LadderOf(run) is not { } ladder)
            return Fail($"Found no threshold event balancing for id {type.ThresholdEventId?.Value ?? 0}");

        pointsIcon.Item = ladder.PointsType;
        // Levels are counted without the free points. With 20 free, a move from 50 to 90 is looked
        // up as 30 and 70. Both ends use the same bracket, or their levels couldn't be compared.
        var from = Design.GetThresholdEventProgressInformation(ladder.Id, previous - free, state.LevelBracketId);
        var to = Design.GetThresholdEventProgressInformation(ladder.Id, current - free, state.LevelBracketId);
        // The numbers shown belong to the end of the move: the points without the free ones, and
        // the requirement after them.
        return (new(from.Level, to.Level, from.Progress, to.Progress), current - free, to.NextRequirement);

        (LevelProgressData, long, int) Fail(string why)
        {
            Error(why);
            // The points stay uncut here, and 0 stands in for the next requirement.
            return (default, current, 0);
        }
    }

    /// <summary>
    /// The points that the bracket's free thresholds require, which a player has without earning
    /// them. When a lookup fails, the reason is logged and 0 is returned, so nothing is taken off.
    /// </summary>
    int FreePoints(EventThresholdParam? state)
    {
        if (state is null)
            Error("Passed event threshold param was null, can't update PointsWithFreeRewardsDifference");
        else if (LadderOf(state) is not { } ladder)
            Error($"Found no threshold event balancing for server event id {state.EventId}");
        else if (state.LevelBracketId is var id && !ladder.TryGetLevelBracketForId(id, out _))
            Error($"Found no level brackets for id {id} on event {ladder.Name} (id {ladder.Id.Value})");
        else return ladder.GetRequiredPointsForFreeThresholds(id);
        return 0;
    }

    /// <summary>
    /// Takes the number of levels passed, either from LevelData or from the bar's event.
    /// </summary>
    void ShowThresholdNumber(int passed)
    {
        if (shown is null) Error("No event threshold param was set, can't update threshold number display");
        else if (LadderOf(shown) is not { } ladder) Error($"Found no threshold event balancing for id {shown.EventId}");
        else if (ladder.TryGetLevelBracketForId(shown.LevelBracketId, out var bracket)) ShowNumber(passed, bracket);
        else Error($"Found no level brackets for id {shown.LevelBracketId}");
    }

    /// <summary>A free first threshold is number 0. Those that repeat have a present instead of a number.</summary>
    void ShowNumber(int passed, EventLevelBracket bracket)
    {
        // One free step in the bracket is enough to shift the numbering down by one.
        var startsAtZero = bracket.Threshold.Any(step => step.FreeReward);
        // The count of passed levels from which the present is shown. A loop start of 5 gives 5,
        // or 4 with a free step. Without a loop it is the number of thresholds, so the present
        // comes once all are passed.
        var firstExtra = bracket.LoopStartIndex is { } loop ? loop - (startsAtZero ? 1 : 0) : bracket.Threshold.Count;
        // With 3 passed, the next threshold is number 4, or number 3 if the count starts at zero.
        number.Shows = startsAtZero ? passed : passed + 1;
        extraReward.Active = passed >= firstExtra;
        // The two share one place, so exactly one of them shows.
        number.Active = !extraReward.Active;
    }

    /// <summary>
    /// Null if the event isn't known or has no ladder; callers log which state it was.
    /// </summary>
    ThresholdEventType? LadderOf(EventThresholdParam state) =>
        Get<IEventService>().TryGetEventParamByServerId(state.EventId, out var run) ? Design.LadderOf(run) : null;
}
