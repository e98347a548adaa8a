using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design.Shop;

/// <summary>An offer that pays out in packages, each from its own level on.</summary>
public sealed record GrowthFundData : IRecord<GrowthFundData>
{
    public Id<GrowthFundData> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<OfferType> Offer { get; init; }

    /// <summary>In the order in which they are shown.</summary>
    public IReadOnlyList<Id<ResourceExchangeContainerType>> Packages { get; init; } = [];

    /// <summary>The offer gives it, and the packages cost it.</summary>
    public InventoryItemData MainPackageCostItem { get; init; }
}
