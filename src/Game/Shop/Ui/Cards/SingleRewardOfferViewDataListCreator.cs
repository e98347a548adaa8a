/*
 * Builds the card data for daily deals, hot deals, payment offers and resource exchanges. Each
 * kind has its own CardOf, and deals and exchanges start from Priced, which settles icon, price
 * and sort order. The public methods drop what can't be shown and attach the purchase callback.
 * Lists of packages also pass through SortListHorizontally, while lists of deals come back
 * unsorted and without ghosts.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Shop.Ui.Cards;

/// <summary>Turns deals, offers and exchanges into cards.</summary>
sealed class SingleRewardOfferViewDataListCreator(Toolbox tools, ShopTabSingleRewardScrollerReferences references)
{
    const int MaxOffersInScroller = 6;

    /// <summary>
    /// Looked up at each use, so cards are built from the balancing data that is current at that
    /// moment.
    /// </summary>
    DesignData Design => tools.Get<IBalancingDataService>().Current;

    /// <summary>
    /// Sorts, fills up to two whole rows, and orders the entries so that a list which fills column by column reads
    /// row by row.
    /// </summary>
    public static List<ASingleRewardOfferViewDataEntry> SortListHorizontally(
        IEnumerable<ASingleRewardOfferViewDataEntry> entries)
    {
        // OrderBy is stable, so entries with equal SortOrder keep their incoming order. Payment
        // offers rely on this: they all have the default int.MaxValue and so stay in shop order.
        // Ghosts are added after the sorting and end up last.
        var sorted = entries.OrderBy(entry => entry.SortOrder).ToList();
        while (sorted.Count < MaxOffersInScroller || sorted.Count % 2 == 1) sorted.Add(SingleRewardOfferViewData.Ghost);
        var half = sorted.Count / 2;
        // Pairs each entry of the first half with the one below it in the second. Entries 0 to 5
        // become 0, 3, 1, 4, 2, 5, which two lanes filled column by column show as 0 1 2 above 3 4
        // 5. Seven entries are first filled up to eight, since an odd count would lose one here.
        return [.. Enumerable.Range(0, half).SelectMany(column => new[] { sorted[column], sorted[half + column] })];
    }

    /// <summary>In the server's order.</summary>
    public List<ASingleRewardOfferViewDataEntry> CreateSingleRewardViewData(
        IEnumerable<DailyDealContainerParam> deals, Func<DailyDealType, Task> buyAsync) =>
    [
        .. from told in deals
        let deal = Design.DailyDeals.Find(new(told.DailyDealContainerId))
        where deal is not null
        let remaining = deal.Left(told.PurchaseAmount, told.TempPurchaseAmount, told.TempMaxPurchaseAmount)
        select CardOf(deal, remaining) with { OnClicked = () => buyAsync(deal) },
    ];

    /// <summary>
    /// Works as for daily deals: one that the design data doesn't know is dropped, and the callback
    /// gets the deal from the design data, not the server's record.
    /// </summary>
    public List<ASingleRewardOfferViewDataEntry> CreateSingleRewardViewData(
        IEnumerable<HotDealContainerParam> deals, Func<HotDealType, Task> buyAsync) =>
    [
        .. from told in deals
        let deal = Design.HotDeals.Find(new(told.HotDealContainerId))
        where deal is not null
        let remaining = deal.Left(told.PurchaseAmount, told.TempPurchaseAmount, told.TempMaxPurchaseAmount)
        select CardOf(deal, remaining) with { OnClicked = () => buyAsync(deal) },
    ];

    /// <summary>
    /// Packages without rewards are dropped first, because CardOf reads the first reward without a
    /// check.
    /// </summary>
    public List<ASingleRewardOfferViewDataEntry> GetSortedSingleRewardViewDataList(
        IEnumerable<PaymentOfferPackage> packages, Func<PaymentOfferPackage, Task> buyAsync) => SortListHorizontally(
        from package in packages.InShopOrder()
        where package.OfferSpecification.Rewards.Count > 0
        select CardOf(package) with { OnClicked = () => buyAsync(package) });

    /// <summary>
    /// CardOf takes the first reward and the first cost, so both lists must hold something. The
    /// incoming order only decides between equal costs, as Priced makes the cost the sort order.
    /// </summary>
    public List<ASingleRewardOfferViewDataEntry> GetSortedSingleRewardViewDataList(
        IEnumerable<ResourceExchangeOfferPackage> packages, Func<ResourceExchangeOfferPackage, Task> buyAsync) =>
        SortListHorizontally(
            from package in packages
            where package.ResourceExchangeContainer is { Reward.Count: > 0, Cost.Count: > 0 }
            select CardOf(package) with { OnClicked = () => buyAsync(package) });

    /// <summary>
    /// Builds the card in layers: the price, then the reward and texts, then the advertisement's
    /// look over the price, and last the sold-out look over both. The order matters, since each
    /// layer replaces values of the one before.
    /// </summary>
    SingleRewardOfferViewData CardOf(IDeal deal, int remaining)
    {
        var reward = deal.Reward ?? default;
        // The result isn't checked, because without a container chest is null and the card then
        // shows no info button.
        tools.Get<IRandomResourceContainerService>()
            .TryGetRandomResourceRewardContainerForResource(reward.Item, out var chest);
        var card = Priced(deal.Cost ?? default) with
        {
            TitleKey = deal.TitleLocalizationKey, RewardIcon = Design.IconOf(deal), Reward = reward,
            RandomResourceRewardContainerId = chest?.Id, RemainingPurchaseAmount = remaining,
            TrackingInfo = deal.GetTrackingInfo(),
        };
        if (deal.IsAdvertisement)
            card = card with
            {
                CostType = CostType.Advertisement, CostIcon = references.WatchAdIconReference,
                CostAmountParam = CreateText(references.WatchAdLocaKey),
            };
        // A deal the player already owns ends up in the sold-out look even if purchases remain.
        if (remaining > 0 && !deal.IsOwnedBy(tools.Get<IPlayerInventoryService>())) return card;
        // The icon is replaced only where the card had one, so a free deal stays without. The text
        // says owned or sold out depending on whether the deal is checked against the inventory.
        return card with
        {
            ShowAsSoldOut = true, CostIcon = card.CostIcon == "" ? "" : references.SoldOutIconReference,
            CostAmountParam =
                CreateText(deal.NeedsInventoryCheck ? references.AlreadyOwnedLocaKey : references.SoldOutLocaKey),
        };
    }

    SingleRewardOfferViewData CardOf(PaymentOfferPackage package)
    {
        var (offer, variant) = (package.OfferBalancingAsset, package.SpecificationId);
        var remaining = tools.Get<IPaymentOfferService>().RemainingPurchases(package);
        // int.MaxValue stands for no limit. With 3 left the card shows 3, with 0 it is sold out,
        // and without a limit, or with a hidden one, the amount is null and the card isn't marked
        // as sold out.
        var isLimited = remaining != int.MaxValue && !offer.DisplayOptions.HideRemainingPurchases;
        offer.TryGetOfferAssetReference(variant, out var picture);
        return new()
        {
            TitleKey = offer.OfferNameKey(variant), RewardIcon = picture,
            Reward = package.OfferSpecification.Rewards[0],
            StrikeThroughRewardAmount = offer.TryGetStrikeThroughRewardAmount(variant, out var former) ? former : null,
            BadgeLocalizerParams = offer.TryGetBadgeMultiplier(variant, out var n)
                ? CreateText(references.BadgeMultiplierLocalizationKey, n)
                : null,
            CostType = CostType.Premium,
            CostAmountParam = CreateUnlocalizedPlainText(package.PaymentPackage.PriceFormatted),
            RemainingPurchaseAmount = isLimited ? remaining : null, ShowAsSoldOut = isLimited && remaining < 1,
            TrackingInfo = package.GetTrackingInfo(),
        };
    }

    SingleRewardOfferViewData CardOf(ResourceExchangeOfferPackage package)
    {
        var container = package.ResourceExchangeContainer;
        return Priced(container.Cost[0]) with
        {
            TitleKey = container.OfferNameKey, RewardIcon = container.Icon, Reward = container.Reward[0],
            TrackingInfo = package.GetTrackingInfo(),
        };
    }

    /// <summary>
    /// An amount below 1 counts as free, which covers a deal without a cost, as its default amount
    /// is 0. Free cards get sort order 0 and the others their amount, so costs of 50, 0 and 20 are
    /// sorted as 0, 20, 50. Cost stays null for free cards, so the view doesn't check the inventory
    /// for them.
    /// </summary>
    SingleRewardOfferViewData Priced(ItemTransaction cost)
    {
        if (cost.Amount < 1)
            return new()
            {
                SortOrder = 0, CostType = CostType.Free, CostAmountParam = CreateText(references.FreeLocaKey),
            };
        InventoryIconHelper.TryGetAssetReferenceForInventoryItem(Design, cost.Item, out var icon);
        return new()
        {
            SortOrder = (int)cost.Amount, CostIcon = icon, CostAmountParam = cost.Amount, Cost = cost,
            CostType = cost.Item == Design.Constants.HardCurrency ? CostType.HardCurrency : CostType.SoftCurrency,
        };
    }
}
