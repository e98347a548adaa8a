using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Shop;

namespace Kestrel.Tidewood.Game.Shop;

public sealed record ResourceExchangeOfferPackage(
    ResourceExchangeContainerType ResourceExchangeContainer, string TrackingInfo) : IShopTrackingInfoProvider
{
    public int OfferId => ResourceExchangeContainer.Id.Value;

    public ResourceExchangeCategory Category => ResourceExchangeContainer.Category;

    public string GetTrackingInfo() => TrackingInfo;
}

/// <summary>
/// Fixed rewards that cost items, not money. Each answer of the server sends <see cref="OfferPackageUpdatedEvent"/>.
/// </summary>
public interface IResourceExchangeOfferService
{
    void RequestResourceExchangeInfoInBackground();

    /// <param name="offers">In the server's order.</param>
    bool TryGetActiveOffersByCategory(
        ResourceExchangeCategory category, out IReadOnlyList<ResourceExchangeOfferPackage> offers);

    bool TryGetResourceExchangeContainerBalancingAsset(
        int containerId, [NotNullWhen(true)] out ResourceExchangeContainerType? container);

    /// <summary>False for one that was never bought.</summary>
    bool TryGetBoughtCountForLimitedResourceExchangeContainer(int containerId, out int count);

    /// <summary>Asks the player unless the record says not to. A failed command fails the task.</summary>
    Task PurchaseOfferAsync(ResourceExchangeOfferPackage package);

    /// <summary>Also for one that isn't listed. An unknown id does nothing.</summary>
    Task PurchaseOfferAsync(int containerId);
}
