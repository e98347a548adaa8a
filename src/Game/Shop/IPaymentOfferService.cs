using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>The server has told its offers for the first time.</summary>
public sealed record PaymentOfferServiceInitializedEvent : IGameEvent;

public sealed record OfferPackageUpdatedEvent : IGameEvent;

/// <summary>What the store offers this player.</summary>
public interface IPaymentOfferService
{
    bool IsInitialized { get; }

    /// <summary>Call after changing something that offers depend on.</summary>
    void RequestOfferInfoInBackground();

    bool TryGetActiveOffersWithItemReward(InventoryItemData item, out IReadOnlyList<OfferType> offers);
}
