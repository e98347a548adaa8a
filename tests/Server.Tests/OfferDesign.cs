/*
 * Builds the shop that the offer tests run against, and the payment requests that buy from it.
 * Offers is made once and shared, while Purchase makes a fresh request on each call. Since the
 * offers share one product, a receipt proves what was paid for but not which offer was meant; the
 * request has to name that.
 */
using System.Text.Json;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Offers of each kind, all sold as the same product.</summary>
static class OfferDesign
{
    /// <summary>
    /// The first six are offer ids, while Hour is a length of time in seconds.
    /// </summary>
    public const int Pouch = 1, Bundle = 2, Weekend = 3, Welcome = 4, Thanks = 5, Late = 6, Hour = 3600;
    public const long Me = 1;
    public const string Product = "package_gps_1_small";

    /// <summary>
    /// The limits are small so that tests reach them quickly: Welcome runs for one hour, rests for
    /// two and has two cycles. Thanks needs a bought Pouch and shuns Welcome.
    /// </summary>
    public static DesignData Offers { get; } = With(new()
    {
        StoreProducts = [new() { Id = new(1), Name = "small", Cents = 99 }],
        Offers =
        [
            Offer(Pouch, OfferCategory.HardCurrency),
            Offer(Bundle, OfferCategory.Special) with { MaxPurchaseAmount = 1 },
            Offer(Weekend, OfferCategory.Scheduled) with
            {
                MaxTempPurchaseAmount = 1, Schedule = [new() { Day = 3, Days = 2 }],
            },
            Offer(Welcome, OfferCategory.Personal) with
            {
                MaxTempPurchaseAmount = 1, RunTime = Hour, Cooldown = 2 * Hour, MaxPurchaseCycles = 2,
            },
            Offer(Thanks, OfferCategory.Personal) with
            {
                RunTime = Hour, MaxPurchaseCycles = 1, MutualExclusionOffer = [new(Welcome)],
                Conditions =
                [
                    new()
                    {
                        Kind = OfferConditionKind.ActivationConditionOfferIdBought,
                        ActivationConditionOfferIdBought = [new(Pouch)],
                    },
                ],
            },
            Offer(Late, OfferCategory.Special) with { Requirements = new() { MinPlayerLevel = 9 } },
        ],
    }, TestDesign.Game.Constants with { MaxParallelScheduledOffers = 1 });

    /// <summary>
    /// Give a second purchase another transaction, or it hands in the same receipt again.
    /// </summary>
    public static ValidatePaymentRequest Purchase(
        long player, int offer, string transaction = "1", string product = Product) => new()
    {
        PlayerId = player, OfferId = offer, OfferSpecificationId = 1, Platform = PlatformType.Android,
        PaymentReceipt = JsonSerializer.Serialize(
            new { purchaseToken = new TestReceipt(transaction, product, $"{player}").ToToken() }),
    };

    static OfferType Offer(int id, OfferCategory category) => new()
    {
        Id = new(id), Name = $"offer{id}", Category = category,
        Specifications = [new() { ShopIdPart = "small", Rewards = [new(Gems, 50)] }],
    };
}
