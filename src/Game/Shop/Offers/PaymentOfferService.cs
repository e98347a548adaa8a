/*
 * Keeps the list of offers that the server grants and works out which of them are on show now.
 * RequestOfferInfoAsync fetches the list, and RefreshActiveOffers turns it into packages, sorts
 * them by display category and sets a timer for the next start or end, which requests the list
 * again. The queries read these results without asking the server. Packages come from a cache that
 * is emptied when the design data or the store's products change, because each package holds on to
 * both.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Shop.Billing;
using Kestrel.Tidewood.Game.Shop.Payments;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Offers;

/// <summary>Joins the server's offers with their design and the store's products.</summary>
sealed class PaymentOfferService(OfferCheckout checkout) : GameService, IPaymentOfferService
{
    /// <summary>
    /// Rebuilt from scratch by RefreshActiveOffers. The queries copy from it into new lists, so a
    /// list that a caller already holds doesn't change with the next refresh.
    /// </summary>
    readonly OrderedDictionary<OfferDisplayCategory, List<PaymentOfferPackage>> activeByCategory = [];
    readonly Dictionary<PaymentOfferIdentifier, PaymentOfferPackage> cache = [];
    /// <summary>
    /// Replaced as a whole by each answer. Until the first one it is empty, so remaining amounts
    /// are 0 and nothing is active.
    /// </summary>
    IReadOnlyList<OfferParam> serverOffers = [];

    public bool IsInitialized { get; private set; }

    public StoreType StoreType => StoreUtils.Current.GetStoreType();

    /// <summary>Each once for every category that it is in.</summary>
    IEnumerable<PaymentOfferPackage> Active => activeByCategory.Values.SelectMany(packages => packages);

    /// <summary>
    /// One timer for the service's whole life, so that scheduling it again moves the pending
    /// refresh and cancelling hits the right one.
    /// </summary>
    DefaultTimer RefreshTimer => field ??= new(RequestOfferInfoInBackground, 0, "_activeOfferRefreshTimer");

    public void RequestOfferInfoInBackground() => Guard.InBackground(async () =>
    {
        try
        {
            await RequestOfferInfoAsync();
        }
        catch (Exception exception) when (exception.IsUnanswered())
        {
            // The next login asks again.
        }
    });

    /// <summary>If the store keeps us waiting, this goes on, and its products are added when they come.</summary>
    public async Task RequestOfferInfoAsync()
    {
        await Get<IGamePaymentService>().AwaitInitializationSuccessAsync();
        serverOffers = (await Get<INetworkService>().SendNetworkMessageAsync(new OfferInfoRequest())).AllOffers;
        // Comes before IsInitialized is set, so that listeners to the event below find the offers
        // in place. The first OfferPackageUpdatedEvent therefore goes out while IsInitialized is
        // still false.
        RefreshActiveOffers();
        if (IsInitialized) return;
        IsInitialized = true;
        Events.SendEvent(new PaymentOfferServiceInitializedEvent());
    }

    public void PurchaseOffer(PaymentOfferPackage package) => checkout.Purchase(package);

    public bool TryGetOfferBalancingAsset(int offerId, [NotNullWhen(true)] out OfferType? offer) =>
        Design.Offers.TryGet(new(offerId), out offer);

    public bool TryGetActiveOffersByCategory(
        OfferDisplayCategory category, ShopTabIdentifier? onlyForSpecifiedTab, out List<PaymentOfferPackage> offers)
    {
        // The argument may combine several categories. A package listed under two of them would
        // come twice, hence the Distinct below.
        var lists = activeByCategory.Where(each => category.HasFlag(each.Key));
        offers = [.. lists.SelectMany(each => each.Value).Distinct()];
        if (onlyForSpecifiedTab is not null)
            offers.RemoveAll(package => !package.OfferBalancingAsset.DisplayOptions.TryGetShopTabIdentifier(out var tab)
                || tab != onlyForSpecifiedTab.TabName);
        return offers.Count > 0;
    }

    public bool TryGetActiveSpotlightOffers(out List<PaymentOfferPackage> offers)
    {
        offers = [.. Active.Where(package => IsShownIn(package, OfferDisplayCategory.HudSpotlight))];
        return offers.Count > 0;
    }

    public bool TryGetActiveOffersWithItemReward(InventoryItemData item, out List<PaymentOfferPackage> offers)
    {
        offers = [.. Active.Where(package => package.OfferSpecification.Rewards.Any(reward => reward.Item == item))];
        return offers.Count > 0;
    }

    public List<PaymentOfferPackage> GetAllActiveOffers() => [.. Active];

    public bool TryGetActivePaymentOfferPackage(int offerId, [NotNullWhen(true)] out PaymentOfferPackage? package) =>
        (package = Active.FirstOrDefault(each => each.OfferId == offerId)) is not null;

    public IReadOnlyList<OfferParam> GetAllOffersCommunicatedFromBackend() => serverOffers;

    /// <summary>
    /// False with 0 if the server doesn't grant this variant or the design lacks the offer. An
    /// unlimited offer yields int.MaxValue; a limited one with 3 allowed and 1 bought yields 2.
    /// </summary>
    public bool TryGetRemainingPurchaseAmount(int offerId, int offerSpecificationId, out int remainingPurchases)
    {
        remainingPurchases = 0;
        if (FindOnServer(offerId, offerSpecificationId) is not { } granted) return false;
        if (!TryGetOfferBalancingAsset(offerId, out var offer)) return false;
        remainingPurchases = offer.IsLimited ? granted.MaxPurchases - granted.Purchases : int.MaxValue;
        return true;
    }

    public bool TryGetPartnerOffer(
        IReadOnlyList<PaymentOfferPackage> listToSearch, PaymentOfferPackage offerToFindPartnerOfferFor,
        [NotNullWhen(true)] out PaymentOfferPackage? benchmarkOffer,
        [NotNullWhen(true)] out PaymentOfferPackage? upsellOffer)
    {
        // The benchmark is tried first: if offer 12 names 11 as its benchmark and 11 is in the
        // list, the pair is (11, 12). Otherwise the offer itself is the benchmark and its upsell
        // is sought. A missing id equals no OfferId, so it finds nothing.
        var own = offerToFindPartnerOfferFor;
        (benchmarkOffer, upsellOffer) =
            Find(own.OfferBalancingAsset.BenchmarkOfferId) is { } benchmark ? (benchmark, own)
            : Find(own.OfferBalancingAsset.UpsellOfferId) is { } upsell ? (own, upsell)
            : default((PaymentOfferPackage?, PaymentOfferPackage?));
        return benchmarkOffer is not null && upsellOffer is not null;

        PaymentOfferPackage? Find(Id<OfferType>? id) => listToSearch.FirstOrDefault(each => each.OfferId == id?.Value);
    }

    /// <summary>
    /// Looks at neither times nor remaining purchases, so a package from here needn't be active. It
    /// fails if the design lacks the offer or variant, or the store has no such product; failures
    /// aren't cached, so a later call can succeed.
    /// </summary>
    public bool TryGetCachedOrCreateOfferPackage(
        int offerId, int specificationId, [NotNullWhen(true)] out PaymentOfferPackage? package)
    {
        if (cache.TryGetValue(new(offerId, specificationId), out package)) return true;
        if (!TryGetOfferBalancingAsset(offerId, out var offer)
            || offer.FindSpecification(specificationId) is not { } variant
            || !Get<IGamePaymentService>().TryGetPaymentPackage(variant.ShopIdPart, out var product))
            return false;
        // The server's priority wins; the design's serves for an offer that the server doesn't
        // list.
        var priority = FindOnServer(offerId, specificationId)?.Priority ?? offer.Priority;
        cache[new(offerId, specificationId)] = package = new(offer, variant, product, priority);
        return true;
    }

    protected override void Initialize()
    {
        // Another test group has other records.
        Get<IBalancingDataService>().Watch(_ => cache.Clear());
        Events.AddListener<StoreProductsReceivedEvent>(_ =>
        {
            // Cached packages hold the former products, so they must go before the refresh. The
            // server's list is still good and is joined anew without a request; before
            // initialization there is none to join.
            cache.Clear();
            if (IsInitialized) RefreshActiveOffers();
        });
    }

    static bool IsShownIn(PaymentOfferPackage package, OfferDisplayCategory category) =>
        package.OfferBalancingAsset.DisplayOptions.ShouldShowInCategory(category);

    OfferParam? FindOnServer(int offerId, int specificationId) =>
        serverOffers.FirstOrDefault(each => each.OfferId == offerId && each.OfferSpecificationId == specificationId);

    void RefreshActiveOffers()
    {
        var now = Get<ITimeService>().CurrentUtcTimestampInt;
        var next = int.MaxValue;
        activeByCategory.Clear();
        foreach (var granted in serverOffers)
        {
            if (!TryGetCachedOrCreateOfferPackage(granted.OfferId, granted.OfferSpecificationId, out var package))
                continue;
            var (start, end) = (granted.StartTime, Math.Max(granted.EndTime, 0));
            // The next moment at which this offer changes. With start 100 and end 200 it is 100 at
            // time 50 and 200 at time 150; at 250 it has passed and is ignored. This is reckoned
            // before the window is checked, so that an offer still to come also sets the timer.
            var moment = now < start ? start : end;
            if (moment > now) next = Math.Min(next, moment);
            // Without an end, only an offer that has no start either is always there.
            if (!new TimeWindow(start, end).Contains(now) || (start > 0 && end == 0)) continue;
            package.StartTimestamp = start;
            package.EndTimestamp = end;
            // An offer shown in several categories is put in each one's list as the same object.
            foreach (var category in Enum.GetValues<OfferDisplayCategory>().Where(each => IsShownIn(package, each)))
                if (!activeByCategory.TryAdd(category, [package])) activeByCategory[category].Add(package);
        }
        // int.MaxValue means that no start or end lies ahead, so a timer left from an earlier
        // refresh is cancelled.
        RefreshTimer.EndTimestamp = next;
        if (next == int.MaxValue) Get<ITimerService>().CancelTimer(RefreshTimer);
        else Get<ITimerService>().UpdateScheduledTimer(RefreshTimer);
        Events.SendEvent(new OfferPackageUpdatedEvent());
    }
}
