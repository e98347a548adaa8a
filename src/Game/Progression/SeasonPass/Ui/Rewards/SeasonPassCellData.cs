using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Quests;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards;

enum SeasonPassCellItemState { Locked, Open, ReadyToCollect, Collected }

enum SeasonPassType { Premium, Free }

/// <param name="Index">Of the threshold that a claim names.</param>
sealed record SeasonPassCellItemData(
    ItemTransaction Reward, SeasonPassCellItemState State, int Index, SeasonPassType SeasonPassType)
{
    /// <summary>In the vault: how much more the next level holds.</summary>
    public long NextLevelRewardAmount { get; init; } = -1;
}

/// <summary>One step of the track, or the vault, which stands at its first level that isn't reached.</summary>
/// <param name="ThresholdMinMax">The points of the threshold before, and of this one.</param>
sealed record SeasonPassCellData(
    int Index, SeasonPassRewardType SeasonPassRewardType, (int Min, int Max) ThresholdMinMax, long CurrentPoints,
    SeasonPassCellItemData? FreeItemData, IReadOnlyList<SeasonPassCellItemData> PremiumItemData)
{
    /// <summary>The level whose rewards are shown: the first until one is collected.</summary>
    public int LastCollectedVaultLevel { get; init; } = 1;

    /// <summary>-1 before the first level is collected, and after the last.</summary>
    public int NextVaultLevel { get; init; } = -1;

    /// <summary>Levels that are reached and not collected.</summary>
    public int RemainingFreeRewardsToCollectAmount { get; init; }

    public long LastCollectedFreeRewardAmount { get; init; }

    public bool HasBeenReached => CurrentPoints >= ThresholdMinMax.Max;
    public bool HasNextLevel => CurrentPoints >= ThresholdMinMax.Min && NextVaultLevel > 0;
}

readonly record struct SeasonPassRewardThresholdCellData(
    int ThresholdIndex, bool HasBeenReached, SeasonPassRewardType SeasonPassRewardType);
