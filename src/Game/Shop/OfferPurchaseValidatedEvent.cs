using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Shop.Billing;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>The server has accepted the receipt of a purchase.</summary>
/// <param name="LifetimePurchaseAmount">How many purchases the player has made, this one included.</param>
public sealed record OfferPurchaseValidatedEvent(
    PurchasedPackage PurchasedPackage, int OfferBalancingId, int LifetimePurchaseAmount) : IGameEvent;
