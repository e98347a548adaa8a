using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Shop;

/// <summary>Answers the shop's queries. Nothing is on offer yet.</summary>
sealed class ShopFeature(Clock clock) : Feature
{
    const int AskAgain = 24 * 3600;

    [Command(CommandCode.ResourceExchangeContainerInfo)]
    ResourceExchangeContainerInfoResponse ListExchanges(Player player, ResourceExchangeContainerInfoRequest request) =>
        new();

    [Command(CommandCode.HotDealContainerInfo)]
    HotDealContainerInfoResponse ListHotDeals(Player player, HotDealContainerInfoRequest request) =>
        new() { ReRollTimestamp = clock.Now + AskAgain };

    [Command(CommandCode.ChainOfferInfo)]
    ChainOfferInfoResponse GetChainOffer(Player player, ChainOfferInfoRequest request) => new();

    [Command(CommandCode.PiggyBankInfo)]
    PiggyBankInfoResponse GetPiggyBank(Player player, PiggyBankInfoRequest request) => new();
}
