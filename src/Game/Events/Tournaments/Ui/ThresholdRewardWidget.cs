/*
 * Shows progress through a list of point thresholds as a vertical bar with gifts beside it.
 * SetRewards builds the markers and the sorted thresholds, then UpdatePoints turns a number of
 * points into Share, and ArrangeContent turns Share into the height of the fill. FractionOf is
 * used for both the fill and the markers, so the fill reaches a gift just when its points are
 * reached. A hover component switches the numbers on and off.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Ui;

/// <summary>
/// A bar that fills from the bottom, with a gift at each threshold. Pointing at it shows the numbers.
/// </summary>
sealed class ThresholdRewardWidget : UiNode
{
    /// <summary>
    /// The value that Array.FindIndex returns when no threshold lies above the points.
    /// </summary>
    const int AllRewardsReached = -1;
    const float FirstRewardProgressPercentage = .2f, BarWidth = 42, Rim = 6, PointsHeight = 54;

    readonly Panel bar = new() { Style = Plates.Groove, BlocksPointer = false };
    readonly Panel fill = new() { Style = Plates.Filling(Palette.Blue), BlocksPointer = false };
    readonly PointsPill currentPoints = new(Palette.Blue);

    /// <summary>The last one stands at the top of the bar.</summary>
    readonly List<ThresholdReward> markers = [];

    /// <summary>
    /// In ascending order, as UpdatePoints looks for the first one above the points. The markers
    /// keep the order of the list passed in, so that list has to be ascending as well.
    /// </summary>
    int[] requiredPoints = [];

    public ThresholdRewardWidget()
    {
        Width = 2 * ThresholdReward.Reach;
        Children = [bar, fill, currentPoints];
        Add(new ThresholdRewardBarTooltip(this));
    }

    /// <summary>How far up the bar is filled: 0 to 1.</summary>
    public float Share { get; private set => Set(ref field, value); }

    /// <summary>The widget must be on the stage.</summary>
    public void SetRewards(IReadOnlyList<TournamentThreshold> thresholdRewards, int newPoints)
    {
        // Removes the markers of an earlier call, which would otherwise stay beside the new ones.
        RecyclePools();
        foreach (var threshold in thresholdRewards)
        {
            markers.Add(Add(new ThresholdReward()));
            markers[^1].SetReward(threshold, isClaimed: newPoints >= threshold.TournamentPointsRequired);
        }
        requiredPoints = [.. thresholdRewards.Select(threshold => threshold.TournamentPointsRequired).Order()];
        SetRequiredPointsDisplayEnabledStatus(currentPoints.Active); // The pointer may be there already.
        // Must follow the new thresholds, since Share is worked out from them.
        UpdatePoints(newPoints);
    }

    public void UpdatePoints(int newPoints)
    {
        currentPoints.Points = newPoints;
        var next = Array.FindIndex(requiredPoints, required => newPoints < required);
        // Also the case for an empty list, which gives a full bar.
        if (next == AllRewardsReached)
        {
            Share = 1;
            return;
        }
        // Below the first threshold the fill starts from 0 points at the bottom. With thresholds
        // 100, 300 and 600 and 200 points, next is 1, from is 100 and lower is .2. Progress is .5
        // on the way to .533, so Share is about .367.
        var (from, lower) = next == 0 ? (0, 0) : (requiredPoints[next - 1], FractionOf(next - 1));
        // Keeps the division below from having a zero span; Share then stays as it was.
        if (requiredPoints[next] == from)
        {
            Log.Error<ThresholdRewardWidget>(
                $"Reward index {next} requires same amount as previous reward, can't update bar fill");
            return;
        }
        var progress = Math.Clamp((newPoints - from) / (float)(requiredPoints[next] - from), 0, 1);
        Share = float.Lerp(lower, FractionOf(next), progress);
    }

    public void SetRequiredPointsDisplayEnabledStatus(bool isShown)
    {
        currentPoints.Active = isShown;
        foreach (var marker in markers) marker.SetRequiredPointsDisplayEnabledStatus(isShown);
    }

    public void RecyclePools()
    {
        foreach (var marker in markers) marker.Destroy();
        markers.Clear();
    }

    /// <summary>
    /// The children ask for no room of their own. The width is set in the constructor, and the
    /// height has to come from outside.
    /// </summary>
    protected override Vector2 MeasureContent(Vector2 available) => Vector2.Zero;

    protected override void ArrangeContent(Rect content)
    {
        // Leaves half a marker free, so the top gift, centred on the end of the bar, stays inside
        // the content.
        var top = content.Y + ThresholdReward.Tallness / 2;
        var (left, length) = (content.Center.X - BarWidth / 2, content.Bottom - top);
        bar.Arrange(new(left, top, BarWidth, length));
        // Taking off the rim puts the fill's upper edge at exactly length * Share above the
        // bottom. With a length of 500 and a Share of .5 it is 244 high and starts 6 up, so it
        // ends at 250. Max covers shares smaller than the rim.
        var filled = MathF.Max(0, length * Share - Rim);
        fill.Arrange(new(left + Rim, content.Bottom - Rim - filled, BarWidth - 2 * Rim, filled));
        currentPoints.Arrange(new(content.X, content.Bottom - PointsHeight, content.Width, PointsHeight));
        foreach (var (index, marker) in markers.Index())
        {
            // The last marker goes to the top even when it is the only one, where FractionOf(0)
            // would give .2.
            var y = content.Bottom - length * (index == markers.Count - 1 ? 1 : FractionOf(index));
            marker.Arrange(new(content.X, y - ThresholdReward.Tallness / 2, content.Width, ThresholdReward.Tallness));
        }
    }

    /// <summary>
    /// Three thresholds give .2, .533 and 1; five give even steps of .2. The check for index &gt; 0
    /// leaves a single threshold at 0 + .2, or 1.2 without the offset's place in the sum being the
    /// same, so its fill grows to .2 and jumps to 1 once reached.
    /// </summary>
    float FractionOf(int index) => index > 0 && index == requiredPoints.Length - 1
        ? 1
        : index / (float)requiredPoints.Length + FirstRewardProgressPercentage;
}

sealed class ThresholdRewardBarTooltip(ThresholdRewardWidget widget) : Component, IHoverable
{
    public void OnPointerEnter() => widget.SetRequiredPointsDisplayEnabledStatus(true);

    public void OnPointerExit() => widget.SetRequiredPointsDisplayEnabledStatus(false);

    /// <summary>
    /// The bar and its fill let the pointer through, so the widget itself has to take it.
    /// </summary>
    protected override void OnCreated() => widget.BlocksPointer = true;
}
