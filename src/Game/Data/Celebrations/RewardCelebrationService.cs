using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;

namespace Kestrel.Tidewood.Game.Data.Celebrations;

/// <param name="IsDoubled">Luck has doubled it: it counts up from half.</param>
public readonly record struct Reward(ItemAmount Gain, bool IsDoubled = false)
{
    public static implicit operator Reward(ItemAmount gain) => new(gain);
}

/// <summary>Makes a show of rewards that deserve one.</summary>
public interface IRewardCelebrationService
{
    /// <summary>
    /// Shows one reward after the other, then lets them fly to their counters. They are the player's already; the
    /// counters wait for them.
    /// </summary>
    Task ShowRewardCelebrationWithPelletDropsAsync(IEnumerable<Reward> rewards);
}

sealed class RewardCelebrationService : GameService, IRewardCelebrationService
{
    public async Task ShowRewardCelebrationWithPelletDropsAsync(IEnumerable<Reward> rewards)
    {
        Reward[] all = [.. rewards.Where(reward => reward.Gain.Amount > 0)];
        if (all.Length == 0) return;
        var inventory = Get<IPlayerInventoryService>();
        IDisposable[] heldBack = [.. all.Select(reward => inventory.HoldBack(reward.Gain))];
        try
        {
            await using var celebration = Get<IUiStackingService>().Open(new RewardCelebration(all));
            await celebration.Instance.Result;
            var pellets = Get<IFlyingRewardPelletService>();
            foreach (var (place, reward) in celebration.Instance.Places.Zip(all))
                pellets.DropPellets([reward.Gain], place);
        }
        finally
        {
            foreach (var gain in heldBack) gain.Dispose();
        }
    }
}
