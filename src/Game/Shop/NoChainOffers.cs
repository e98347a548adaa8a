using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>No chain of offers runs.</summary>
sealed class NoChainOffers : IChainOfferService
{
    public void SetData(ChainOfferParam? chainOffer) { }

    public bool IsAnyChainOfferActiveForPlayer() => false;
}
