/*
 * Shows one threshold of the delivery dialog and plays the moment in which its bar passes the
 * middle. Fill puts a state on the rung at once. AnimateProgressAsync moves the bar there in
 * steps, stops at the mark for the rewards if it is crossed, and ends with Fill so that the rung
 * matches the new data.
 */
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <summary>A threshold of the delivery dialog, which pays by itself when the bar reaches it.</summary>
sealed class ThresholdEventCellView : ListCell<ThresholdEventCellViewData>
{
    /// <summary>
    /// The share of the bar at which the mark stands, and so the point where the threshold is met.
    /// </summary>
    public const float Reached = .5f;
    const float DelayAfterRewardPelletDrop = .5f;

    readonly LadderRung rung = new();
    readonly FlashTrigger flash;
    /// <summary>
    /// Null until the first Fill. The tooltip reads it when it is made, so it shows the latest
    /// data.
    /// </summary>
    ThresholdEventCellViewData? shown;

    public ThresholdEventCellView()
    {
        Children = [rung];
        flash = rung.Card.Add(new FlashTrigger { FlashToAdd = .6f });
        rung.Mark.Add(new TooltipController(() => new TooltipWithDescription(shown!.ProgressTooltipLocalizerParams)));
    }

    /// <param name="onReached">Called just before the rewards are shown.</param>
    public async Task AnimateProgressAsync(
        ThresholdEventCellViewData updated, CharacterInstance character, Action onReached)
    {
        // Compares what the bar shows with the new share, so a threshold pays once. From .2 to .8
        // the bar stops at .5 for the rewards and then goes on; a bar already at .5 just moves.
        if (rung.Bar.Share < Reached && updated.ProgressBarFillPercentage >= Reached)
        {
            await rung.Bar.FillAsync(Reached);
            onReached();
            await CollectRewardsAsync(updated, character);
            rung.IsCompleted = true;
        }
        await rung.Bar.FillAsync(updated.ProgressBarFillPercentage);
        Fill(updated);
    }

    /// <summary>
    /// The number stays the same while points and fill change.
    /// </summary>
    protected override object IdentityOf(ThresholdEventCellViewData data) => data.ThresholdNumber;

    protected override void Fill(ThresholdEventCellViewData data)
    {
        shown = data;
        rung.Bar.SetValueWithoutAnimation(data.ProgressBarFillPercentage);
        rung.ShowNumber(data.ThresholdNumber);
        rung.Rewards.ShowRewards(data.Rewards);
        rung.IsCompleted = data.IsThresholdCompleted;
        rung.IsHighlighted = data.IsHighlighted;
        rung.Progress = data.IsThresholdCompleted ? null : data.ProgressTooltipLocalizerParams;
    }

    async Task CollectRewardsAsync(ThresholdEventCellViewData data, CharacterInstance character)
    {
        if (data.Rewards.Count == 0) return;
        var items = data.Rewards.Select(reward => reward.Item);
        // A chest has a show of its own, which replaces the sound, the flash and the flying
        // rewards. The first chest is the one drawn.
        if (items.Where(item => item.Group == InventoryGroupType.Containers).ToList() is [var chest, ..])
        {
            await Get<IRandomResourceContainerService>().DrawFromRandomResourceContainerWithPelletDropsAsync(chest);
            return;
        }
        if (data.CollectRewardAudioReference != "") Get<IAudioService>().Play(data.CollectRewardAudioReference);
        flash.StartFlashAnimation();
        // A character that is already happy isn't started again, which would restart the move and
        // queue another return to the default.
        if (character.Animation != CharacterEmotion.Happy)
        {
            character.PlaySkeletonAnimation(CharacterEmotion.Happy, loop: false);
            character.QueueSkeletonAnimation(CharacterEmotion.Default, loop: true);
        }
        await Get<IFlyingRewardPelletService>().DropPelletAsync(data.Rewards, rung.Bar.WindowBounds.Center);
        await Stage.Loop.Delay(DelayAfterRewardPelletDrop, UntilDisabled);
    }
}
