/*
 * Carries a purchase from the choice of an offer to the server's verdict. Purchase notes the
 * chosen offer under the payment user and the product, then opens the store. The payment service
 * later calls OnInAppPackagePurchasedAsync, registered in Initialize, which reads that note back,
 * builds the server's request from it and the receipt, and hands the answer to OnValidated. The
 * two halves are linked by the saved note rather than by fields, so the second can also run after
 * a restart.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Shop.Billing;
using Kestrel.Tidewood.Game.Shop.Billing.Stores;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Offers;

/// <summary>Takes an offer to the store, and the store's receipt to the server.</summary>
sealed class OfferCheckout : GameService
{
    IGamePaymentService Payments => Get<IGamePaymentService>();

    IPaymentOfferService Offers => Get<IPaymentOfferService>();

    IShopTrackingService Tracking => Get<IShopTrackingService>();

    INetworkService Network => Get<INetworkService>();

    PaymentOfferPackagePrefs Prefs => field ??= new(Network, Get<ISaveService>());

    /// <summary>Of the latest purchase: many offers share a price, and so a product of the store.</summary>
    public string PurchasedNameKey { get; private set; } = "";

    public void Purchase(PaymentOfferPackage package)
    {
        // The result can be ignored: an offer unknown to the server or the design leaves remaining
        // at 0, and the check below then refuses it like a limited offer that is used up.
        Offers.TryGetRemainingPurchaseAmount(package.OfferId, package.SpecificationId, out var remaining);
        if (!Payments.IsReadyForNextPayment || remaining <= 0) return;
        PurchasedNameKey = package.OfferBalancingAsset.OfferNameKey(package.SpecificationId);
        Tracking.ShopCheckout();
        Tracking.SelectGamePackage(package);
        // Has to come before the store opens, since the callback learns the offer from this note
        // alone. The key holds only user and product: if offers 7 and 9 share a product, their
        // notes share a key.
        Prefs.SaveInBackground(
            Payments.PaymentUserId, package.PaymentPackage.ProductIdentifier,
            new(Get<IPlayerService>().PlayerId.Current, package.OfferId, package.SpecificationId));
        Payments.TryStartPurchasePackage(package.PaymentPackage);
    }

    public async Task<ValidatePaymentRequest> CreateRequestAsync(
        PurchasedPackage purchase, PaymentOfferPrefsData chosen)
    {
        var request = new ValidatePaymentRequest
        {
            PlayerId = chosen.PlayerId,
            OfferId = chosen.OfferId,
            OfferSpecificationId = chosen.SpecificationId,
            PaymentReceipt = (purchase as GooglePurchase)?.JsonData ?? purchase.ReceiptBase64,
            Platform = StoreUtils.Current.GetPlatformType(),
            Store = Offers.StoreType,
        };
        // Only a Microsoft Store receipt needs the ids below, so the other stores are spared the
        // round trip for tokens.
        if (purchase is not MicrosoftStoreReceipt receipt) return request;
        var tokens = await Network.SendNetworkMessageAsync(new UWPTokenInfoRequest());
        request.StoreIdKey = await receipt.GetCollectionStoreId(tokens.CollectionsToken);
        request.TicketReference = receipt.UserId;
        request.ProductId = receipt.PackageStoreId;
        return request;
    }

    protected override void Initialize() => Payments.AddValidationAsyncFunction(OnInAppPackagePurchasedAsync);

    async Task<bool> OnInAppPackagePurchasedAsync(PurchasedPackage purchase)
    {
        // Finds the note only if user and product equal those that Purchase saved it under.
        // Without any note the result is default, whose IsValid is false although the
        // constructor's own default is true.
        var chosen = await Prefs.TryLoadAsync(purchase.UserId, purchase.ProductIdentifier);
        if (!chosen.IsValid)
        {
            Tracking.PaymentFailure(purchase.ProductIdentifier, "Payment Pref Data Invalid");
            return false;
        }
        var request = await CreateRequestAsync(purchase, chosen);
        // A receipt already paid out counts as a success, but OnValidated is skipped, so neither
        // the event nor the tracking follows. Any other exception leaves this method, and the
        // caller gets neither true nor false.
        try
        {
            OnValidated(purchase, chosen, await Network.SendNetworkMessageAsync(request));
        }
        catch (NetworkException refusal) when (refusal.StatusCode == StatusCode.InvalidPaymentReceiptAlreadyPayedOut)
        {
            // An earlier run got this far, and ended before it could consume the purchase.
        }
        return true;
    }

    void OnValidated(PurchasedPackage purchase, PaymentOfferPrefsData chosen, ValidatePaymentResponse answer)
    {
        Get<IPlayerService>().SetPlayerShiftLevel(answer.PlayerShiftLevel);
        if (answer.ChainOffer is { } chain) Get<IChainOfferService>().SetData(chain);
        Offers.RequestOfferInfoInBackground();
        Events.SendEvent(new OfferPurchaseValidatedEvent(purchase, chosen.OfferId, answer.LifetimePurchaseAmount));
        // Needs only design and product, not an active offer, so a purchase that used up the offer
        // can still be tracked.
        if (Offers.TryGetCachedOrCreateOfferPackage(chosen.OfferId, chosen.SpecificationId, out var package))
            Tracking.PaymentSuccessful(package);
    }
}
