/*
 * Picks the shop that belongs to a store and wraps it in a PaymentService, so that callers deal
 * with an IPaymentService alone. The local package list comes through a function, which runs only
 * if the local store is chosen. NoStore, like a value without a case, gets PaymentShopNoStore.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Shop.Billing.Stores;

namespace Kestrel.Tidewood.Game.Shop.Billing;

static class PaymentServiceFactory
{
    /// <param name="localPackages">What the local store sells; it needs no plug-in.</param>
    public static IPaymentService Create(
        Store store, IStorePlugin plugin, GameLoop loop, TimeProvider clock,
        Func<LocalPaymentPackagesList> localPackages) =>
        new PaymentService(store switch
        {
            Store.GooglePlay => new PaymentShopGooglePlay(new(plugin), loop),
            Store.Amazon => new PaymentShopAmazon(plugin, loop),
            Store.Huawei => new PaymentShopHuawei(plugin, loop),
            Store.Samsung => new PaymentShopSamsung(plugin, loop),
            Store.Microsoft => new PaymentShopMicrosoft(new(plugin), loop),
            Store.ITunes => new PaymentShopITunes(plugin, loop),
            Store.Local => new PaymentShopLocal(localPackages(), loop, clock),
            _ => new PaymentShopNoStore(),
        });
}
