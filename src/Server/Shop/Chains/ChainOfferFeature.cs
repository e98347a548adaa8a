/*
 * Leads a player through a chain of steps, some bought with an offer and others taken as an
 * exchange. Every command and callback starts at ChainOf, which finds the running chain and, at
 * the first contact with a run, also writes the player's starting place. OnSale and TakeStep move
 * on if the step is the next one, and both do so through Advance. The nested Chain holds the
 * player's ChainOfferState itself, so a change to Place changes the stored state and shows in the
 * next ToParam.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Shop.Exchanges;
using Kestrel.Tidewood.Server.Shop.Offers;

namespace Kestrel.Tidewood.Server.Shop.Chains;

/// <summary>The player's place in the chain of the latest run that they have met.</summary>
sealed class ChainOfferState : IPlayerState
{
    public static string Domain => "chainOffer";

    /// <summary>
    /// Ties the other values to one run: ChainOf overwrites them when it meets a different run.
    /// Position counts from 1, and one past the last step means that the chain is done.
    /// </summary>
    public int RunId { get; set; }
    public int Bracket { get; set; }
    public int Position { get; set; }
    public int ShiftLevel { get; set; }
}

/// <summary>Leads each player through the running event's chain, one step after the other.</summary>
sealed class ChainOfferFeature(DesignData design, Calendar calendar, RequirementChecker requirements, Receipts receipts)
    : Feature, IOfferSource, IChainExchanges
{
    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.ChainOffer = ChainOf(player)?.ToParam();

    /// <summary>All paid steps, not only the next: the dialog shows the price of each.</summary>
    public IEnumerable<OfferRun> OffersFor(Player player) => ChainOf(player) is { } chain
        ? chain.Steps.Select(step => step.RelatedOfferId).OfType<Id<OfferType>>()
            .Select(offer => new OfferRun(offer, chain.Run.Start, chain.Run.End))
        : [];

    /// <summary>
    /// A sale of a later step leaves the place alone. Advance finds it in the receipts when the
    /// player gets there.
    /// </summary>
    public void OnSale(Player player, Sale sale)
    {
        if (ChainOf(player) is { } chain && chain.Next?.RelatedOfferId == sale.Offer.Id)
            sale.ChainOffer = Advance(player, chain);
    }

    /// <summary>
    /// A step with an offer has to be bought, so it is refused here even if the container matches.
    /// </summary>
    public ChainOfferParam TakeStep(Player player, Id<ResourceExchangeContainerType> step)
    {
        var chain = ChainOf(player) ?? throw new Refused(StatusCode.EventIsNotRunning);
        return chain.Next is { RelatedOfferId: null } next && next.ResourceExchangeContainer == step
            ? Advance(player, chain)
            : throw new Refused(StatusCode.InvalidContainerId);
    }

    [Command(CommandCode.ChainOfferInfo)]
    ChainOfferInfoResponse GetChainOffer(Player player, ChainOfferInfoRequest request) =>
        new() { ChainOffer = ChainOf(player)?.ToParam() };

    [Command(CommandCode.SetChainOfferCheat)]
    SetChainOfferCheatResponse SetPlace(Player player, SetChainOfferCheatRequest request)
    {
        var chain = ChainOf(player) ?? throw new Refused(StatusCode.EventIsNotRunning);
        // With five steps, positions 1 to 6 are accepted; 6 is the finished chain.
        if (!chain.Type.TryGetChainContent(request.BracketId, out var steps)
            || request.Position < 1 || request.Position > steps.Count + 1 || request.ShiftLevel < 0)
            throw new Refused(StatusCode.InvalidData);
        chain.Place.Bracket = request.BracketId;
        chain.Place.Position = request.Position;
        chain.Place.ShiftLevel = request.ShiftLevel;
        OfferFeature.AnnounceChange(player);
        return new() { ChainOffer = chain.ToParam() };
    }

    /// <summary>Also passes steps that were paid out of turn, by a late receipt: they can't be bought again.</summary>
    ChainOfferParam Advance(Player player, Chain chain)
    {
        var history = receipts.Of(player);
        chain.Place.Position++;
        // If step 2 is done and the offer of step 3 was already bought in this run, the place goes
        // from 2 to 4. The loop stops at a step without an offer, which leaves no receipt, and at
        // the end, where Next is null.
        while (chain.Next?.RelatedOfferId is { } offer && history.CountOf(offer, runStart: chain.Run.Start) > 0)
            chain.Place.Position++;
        return chain.ToParam();
    }

    /// <summary>The first contact with a run fixes the player's bracket.</summary>
    Chain? ChainOf(Player player)
    {
        foreach (var run in calendar.Running)
        {
            // Takes the first running event that is a chain event, open to the player and has a
            // chain in the content; others are passed over.
            if (design.Events[run.Event] is not { Kind: EventKind.ChainOfferEvent } host
                || !requirements.Meets(player, host.Requirements)
                || design.ChainOffers.FirstOrDefault(each => each.RelatedEventId == run.Event) is not { } type)
                continue;
            var place = player.Get<ChainOfferState>();
            if (place.RunId != run.Id)
            {
                // Nothing is stored until a bracket and the chain's own requirements fit, so a
                // player who is refused now can still enter later in the run. Once stored, these
                // two are not checked again: someone who outgrows their bracket keeps its steps,
                // and the shift level stays as it was on entry.
                var bracket = type.LevelBrackets.FirstOrDefault(each => requirements.Meets(player, each.Requirements));
                if (bracket is null || !requirements.Meets(player, type.Requirements)) return null;
                place.RunId = run.Id;
                place.Bracket = bracket.LevelBracketId;
                place.Position = 1;
                place.ShiftLevel = player.Profile.ShiftLevel;
            }
            return new(type, run, place);
        }
        return null;
    }

    sealed record Chain(ChainOfferType Type, EventRun Run, ChainOfferState Place)
    {
        /// <summary>
        /// A bracket that the content doesn't know gives no steps, so Next is null and the chain
        /// counts as finished.
        /// </summary>
        public IReadOnlyList<ChainStep> Steps => Type.TryGetChainContent(Place.Bracket, out var steps) ? steps : [];

        /// <summary>Null at the end.</summary>
        public ChainStep? Next => Steps.FirstOrDefault(step => step.ChainPosition == Place.Position);

        public ChainOfferParam ToParam() => new()
        {
            ChainOfferId = Type.Id.Value, EventId = Run.Id, LevelBracketId = Place.Bracket, Position = Place.Position,
            ShiftLevel = Place.ShiftLevel,
        };
    }
}
