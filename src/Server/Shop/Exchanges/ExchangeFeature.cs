/*
 * Sells fixed exchanges from the design data and lists which ones a player can still buy. Buy
 * checks the feature, the requirements and the limit, then lets a chain confirm its step, and only
 * then takes the payment and gives the reward. Purchases of limited exchanges are counted in
 * ExchangeState, which both the limit check and the lists in the replies read.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Shop.Exchanges;

/// <summary>
/// Holds the lifetime count for each limited exchange. Nothing here lowers or resets it.
/// </summary>
sealed class ExchangeState : IPlayerState
{
    public static string Domain => "exchanges";

    /// <summary>Only those with a limit are counted.</summary>
    public Dictionary<Id<ResourceExchangeContainerType>, int> Bought { get; init; } = [];
}

/// <summary>
/// Reported after each purchase, including those of unlimited exchanges, which leave no trace in
/// ExchangeState.
/// </summary>
sealed record ExchangeBought(Id<ResourceExchangeContainerType> Container) : Fact;

/// <summary>Knows which exchange of a chain is next.</summary>
interface IChainExchanges
{
    /// <summary>Moves the player's chain past this step, or refuses if it isn't its turn.</summary>
    ChainOfferParam TakeStep(Player player, Id<ResourceExchangeContainerType> step);
}

/// <summary>Fixed rewards for fixed prices: packs of coins, and the steps of funds and chains.</summary>
sealed class ExchangeFeature(DesignData design, Cashier cashier, RequirementChecker requirements, Features features)
    : Feature
{
    /// <summary>
    /// Searched for at each use. It is null when no feature implements the interface, and Buy then
    /// refuses chain steps as an invalid category.
    /// </summary>
    IChainExchanges? Chains => features.All.OfType<IChainExchanges>().FirstOrDefault();

    [Command(CommandCode.ResourceExchangeContainerInfo)]
    ResourceExchangeContainerInfoResponse List(Player player, ResourceExchangeContainerInfoRequest request) =>
        new() { AvailableContainers = { Available(player) }, BoughtContainers = { Bought(player) } };

    [Command(CommandCode.BuyResourceExchangeContainer)]
    BuyResourceExchangeContainerResponse Buy(Player player, BuyResourceExchangeContainerRequest request)
    {
        player.RequireFeature(FeatureUnlockType.Shop);
        var container = design.ResourceExchangeContainers.Find(new(request.Id))
            ?? throw new Refused(StatusCode.InvalidContainerId);
        requirements.Require(player, container.Requirements);
        if (IsSoldOut(player, container))
            throw new Refused(StatusCode.InvalidPaymentMaxPurchaseAmount);
        // Only a chain step yields a value for the reply; the other two categories sold here give
        // null. This comes after the checks above, so a purchase they refuse doesn't move the
        // chain, and before Pay, so a step out of turn costs nothing.
        var chain = container.Category switch
        {
            ResourceExchangeCategory.ResourceExchange or ResourceExchangeCategory.GrowthFund => null,
            ResourceExchangeCategory.ChainOffer when Chains is { } chains => chains.TakeStep(player, container.Id),
            _ => throw new Refused(StatusCode.InvalidContainerCategory),
        };

        cashier.Pay(player, container.Cost, request.MissingItem);
        player.Inventory.Earn(container.Reward);
        var bought = player.Get<ExchangeState>().Bought;
        if (container.MaxPurchaseAmount > 0)
            bought[container.Id] = bought.GetValueOrDefault(container.Id) + 1;
        player.Report(new ExchangeBought(container.Id));
        // Both lists are worked out after the count has gone up, so an exchange that this purchase
        // sold out is already missing from the available ones.
        return new()
        {
            AvailableContainers = { Available(player) }, BoughtContainers = { Bought(player) }, ChainOffer = chain,
        };
    }

    /// <summary>Other requirements change while a client keeps its list, so only a purchase checks them.</summary>
    IEnumerable<int> Available(Player player) =>
        from container in design.ResourceExchangeContainers
        where player.Profile.Level >= (container.Requirements?.MinPlayerLevel ?? 0)
        where player.Profile.Level <= (container.Requirements?.MaxPlayerLevel ?? int.MaxValue)
        where !IsSoldOut(player, container)
        select container.Id.Value;

    static IEnumerable<ContainerParam> Bought(Player player) => player.Get<ExchangeState>().Bought
        .Select(bought => new ContainerParam { ContainerId = bought.Key.Value, Amount = bought.Value });

    /// <summary>
    /// A maximum of 0 or less means no limit. With a maximum of 3, a player who has bought 2 can
    /// buy once more, and the count of 3 then closes it.
    /// </summary>
    static bool IsSoldOut(Player player, ResourceExchangeContainerType container) => container.MaxPurchaseAmount > 0
        && player.Get<ExchangeState>().Bought.GetValueOrDefault(container.Id) >= container.MaxPurchaseAmount;
}
