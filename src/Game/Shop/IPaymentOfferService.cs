using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>The server has told its offers for the first time.</summary>
public sealed record PaymentOfferServiceInitializedEvent : IGameEvent;

public sealed record OfferPackageUpdatedEvent : IGameEvent;

/// <summary>What this player can buy for money. Every list that it hands out is the caller's own.</summary>
public interface IPaymentOfferService
{
    bool IsInitialized { get; }

    /// <summary>Not on every server.</summary>
    bool AreGemsForSale =>
        TryGetActiveOffersByCategory(OfferDisplayCategory.ShopDialog, ShopTabIdentifier.HardCurrency, out _);

    StoreType StoreType { get; }

    /// <summary>Call after changing something that offers depend on.</summary>
    void RequestOfferInfoInBackground();

    Task RequestOfferInfoAsync();

    bool TryGetOfferBalancingAsset(int offerId, [NotNullWhen(true)] out OfferType? offer);

    /// <param name="category">Of several, any counts.</param>
    bool TryGetActiveOffersByCategory(
        OfferDisplayCategory category, ShopTabIdentifier? onlyForSpecifiedTab, out List<PaymentOfferPackage> offers);

    /// <summary>Each once for every category that it is in.</summary>
    bool TryGetActiveSpotlightOffers(out List<PaymentOfferPackage> offers);

    /// <summary>
    /// Opens the store, unless the offer is sold out or another purchase is under way. The goods come by inbox.
    /// </summary>
    void PurchaseOffer(PaymentOfferPackage package);

    /// <param name="remainingPurchases">0 if it isn't offered; <see cref="int.MaxValue"/> without a limit.</param>
    bool TryGetRemainingPurchaseAmount(int offerId, int offerSpecificationId, out int remainingPurchases);

    bool TryGetActiveOffersWithItemReward(InventoryItemData item, out List<PaymentOfferPackage> offers);

    /// <summary>Finds the pair that an offer belongs to: the cheaper one, and the dearer one.</summary>
    bool TryGetPartnerOffer(
        IReadOnlyList<PaymentOfferPackage> listToSearch, PaymentOfferPackage offerToFindPartnerOfferFor,
        [NotNullWhen(true)] out PaymentOfferPackage? benchmarkOffer,
        [NotNullWhen(true)] out PaymentOfferPackage? upsellOffer);

    /// <summary>Also for an offer that isn't active. False while the store doesn't know its product.</summary>
    bool TryGetCachedOrCreateOfferPackage(
        int offerId, int specificationId, [NotNullWhen(true)] out PaymentOfferPackage? package);

    /// <summary>Each once for every category that it is in.</summary>
    List<PaymentOfferPackage> GetAllActiveOffers();

    bool TryGetActivePaymentOfferPackage(int offerId, [NotNullWhen(true)] out PaymentOfferPackage? package);

    IReadOnlyList<OfferParam> GetAllOffersCommunicatedFromBackend();
}
