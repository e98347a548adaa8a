/*
 * Turns the steps of a chain's design into the data that the cards show. For each step the factory
 * derives a state from the player's position, then takes rewards and price from the active payment
 * package or from the exchange container. A step whose source can't be found is logged and becomes
 * Empty instead of being dropped, so the list keeps one entry per step and its indexes stay in
 * line with the chain.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Chains;

/// <summary>
/// Unknown must stay first: it is the default that Empty uses, so such a step is neither locked nor
/// for sale.
/// </summary>
enum ChainOfferState { Unknown, Locked, CanBePurchased, AlreadyPurchased }

/// <param name="Id">Of the offer or the exchange.</param>
sealed record ChainOfferViewData(
    int Id, ChainOfferViewType ViewType, ChainOfferState State, IReadOnlyList<ItemTransaction> Rewards)
{
    /// <summary>For a step that can't be shown.</summary>
    public static ChainOfferViewData Empty { get; } = new(-1, default, default, [new(new(group: 1, id: 1), 0)]);

    /// <summary>
    /// The first reward is the highlight and DefaultRewards holds the rest, so the order of the
    /// rewards matters. With no rewards this is null and the rest is empty.
    /// </summary>
    public ItemTransaction? HighlightReward => Rewards is [var first, ..] ? first : null;

    public IReadOnlyList<ItemTransaction> DefaultRewards => [.. Rewards.Skip(1)];

    public bool CanBePurchased => State == ChainOfferState.CanBePurchased;

    /// <summary>Null = no badge.</summary>
    public LocalizerParams? BadgeLocalizerParams { get; init; }

    /// <summary>
    /// Set for payments, while ResourceCost is set for exchanges that cost something. A free
    /// exchange has neither.
    /// </summary>
    public LocalizerParams? CostTextLocalizerParams { get; init; }

    public ItemTransaction? ResourceCost { get; init; }
}

sealed class ChainOfferViewDataFactory(Toolbox tools)
{
    public void FillChainOfferViewData(
        ChainOfferType chain, int levelBracketId, int position, List<ChainOfferViewData> listToFill)
    {
        // Without content for the bracket the list is left as it was. Entries are appended, so the
        // caller passes an empty list.
        if (!chain.TryGetChainContent(levelBracketId, out var steps)) return;
        foreach (var step in steps)
        {
            var state = GetChainOfferState(step, position);
            // A related offer takes precedence over an exchange container. A step with neither
            // looks up container id 0.
            listToFill.Add(step.RelatedOfferId is { } offer
                ? GetViewDataForOffer(offer.Value, state)
                : GetViewDataForResourceExchangeContainer(step.ResourceExchangeContainer?.Value ?? 0, state));
        }
    }

    /// <summary>
    /// At position 3, steps 1 and 2 are purchased, step 3 can be purchased, and step 4 onwards is
    /// locked.
    /// </summary>
    static ChainOfferState GetChainOfferState(ChainStep step, int position) =>
        step.ChainPosition < position ? ChainOfferState.AlreadyPurchased
        : step.ChainPosition == position ? ChainOfferState.CanBePurchased
        : ChainOfferState.Locked;

    ChainOfferViewData GetViewDataForOffer(int id, ChainOfferState state)
    {
        if (!tools.Get<IPaymentOfferService>().TryGetActivePaymentOfferPackage(id, out var package))
            return Missing($"offer with id {id} but no active payment offer package for the offer was found.");
        // The bonus is a factor that the badge shows times 100: .25 becomes 25.
        var hasBonus = package.OfferBalancingAsset.TryGetDisplayBonusFactor(
            package.SpecificationId, tools.Get<IBalancingDataService>().AbTestGroup, out var bonus);
        return new(id, ChainOfferViewType.Offer, state, package.OfferSpecification.Rewards)
        {
            BadgeLocalizerParams =
                hasBonus ? LocalizerParams.CreateText("shop.bonus", LocalizerParams.CreateNumber(bonus * 100)) : null,
            CostTextLocalizerParams = LocalizerParams.CreateUnlocalizedPlainText(package.PaymentPackage.PriceFormatted),
        };
    }

    ChainOfferViewData GetViewDataForResourceExchangeContainer(int id, ChainOfferState state)
    {
        if (tools.Get<IBalancingDataService>().Current.ResourceExchangeContainers.Find(new(id)) is not { } container)
            return Missing($"resource exchange container with id {id} "
                + "but no resource exchange container balancing asset was found.");
        // Only the first cost is shown. A container without costs becomes a free exchange, which
        // the card labels as free.
        return container.Cost is [var cost, ..]
            ? new(id, ChainOfferViewType.ResourceExchange, state, container.Reward) { ResourceCost = cost }
            : new(id, ChainOfferViewType.FreeResourceExchange, state, container.Reward);
    }

    static ChainOfferViewData Missing(string what)
    {
        Log.Error<ChainOfferViewDataFactory>($"Chain content type defines {what}");
        return ChainOfferViewData.Empty;
    }
}
