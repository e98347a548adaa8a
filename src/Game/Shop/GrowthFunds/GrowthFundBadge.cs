/*
 * Shows on a growth fund's shop tab how many packages can be collected. The badge takes its offer
 * id from the provider of the tab cell above it, and looks up the fund anew at each update. It
 * updates when enabled, when the offer id or the packages change, and when the fund's main cost
 * item changes in the inventory. The count itself comes from the evaluator, which asks the growth
 * fund service.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Shop.Ui;

namespace Kestrel.Tidewood.Game.Shop.GrowthFunds;

/// <summary>Counts the packages that are ready to collect: of all funds, until it is told a single one.</summary>
sealed class GrowthFundBadgeVisibilityEvaluator(IGrowthFundService funds)
{
    OfferType? growthFundToCheck;

    public void SetSpecificGrowthFundToCheck(OfferType growthFund) => growthFundToCheck = growthFund;

    /// <summary>
    /// A fund that isn't bought counts 0, because the service's lookup then fails.
    /// </summary>
    public int GetBadgeCount() =>
        growthFundToCheck is null ? funds.GetCollectiblePackageCountForAllActiveGrowthFunds()
        : funds.TryGetCollectiblePackageCountForGrowthFund(growthFundToCheck.Id.Value, out var count) ? count
        : 0;
}

/// <summary>On a fund's tab, the number of packages that are ready to collect.</summary>
sealed class GrowthFundBadge : UiNode
{
    readonly CountBadge badge;
    /// <summary>
    /// Set on enabling, so it must not be read before. The badge has to sit below a ShopTabCellView
    /// that has such a provider, or enabling throws.
    /// </summary>
    ShopTabOfferProvider provider = null!;

    public GrowthFundBadge()
    {
        Margin = new(0, 9, 9, 0);
        badge = Add(new CountBadge());
        // The shop is drawn smaller than other dialogs in a small window.
        badge.TextStyle = TextStyles.On(Palette.Red, 26);
    }

    IGrowthFundService Funds => Get<IGrowthFundService>();

    protected override void OnEnabled()
    {
        provider = FindAbove<ShopTabCellView>()!.Components.OfType<ShopTabOfferProvider>().First();
        provider.OfferIdUpdated += OnOfferIdUpdated;
        Listen<OfferPackageUpdatedEvent>(_ => UpdateBadge());
        // Other items change often, so the count is made again only if the fund's main cost item
        // is among the changes.
        Listen<InventoryChangedEvent>(changed =>
        {
            if (Funds.TryGetMainCostForGrowthFundPackages(provider.OfferId, out var item)
                && changed.Changes.Any(change => change.Item == item))
                UpdateBadge();
        });
        UpdateBadge();
    }

    /// <summary>
    /// Takes back the handler from OnEnabled; otherwise each further enabling would add one more.
    /// </summary>
    protected override void OnDisabled() => provider.OfferIdUpdated -= OnOfferIdUpdated;

    void OnOfferIdUpdated(int previous, int current) => UpdateBadge();

    void UpdateBadge()
    {
        // A tab whose offer isn't found shows 0, so that no count from an earlier offer stays.
        if (!Get<IPaymentOfferService>().TryGetOfferBalancingAsset(provider.OfferId, out var fund))
        {
            badge.Count = 0;
            return;
        }
        var evaluator = new GrowthFundBadgeVisibilityEvaluator(Funds);
        evaluator.SetSpecificGrowthFundToCheck(fund);
        badge.Count = evaluator.GetBadgeCount();
    }
}
