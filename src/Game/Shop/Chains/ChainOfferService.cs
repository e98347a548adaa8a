/*
 * Keeps the player's place in a chain and matches it with the running event, the chain's design
 * and the offers behind its steps. SetData stores each new place, from the game state or from an
 * answer to the info request, and announces it to listeners such as the dialog. An event that
 * starts, or a level-up that makes one available, triggers that request in the background.
 * Purchases are passed on to the exchange or payment service by view type.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Chains;

sealed class ChainOfferService : GameService, IChainOfferService
{
    /// <summary>
    /// The place last received, which may belong to an event other than the running one. Read it
    /// through TryGetChainOfferParamForEvent where that matters.
    /// </summary>
    ChainOfferParam? current;

    IPaymentOfferService Offers => Get<IPaymentOfferService>();

    Refresher Info => field ??= new(async () =>
        SetData((await Get<INetworkService>().SendNetworkMessageAsync(new ChainOfferInfoRequest())).ChainOffer));

    public void SetData(ChainOfferParam? chainOffer)
    {
        var previous = current;
        // Stored before the event is sent, because listeners read the new place back from this
        // service.
        current = chainOffer;
        Events.SendEvent(new ChainOffersUpdatedEvent(previous, chainOffer));
    }

    public bool TryGetChainOfferBalancingForEvent(EventParam run, [NotNullWhen(true)] out ChainOfferType? chain)
    {
        // An event whose requirements the player doesn't meet counts as having no chain, so the
        // result can change with the player while the event runs.
        chain = Design.EventOf(run) is { Kind: EventKind.ChainOfferEvent } host
            && host.Requirements.AreMet(Get<IPlayerFacts>())
                ? Design.ChainOffers.FirstOrDefault(each => each.RelatedEventId == host.Id)
                : null;
        return chain is not null;
    }

    public bool TryGetChainOfferParamForEvent(EventParam run, [NotNullWhen(true)] out ChainOfferParam? chainOffer) =>
        (chainOffer = current?.EventId == run.EventId ? current : null) is not null;

    public bool TryGetActiveChainOfferEventParam([NotNullWhen(true)] out EventParam? run)
    {
        Get<IEventService>().TryGetActiveEventsByEventType(EventKind.ChainOfferEvent, out var running);
        // The first running event with a chain open to this player wins; the others are passed
        // over.
        return (run = running.FirstOrDefault(each => TryGetChainOfferBalancingForEvent(each, out _))) is not null;
    }

    /// <summary>
    /// The position may be at most that of the last step: with a last step at 6, position 6 is
    /// active and 7 is finished.
    /// </summary>
    public bool IsAnyChainOfferActiveForPlayer() => current is not null
        && TryGetActiveChainOfferEventParam(out var run) && TryGetChainOfferBalancingForEvent(run, out var chain)
        && chain.TryGetChainContent(current.LevelBracketId, out var steps)
        && steps is [.., var last] && last.ChainPosition >= current.Position;

    /// <summary>
    /// Asks for offers only if a step in the player's own bracket names an offer without an active
    /// package. Steps that are exchanges have no offer id and never cause a request.
    /// </summary>
    public Task UpdateOffersIfNeededAsync(ChainOfferData chain) =>
        TryGetChainOfferParamForEvent(chain.EventParam, out var place)
        && chain.ChainOfferBalancingAsset.LevelBrackets
            .Where(bracket => bracket.LevelBracketId == place.LevelBracketId)
            .SelectMany(bracket => bracket.ChainContent)
            .Any(step => step.RelatedOfferId is { } id && !Offers.TryGetActivePaymentOfferPackage(id.Value, out _))
            ? Offers.RequestOfferInfoAsync()
            : Task.CompletedTask;

    public Task PurchaseChainOfferItemAsync(int id, ChainOfferViewType viewType)
    {
        if (viewType is ChainOfferViewType.FreeResourceExchange or ChainOfferViewType.ResourceExchange)
            return Get<IResourceExchangeOfferService>().PurchaseOfferAsync(id);
        // A payment is only started here and the returned task is complete at once, so awaiting it
        // doesn't tell how the payment went. An exchange returns its real task.
        if (viewType != ChainOfferViewType.Offer)
            Log.Error<ChainOfferService>($"Unhandled view type: {viewType}, can't handle chain offer view click");
        else if (Offers.TryGetActivePaymentOfferPackage(id, out var package)) Offers.PurchaseOffer(package);
        return Task.CompletedTask;
    }

    public void RequestChainOfferInfoInBackground()
    {
        if (!Info.IsRunning) Guard.InBackground(Info.RunAsync);
    }

    public Task ShowChainOfferDialogAsync(ChainOfferData chain) =>
        Get<IUiStackingService>().AskAsync(new ChainOfferDialog(chain));

    protected override void Initialize()
    {
        Events.AddListener<EventStartedEvent>(started =>
        {
            if (TryGetChainOfferBalancingForEvent(started.EventParam, out _)) RequestChainOfferInfoInBackground();
        });
        // The new level may be the one that a running event asks for.
        Events.AddListener<PlayerLevelUpEvent>(levelUp =>
        {
            // Once a place is known for the running event, further level-ups don't ask again.
            if (TryGetActiveChainOfferEventParam(out var run) && !TryGetChainOfferParamForEvent(run, out _))
                RequestChainOfferInfoInBackground();
        });
    }
}
