using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>The server has accepted the receipt of a purchase.</summary>
/// <param name="Price">Null if the store's text can't be read as a number.</param>
/// <param name="LifetimePurchaseAmount">How many purchases the player has made, this one included.</param>
public sealed record OfferPurchaseValidatedEvent(
    string ProductIdentifier, string PriceFormatted, float? Price, string CurrencyCode, int OfferBalancingId,
    int LifetimePurchaseAmount) : IGameEvent;
