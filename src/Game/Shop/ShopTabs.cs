/*
 * Registers the shop's own tabs: special offers, both currencies, hot deals and five groups of
 * daily deals. What depends on design data is passed on as functions, so listing, unlock level and
 * counters are worked out when they are asked for and not when Add runs. For the deals, the tab
 * and the evaluator behind its badge both get their level from UnlockLevelOf, which keeps the two
 * in step.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Shop.Deals;
using Kestrel.Tidewood.Game.Shop.Ui.Pages;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>The tabs that the shop brings itself. Other features add theirs with <c>game.ShopTab</c>.</summary>
sealed class ShopTabs(GameSetup game)
{
    static readonly Func<bool> Always = () => true;

    /// <summary>
    /// Looked up at each use and not kept in a field, so the functions given to the tabs follow
    /// when the service's Current changes.
    /// </summary>
    DesignData Design => game.Get<IBalancingDataService>().Current;

    RestrictedDisplayResources[] Money() => [new(Design.Constants.SoftCurrency), new(Design.Constants.HardCurrency)];

    public void Add()
    {
        // The test order moves offers, gems and coins from the front (10, 20, 30) to 55, 56 and
        // 57, between hot deals at 50 and the fishing merchant at 60. The other tabs set no test
        // order and so keep their usual number in it; new tabs have to fit both orders.
        game.ShopTab(new(ShopTabIdentifier.SpecialOffers, "gift", 10, () => new SpecialOfferTabContent())
        {
            SortOrderAbTest = 55, IsPermanent = true, RestrictedDisplayResources = Money,
        });
        game.ShopTab(new(ShopTabIdentifier.HardCurrency, "gem", 20, () => new HardCurrencyPackagesTabContent())
        {
            SortOrderAbTest = 56, IsPermanent = true, RestrictedDisplayResources = Money,
        });
        game.ShopTab(new(ShopTabIdentifier.SoftCurrency, "coin", 30, () => new SoftCurrencyPackagesTabContent())
        {
            SortOrderAbTest = 57, IsListed = Always, RestrictedDisplayResources = Money,
        });
        AddDailyDeals(ShopTabIdentifier.DailyDeals, DailyDealGroup.StandardDailyDeal, "tag", 40);
        game.ShopTab(new(ShopTabIdentifier.HotDeals, "lightning", 50, () => new HotDealsTabContent())
        {
            UnlockLevel = HotDealsUnlock, IsListed = Always, RestrictedDisplayResources = Money,
            Badge = () => new HotDealUnseenBadge(HotDealsUnseen()),
        });
        AddDailyDeals(ShopTabIdentifier.FishingMerchant, DailyDealGroup.FishingMerchant, "fishing-rod", 60);
        AddDailyDeals(ShopTabIdentifier.SkinMerchant, DailyDealGroup.SkinMerchant, "palette", 70);
        AddDailyDeals(ShopTabIdentifier.ThemedEvent, DailyDealGroup.ThemedEvent, "party", 80);
        AddDailyDeals(ShopTabIdentifier.MysteryIsland, DailyDealGroup.MysteryIsland, "moon", 90);
    }

    public HotDealBadgeVisibilityEvaluator HotDealsUnseen() => new(game.Stage.Tools, HotDealsUnlock);

    /// <summary>
    /// The level goes in as a function that filters the deals again at each call, so an evaluator
    /// that is kept for long doesn't hold on to an old list.
    /// </summary>
    public DailyDealBadgeVisibilityEvaluator DailyDealsUnseen(DailyDealGroup group) =>
        new(game.Stage.Tools, group, () => UnlockLevelOf(DealsOf(group)));

    /// <summary>A group that only events fill is listed while one of them runs.</summary>
    void AddDailyDeals(ShopTabIdentifier tab, DailyDealGroup group, string icon, int sortOrder) =>
        game.ShopTab(new(tab, icon, sortOrder, () => new DailyDealsTabContent(tab, group))
        {
            UnlockLevel = () => UnlockLevelOf(DealsOf(group)),
            IsListed = () => DealsOf(group).Exists(deal => game.Get<IEventService>().IsRunning(deal.EventId)),
            RestrictedDisplayResources = () => [.. CurrenciesOf(DealsOf(group))],
            Badge = () => new DailyDealUnseenBadge(DailyDealsUnseen(group)),
        });

    int HotDealsUnlock() => UnlockLevelOf(Design.HotDeals);

    /// <summary>
    /// A new list at each call. For a group without deals it is empty: the tab is then not listed
    /// on account of its deals, shows no counters and has unlock level 0.
    /// </summary>
    List<DailyDealType> DealsOf(DailyDealGroup group) =>
        [.. Design.DailyDeals.Where(deal => deal.DailyDealGroup == group)];

    /// <summary>What the deals cost, each from the first level at which one of them asks for it.</summary>
    IEnumerable<RestrictedDisplayResources> CurrenciesOf(List<DailyDealType> deals) =>
        from deal in deals
        where deal.Cost is not null
        group deal by deal.Cost!.Value.Item into paidAlike
        orderby paidAlike.Key.Id
        select new RestrictedDisplayResources(paidAlike.Key, new() { MinPlayerLevel = UnlockLevelOf(paidAlike) });

    /// <summary>The first level at which one of the deals has a slot.</summary>
    int UnlockLevelOf(IEnumerable<IDeal> deals)
    {
        // The levels to try come from the first entry of the slot table, and each deal is asked
        // for its slots at those steps. The steps have to ascend for the first hit to be the
        // lowest level. If the steps are 1, 8 and 15 and the only deal has 0, 2 and 3 slots there,
        // the result is 8. Without a table, or when no step yields a slot, it is 0, which is also
        // a tab's default.
        var steps = Design.DealSlotAmounts.FirstOrDefault()?.PlayerLevels ?? [];
        return steps.FirstOrDefault(step => deals.Any(deal => deal.SlotsIn(step).Amount > 0))?.PlayerLevel ?? 0;
    }
}
