/*
 * Purchases as facts; PaymentFeature reports OfferBought on the buyer after delivery.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Shop;

sealed record OfferBought(Id<OfferType> Offer) : Fact;

sealed record DealBought(InventoryItemData PaidWith) : Fact;
