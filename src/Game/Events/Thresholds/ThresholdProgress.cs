using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <summary>The way from one threshold to the next. The numbers on a bar count as it does, from the last one.</summary>
/// <param name="Level">How many thresholds are passed.</param>
/// <param name="Points">Those since the last one; beyond the end of a ladder, more than it needed.</param>
/// <param name="Needed">The points between the two.</param>
public readonly record struct ThresholdProgress(int Level, long Points, long Needed)
{
    public double Share => Needed == 0 ? 0 : (double)Points / Needed;

    public LevelProgressData Since(ThresholdProgress before) => new(before.Level, Level, before.Share, Share);

    public void ShowOn(LocalizerNumberAnimator numbers) => numbers.SetTwoValuesWithoutAnimation(Points, Needed);

    /// <summary>Past a threshold they start over, like the bar.</summary>
    public void CountOn(LocalizerNumberAnimator numbers, ThresholdProgress before)
    {
        if (Level == before.Level) numbers.SetProportionalValue(Points, Needed);
        else numbers.SetProportionalValueOnlyFirstAnimate(Points, Needed);
    }
}
