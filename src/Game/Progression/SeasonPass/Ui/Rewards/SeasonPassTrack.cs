using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;

using static Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards.SeasonPassCellItemState;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards;

/// <summary>Works out the cells of a track. On each side of it, only the first unclaimed reward is ready.</summary>
sealed class SeasonPassTrack(IReadOnlyList<SeasonThreshold> thresholds, SeasonStanding standing)
{
    readonly int firstVaultIndex = thresholds.TakeWhile(threshold => !threshold.IsVaultLevel).Count();
    readonly SeasonThreshold? nextFree = thresholds.FirstOrDefault(standing.IsFreeUnclaimed);
    readonly SeasonThreshold? nextPremium = thresholds.FirstOrDefault(standing.IsPremiumUnclaimed);

    public List<SeasonPassCellData> Cells()
    {
        var cells = thresholds.Take(firstVaultIndex).Select(Step).ToList();
        if (firstVaultIndex < thresholds.Count) cells.Add(Vault());
        return cells;
    }

    SeasonPassCellData Step(SeasonThreshold step, int index) => Cell(
        index, standing.IsFreeUnclaimed(step) ? StateOfUnclaimed(step, nextFree) : Collected,
        [.. step.ThresholdPassReward.Select(reward => Premium(reward, index))]);

    SeasonPassCellData Vault()
    {
        var levels = thresholds.Skip(firstVaultIndex).ToList();
        var reached = levels.Count(standing.HasReached);
        var remaining = levels.Count(level => standing.HasReached(level) && standing.IsFreeUnclaimed(level));
        var collected = reached - remaining;
        var shownLevel = Math.Max(1, collected);
        var (shown, above) = (levels[shownLevel - 1], levels.ElementAtOrDefault(shownLevel));
        var index = firstVaultIndex + Math.Min(reached, levels.Count - 1);
        var chest = remaining > 0 && nextFree is { IsVaultLevel: true } ? ReadyToCollect : Locked;
        var rewards = shown.VaultRewards.Select((reward, place) => Premium(reward, index) with
        {
            NextLevelRewardAmount =
                above is null ? -1 : Math.Max(0, above.VaultRewards.ElementAtOrDefault(place).Amount - reward.Amount),
        });
        return Cell(index, chest, [.. rewards]) with
        {
            LastCollectedVaultLevel = shownLevel,
            NextVaultLevel = collected > 0 && collected < levels.Count ? collected + 1 : -1,
            RemainingFreeRewardsToCollectAmount = remaining,
            LastCollectedFreeRewardAmount = shown.ThresholdReward?.Amount ?? 0,
        };
    }

    SeasonPassCellData Cell(int index, SeasonPassCellItemState free, IReadOnlyList<SeasonPassCellItemData> premium)
    {
        var threshold = thresholds[index];
        var range = (index > 0 ? thresholds[index - 1].RequiredPoints : 0, threshold.RequiredPoints);
        return new(index, threshold.RewardType, range, standing.Points,
            threshold.ThresholdReward is { } reward ? new(reward, free, index, SeasonPassType.Free) : null, premium);
    }

    SeasonPassCellItemData Premium(ItemTransaction reward, int index) =>
        new(reward, GetPremiumRewardState(thresholds[index]), index, SeasonPassType.Premium);

    SeasonPassCellItemState GetPremiumRewardState(SeasonThreshold threshold) =>
        !standing.HasPass ? Locked
        : standing.LastPremium >= threshold.RequiredPoints ? Collected
        : StateOfUnclaimed(threshold, nextPremium);

    SeasonPassCellItemState StateOfUnclaimed(SeasonThreshold threshold, SeasonThreshold? next) =>
        threshold == next && standing.HasReached(threshold) ? ReadyToCollect : Open;
}
