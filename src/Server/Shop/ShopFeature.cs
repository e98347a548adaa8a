/*
 * Answers the chain offer and piggy bank queries with empty responses, whatever the player or
 * request, so that both commands have a handler.
 */
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Shop;

/// <summary>Answers the shop's queries. Nothing is on offer yet.</summary>
sealed class ShopFeature : Feature
{
    [Command(CommandCode.ChainOfferInfo)]
    ChainOfferInfoResponse GetChainOffer(Player player, ChainOfferInfoRequest request) => new();

    [Command(CommandCode.PiggyBankInfo)]
    PiggyBankInfoResponse GetPiggyBank(Player player, PiggyBankInfoRequest request) => new();
}
