using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

public sealed record ChainOffersUpdatedEvent(
    ChainOfferParam? PreviousChainOfferParam, ChainOfferParam? NewChainOfferParam) : IGameEvent;

public sealed record ChainOfferData(EventParam EventParam, ChainOfferType ChainOfferBalancingAsset);

/// <summary>Offers of which each opens the next.</summary>
public interface IChainOfferService
{
    /// <summary>Takes over the player's place in the chain from an answer of the server.</summary>
    void SetData(ChainOfferParam? chainOffer);

    bool IsAnyChainOfferActiveForPlayer();

    bool TryGetChainOfferBalancingForEvent(EventParam run, [NotNullWhen(true)] out ChainOfferType? chain);

    /// <summary>Ends when the dialog is closed.</summary>
    Task ShowChainOfferDialogAsync(ChainOfferData chain);
}
