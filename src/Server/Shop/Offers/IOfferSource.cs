using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Shop.Offers;

/// <summary>
/// A feature that has something to sell for money. Requirements, limits, receipts and the letter with the goods are
/// seen to; <see cref="OfferBought"/> tells everybody of a purchase.
/// </summary>
interface IOfferSource
{
    /// <summary>What it offers this player, now or soon.</summary>
    IEnumerable<OfferRun> OffersFor(Player player);

    /// <summary>
    /// Any offer was paid, and its goods are about to be sent. A receipt can arrive long after its offer has ended.
    /// </summary>
    void OnSale(Player player, Sale sale) { }
}

/// <summary>An offer's time on sale: both times are set, or neither. Runs are told apart by their start.</summary>
/// <param name="Variant">The only one on sale, whatever it requires; null = those that suit the player.</param>
sealed record OfferRun(Id<OfferType> Offer, int Start = 0, int End = 0, int? Variant = null)
{
    public bool Contains(int time) => new TimeWindow(Start, End).Contains(time);
}

/// <summary>A purchase, while the features may still add to it.</summary>
sealed record Sale(OfferType Offer, OfferSpecification Variant)
{
    /// <summary>What the letter brings.</summary>
    public List<ItemTransaction> Rewards { get; } = [.. Variant.Rewards];

    /// <summary>The player's new place in a chain, if this was one of its steps.</summary>
    public ChainOfferParam? ChainOffer { get; set; }
}
