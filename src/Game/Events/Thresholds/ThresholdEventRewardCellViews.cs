/*
 * Draws one rung of the collect dialog's ladder from a ThresholdEventRewardCellData. The base
 * class builds the rung and its button once, and Fill then sets bar, rewards and flags from the
 * data. The sealed classes differ only in the marker: one derives a number or symbol from the data
 * in its own Fill, the other sets a fixed symbol in its constructor.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <summary>A threshold of the collect dialog, which waits for a press once it is reached.</summary>
abstract class AThresholdEventRewardCellView : ListCell<ThresholdEventRewardCellData>
{
    readonly Button collect;

    protected AThresholdEventRewardCellView()
    {
        Children = [Rung];
        // The action reads Item at the press, so the one button serves whatever data the cell
        // holds by then.
        collect = Rung.Card.Add(new Button
        {
            Label = new Localizer("ladder.collect") { MaxLines = 1 }, Colors = Palette.Green, Height = 72,
            ActionAsync = () => Item.CollectCallbackAsync(),
        });
    }

    protected LadderRung Rung { get; } = new();

    protected override void Fill(ThresholdEventRewardCellData data)
    {
        Rung.Bar.SetValueWithoutAnimation(data.ProgressBarFillNormalized);
        Rung.Rewards.ShowRewards(data.Rewards);
        Rung.IsCompleted = data.IsThresholdCompleted;
        Rung.IsHighlighted = collect.Active = data.IsReadyToCollect;
    }
}

/// <param name="thresholdsStartAtZero">The first threshold is a welcome present without a number.</param>
sealed class ThresholdEventDefaultRewardCellView(bool thresholdsStartAtZero) : AThresholdEventRewardCellView
{
    protected override void Fill(ThresholdEventRewardCellData data)
    {
        base.Fill(data);
        // With a welcome present, threshold 1 gives 0 and shows the symbol, and threshold 2 shows
        // 1. Without one, threshold 1 shows 1.
        var shown = data.ThresholdNumber - (thresholdsStartAtZero ? 1 : 0);
        if (shown > 0) Rung.ShowNumber(shown);
        else Rung.ShowSymbol("party");
    }
}

sealed class ThresholdEventExtraRewardCellView : AThresholdEventRewardCellView
{
    public ThresholdEventExtraRewardCellView() => Rung.ShowSymbol("gift");
}
