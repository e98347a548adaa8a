using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

public sealed record ChainOffersUpdatedEvent(
    ChainOfferParam? PreviousChainOfferParam, ChainOfferParam? NewChainOfferParam) : IGameEvent;

public sealed record ChainOfferData(EventParam EventParam, ChainOfferType ChainOfferBalancingAsset);

public enum ChainOfferViewType { Unknown, FreeResourceExchange, ResourceExchange, Offer }

/// <summary>Offers of which each opens the next.</summary>
public interface IChainOfferService
{
    /// <summary>Takes over the player's place in the chain from an answer of the server.</summary>
    void SetData(ChainOfferParam? chainOffer);

    bool IsAnyChainOfferActiveForPlayer();

    bool TryGetChainOfferBalancingForEvent(EventParam run, [NotNullWhen(true)] out ChainOfferType? chain);

    bool TryGetChainOfferParamForEvent(EventParam run, [NotNullWhen(true)] out ChainOfferParam? chainOffer);

    /// <summary>The first running event that has a chain for this player.</summary>
    bool TryGetActiveChainOfferEventParam([NotNullWhen(true)] out EventParam? run);

    /// <summary>Asks for the offers again if one of the player's steps is missing among them.</summary>
    Task UpdateOffersIfNeededAsync(ChainOfferData chain);

    /// <summary>For an offer it ends as soon as the store opens. Only the server's answer moves the chain.</summary>
    Task PurchaseChainOfferItemAsync(int id, ChainOfferViewType viewType);

    /// <summary>Does nothing while such a request is on its way.</summary>
    void RequestChainOfferInfoInBackground();

    /// <summary>Ends when the dialog is closed.</summary>
    Task ShowChainOfferDialogAsync(ChainOfferData chain);
}
