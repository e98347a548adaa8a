using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Game.Progression.SeasonPass;
using Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards;

namespace Kestrel.Tidewood.Game.Tests.Progression;

public class SeasonTrackTests
{
    /// <summary>Steps at 10, 20 and 30 points; levels of the vault at 40, 50 and 60.</summary>
    static readonly SeasonThreshold[] Track =
    [
        .. Enumerable.Range(1, 6).Select(number => new SeasonThreshold
        {
            RequiredPoints = 10 * number,
            ThresholdReward = new(default, 1),
            ThresholdPassReward = number <= 3 ? [new(default, 1)] : [],
            VaultRewards = number <= 3 ? [] : [new(default, number * number)],
        }),
    ];

    /// <summary>One letter for each cell's state: Locked, Open, Ready or Collected.</summary>
    [Theory]
    [InlineData(9, -1, -1, false, "OOOL", "LLL", 0, false)]
    [InlineData(25, 10, -1, false, "CROL", "LLL", 1, true)]
    [InlineData(25, 10, -1, true, "CROL", "ROO", 0, true)]
    [InlineData(25, -1, 20, true, "ROOL", "CCO", 0, true)]
    [InlineData(25, 20, 20, true, "CCOL", "CCO", 2, false)]
    [InlineData(55, 20, -1, false, "CCRL", "LLL", 2, true)]
    [InlineData(55, 40, 30, true, "CCCR", "CCC", 4, true)]
    [InlineData(55, 50, 30, true, "CCCL", "CCC", 5, false)]
    [InlineData(60, 50, 30, true, "CCCR", "CCC", 5, true)]
    [InlineData(60, 60, 20, true, "CCCL", "CCR", 2, true)]
    [InlineData(60, 60, -1, false, "CCCL", "LLL", 5, false)]
    public void Each_track_offers_its_first_unclaimed_reward_once_it_is_reached(
        int points, int lastFree, int lastPremium, bool hasPass, string free, string premium, int ofInterest,
        bool isClaimable)
    {
        var standing = new SeasonStanding(points, lastFree, lastPremium, hasPass);
        var cells = new SeasonPassTrack(Track, standing).Cells();
        var interest = RewardOfInterest.Of(Track, standing);

        Assert.Equal(free, Letters(cells.Select(cell => cell.FreeItemData!)));
        Assert.Equal(premium, Letters(cells.SkipLast(1).Select(cell => cell.PremiumItemData[0])));
        Assert.Equal((ofInterest, isClaimable), (interest.Index, interest.IsClaimable));

        static string Letters(IEnumerable<SeasonPassCellItemData> items) =>
            string.Concat(items.Select(item => item.State.ToString()[0]));
    }

    [Theory]
    [InlineData(35, 30, 3, 1, -1, 0, 16, 9)]
    [InlineData(55, 40, 5, 1, 2, 1, 16, 9)]
    [InlineData(55, 50, 5, 2, 3, 0, 25, 11)]
    [InlineData(99, 60, 5, 3, -1, 0, 36, -1)]
    public void The_vault_shows_its_last_collected_level_and_what_the_next_adds(
        int points, int lastFree, int index, int level, int next, int waiting, long holds, long more)
    {
        var vault = new SeasonPassTrack(Track, new(points, lastFree, -1, HasPass: true)).Cells()[^1];

        Assert.Equal((index, level, next, waiting), (vault.Index, vault.LastCollectedVaultLevel, vault.NextVaultLevel,
            vault.RemainingFreeRewardsToCollectAmount));
        var reward = vault.PremiumItemData.Single();
        Assert.Equal((holds, more), (reward.Reward.Amount, reward.NextLevelRewardAmount));
    }
}
