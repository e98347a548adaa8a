using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Celebrations;

/// <summary>One reward to celebrate. All forms of rewards convert to it: write <c>[.. answer.Item]</c>.</summary>
/// <param name="IsDoubledReward">Luck has doubled it: it counts up from half.</param>
public readonly record struct RewardCelebrationData(ItemTransaction Gain, bool IsDoubledReward = false)
{
    public static implicit operator RewardCelebrationData(ItemTransaction gain) => new(gain);

    public static implicit operator RewardCelebrationData(InventoryChange change) => new(change.ToItemTransaction());

    public static implicit operator RewardCelebrationData(ItemParam gain) => new(gain.ToItemTransaction());

    public static implicit operator RewardCelebrationData(RewardItemParam reward) =>
        new(reward.Item.ToItemTransaction(), reward.IsDoubledReward);
}
