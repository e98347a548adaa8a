/*
 * Answers as if the player had no chain, so callers take their ordinary path without a special
 * case.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>No chain of offers runs.</summary>
sealed class NoChainOffers : IChainOfferService
{
    public void SetData(ChainOfferParam? chainOffer) { }

    public bool IsAnyChainOfferActiveForPlayer() => false;

    public bool TryGetChainOfferBalancingForEvent(EventParam run, [NotNullWhen(true)] out ChainOfferType? chain)
    {
        // Null goes with false, as the attribute on the parameter promises.
        chain = null;
        return false;
    }

    /// <summary>
    /// Already completed, so a caller that awaits the dialog goes on at once.
    /// </summary>
    public Task ShowChainOfferDialogAsync(ChainOfferData chain) => Task.CompletedTask;
}
