using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;

namespace Kestrel.Tidewood.Game.Data.Celebrations;

/// <summary>
/// Makes a show of rewards that deserve one: one after the other, then all of them. They are the player's already.
/// Both tasks end when the summary has closed.
/// </summary>
public interface IRewardCelebrationService
{
    /// <summary>Afterwards the rewards fly to their counters, which wait for them.</summary>
    /// <param name="dialog">For a look of the feature's own.</param>
    Task ShowRewardCelebrationWithPelletDropsAsync(
        IReadOnlyList<RewardCelebrationData> rewards, RewardCelebrationStepDialog? dialog = null);

    Task ShowRewardCelebrationWithoutPelletDropsAsync(
        IReadOnlyList<RewardCelebrationData> rewards, RewardCelebrationStepDialog? dialog = null);
}

sealed class RewardCelebrationService : GameService, IRewardCelebrationService
{
    const int MinRewardsToShowSummaryDialog = 2;

    public async Task ShowRewardCelebrationWithPelletDropsAsync(
        IReadOnlyList<RewardCelebrationData> rewards, RewardCelebrationStepDialog? dialog)
    {
        ItemTransaction[] gains = [.. rewards.Select(reward => reward.Gain).Where(gain => gain.Amount > 0)];
        using var heldBack = Get<IPlayerInventoryService>().HoldBackAll(gains);
        try
        {
            await ShowRewardCelebrationWithoutPelletDropsAsync(rewards, dialog);
        }
        finally
        {
            if (!Loop.IsQuitting)
                Get<IFlyingRewardPelletService>().DropPellets(gains, Get<UiRoot>().WindowBounds.Center);
        }
    }

    public async Task ShowRewardCelebrationWithoutPelletDropsAsync(
        IReadOnlyList<RewardCelebrationData> rewards, RewardCelebrationStepDialog? dialog)
    {
        if (rewards.Count == 0) return;
        dialog ??= new();
        dialog.StartRewardCelebration(rewards);
        var views = Get<IUiStackingService>();
        var steps = views.Open(dialog);
        try
        {
            await dialog.Ended;
            if (rewards.Count < MinRewardsToShowSummaryDialog || Loop.IsQuitting) return;
            await using var summary = views.Open(new RewardCelebrationSummaryDialog(rewards));
            await summary.Instance.Ended;
            steps.CloseInBackground(); // Before the summary, or its confetti would be seen again for a moment.
        }
        finally
        {
            steps.CloseInBackground();
        }
    }
}
