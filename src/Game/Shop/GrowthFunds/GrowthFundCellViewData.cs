/*
 * Turns a growth fund's packages into the data that its cells show. The factory reads the packages
 * and the purchase from the growth fund service, and the names of icons from the design data. For
 * each package it derives a state from the bought counts and the player's progress, and from that
 * the badge and the single highlight.
 */
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.GrowthFunds;

/// <summary>
/// Unknown is the default value; the factory gives one of the other three.
/// </summary>
enum GrowthFundPackageState { Unknown, Locked, ReadyToCollect, Collected }

sealed record GrowthFundCellViewData(
    int ResourceContainerId, string IconReference, LocalizerParams AmountLocalizerParams,
    LocalizerParams UnlockInfoLocalizerParams, GrowthFundPackageState GrowthFundPackageState)
{
    public bool IsLastEntry { get; init; }

    /// <summary>It is ready, and the fund is bought.</summary>
    public bool ShowBadge { get; init; }

    /// <summary>The first of those with a badge.</summary>
    public bool IsHighlighted { get; init; }
}

sealed class GrowthFundCellViewDataFactory(Toolbox tools)
{
    /// <summary>A package without a reward that can be shown is left out.</summary>
    public void FillGrowthFundCellViewData(OfferType growthFund, List<GrowthFundCellViewData> listToFill)
    {
        var funds = tools.Get<IGrowthFundService>();
        List<ResourceExchangeContainerType> packages = [];
        if (!funds.TryGetPackagesForGrowthFund(growthFund, packages)) return;
        var design = tools.Get<IBalancingDataService>().Current;
        var isBought = funds.DidUserPurchaseGrowthFund(growthFund);
        var hasHighlight = false;
        foreach (var (index, package) in packages.Index())
        {
            if (package.Reward is not [var reward, ..]
                || !InventoryIconHelper.TryGetAssetReferenceForInventoryItem(design, reward.Item, out var icon))
                continue;
            var state = GetGrowthFundPackageState(package);
            // Take a bought fund with packages at levels 5, 10 and 15, the first collected, and a
            // player at level 12: the second gets the badge and the highlight, the third is
            // locked. If the fund isn't bought, the second is still ready but gets neither.
            var isWaiting = isBought && state == GrowthFundPackageState.ReadyToCollect;
            var level = LocalizerParams.CreateText("growthFund.level", package.Requirements?.MinPlayerLevel ?? 0);
            listToFill.Add(new(package.Id.Value, icon, reward.Amount, level, state)
            {
                IsLastEntry = index == packages.Count - 1, ShowBadge = isWaiting,
                IsHighlighted = isWaiting && !hasHighlight,
            });
            // Set after the entry is made, so the first waiting package still gets the highlight
            // and later ones don't.
            hasHighlight |= isWaiting;
        }
    }

    /// <summary>
    /// Bought is asked first, because a collected package usually meets its requirements as well
    /// and would else show as ready.
    /// </summary>
    GrowthFundPackageState GetGrowthFundPackageState(ResourceExchangeContainerType package) =>
        tools.IsBought(package) ? GrowthFundPackageState.Collected
        : tools.IsUnlocked(package) ? GrowthFundPackageState.ReadyToCollect
        : GrowthFundPackageState.Locked;
}
