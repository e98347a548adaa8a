/*
 * Shows rewards in a row whose number of places is set in the constructor. The ShowRewards
 * overloads turn their input into item transactions and end in Show, which writes the amounts with
 * the function it is given, signed or bare.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>What the player gets, as "+3" under each icon, in a row with a fixed number of places.</summary>
public sealed class RewardDisplay : Row
{
    readonly ItemDisplay[] displays;

    public RewardDisplay(int places = 5, float size = 96)
    {
        Spacing = 12;
        Gather = Align.Center;
        Children = displays = [.. Enumerable.Range(0, places).Select(_ => new ItemDisplay(size: size))];
        DisableDisplays();
    }

    /// <summary>
    /// Runs after the constructor, so the places already exist when they are filled.
    /// </summary>
    public IReadOnlyList<ItemTransaction> Rewards { init => ShowRewards(value); }

    public void ShowRewards(IEnumerable<ItemTransaction> rewards) => Show([.. rewards], SignedAmount.Of);

    public void ShowRewards(IEnumerable<ItemParam> rewards) =>
        ShowRewards(rewards.Select(reward => reward.ToItemTransaction()));

    public void ShowRewards(IEnumerable<InventoryChange> changes) =>
        ShowRewards(changes.Select(change => change.ToItemTransaction()));

    public void ShowRewardsWithoutPositiveKey(IEnumerable<ItemTransaction> rewards) =>
        Show([.. rewards], amount => amount);

    /// <summary>
    /// An empty list leaves no place with a reward, so Show switches them all off.
    /// </summary>
    public void DisableDisplays() => ShowRewardsWithoutPositiveKey([]);

    void Show(ItemTransaction[] rewards, Func<long, LocalizerParams> write)
    {
        // Too many rewards are logged, not thrown: with 5 places and 7 rewards the first 5 are
        // shown and the last 2 left out.
        if (rewards.Length > displays.Length)
            Log.Error<RewardDisplay>(
                $"Rewards Length {rewards.Length} is greater than Reward Display Length {displays.Length}");
        for (var i = 0; i < displays.Length; i++)
        {
            if (i < rewards.Length) displays[i].Setup(rewards[i].Item, write(rewards[i].Amount));
            else displays[i].Active = false;
        }
    }
}
