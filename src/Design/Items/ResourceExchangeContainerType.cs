namespace Kestrel.Tidewood.Design.Items;

/// <summary>A bundle of items that can be bought for other items.</summary>
public sealed record ResourceExchangeContainerType : IRecord<ResourceExchangeContainerType>, IHasTexts
{
    public Id<ResourceExchangeContainerType> Id { get; init; }
    public string Name { get; init; } = "";
    public ResourceExchangeCategory Category { get; init; }

    /// <summary>0 = as often as the player likes.</summary>
    public int MaxPurchaseAmount { get; init; }

    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemTransaction> Cost { get; init; } = [];
    public IReadOnlyList<ItemTransaction> Reward { get; init; } = [];
    public string Icon { get => field ?? Name; init; }
    public bool SkipPurchaseConfirmation { get; init; }

    public string OfferNameKey => this.NameKey();

    IEnumerable<string> IHasTexts.TextKeys => SkipPurchaseConfirmation ? [] : [OfferNameKey];

    /// <summary>With its first cost. A step of a chain also names what that is paid in.</summary>
    public string GetTrackingInfo(ItemCatalogue items) => (Category, Cost) switch
    {
        (ResourceExchangeCategory.ChainOffer, [var (item, amount), ..]) =>
            $"{Name}#{amount}#{items.Find(item)?.Name ?? "unknown"}",
        (ResourceExchangeCategory.ChainOffer, _) => $"{Name}#0#free",
        _ => $"{Name}#{Cost.FirstOrDefault().Amount}",
    };
}

public enum ResourceExchangeCategory { ResourceExchange, GuildResourceExchange, GrowthFund, ChainOffer }
