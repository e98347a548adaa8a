namespace Kestrel.Tidewood.Design.Shop;

/// <summary>A price point of the store. Any number of offers may be sold as the same product.</summary>
public sealed record StoreProductType : IRecord<StoreProductType>
{
    public Id<StoreProductType> Id { get; init; }

    /// <summary>The last part of its product id.</summary>
    public string Name { get; init; } = "";

    /// <summary>In hundredths of a US dollar.</summary>
    public int Cents { get; init; }
}
