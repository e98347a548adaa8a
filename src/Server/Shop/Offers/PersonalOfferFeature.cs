/*
 * Contributes a player's running personal offers to the offer list, and lets developers evaluate,
 * reset and shift them. The rules for starting and ending are in PersonalOffers; the commands here
 * edit the runs stored in OfferState. An edit is judged at the next evaluation, which most of the
 * commands can trigger at once.
 */
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Shop.Offers;

/// <summary>Personal offers are looked at whenever the player's client asks for them.</summary>
sealed class PersonalOfferFeature(Clock clock, PersonalOffers personal) : Feature, IOfferSource
{
    /// <summary>
    /// Listing is an evaluation in itself, so it can start and end runs and change the player's
    /// state.
    /// </summary>
    public IEnumerable<OfferRun> OffersFor(Player player) => personal.Evaluate(player);

    /// <summary>It pushes nothing: the client answers that push with this very request.</summary>
    [Command(CommandCode.EvaluatePersonalOffers)]
    EvaluatePersonalOffersResponse Evaluate(Player player, EvaluatePersonalOffersRequest request)
    {
        personal.Evaluate(player);
        return new();
    }

    [Command(CommandCode.PersonalOfferEvaluateCheat)]
    PersonalOfferEvaluateCheatResponse EvaluateNow(Player player, PersonalOfferEvaluateCheatRequest request)
    {
        EvaluateAndTell(player);
        return new();
    }

    [Command(CommandCode.PersonalOfferResetCheat)]
    PersonalOfferResetCheatResponse Reset(Player player, PersonalOfferResetCheatRequest request)
    {
        // The cooldown, the cycle count and the expired mark go with the run, so the offer is then
        // judged as if it had never started. Purchases stay in the receipts.
        player.Get<OfferState>().Personal
            .RemoveAll(run => request.ResetAll || request.OfferId.Contains(run.Offer.Value));
        if (request.TriggerEvaluation) EvaluateAndTell(player);
        return new();
    }

    [Command(CommandCode.SetPersonalOfferCooldownTimeCheat)]
    SetPersonalOfferCooldownTimeCheatResponse SetCooldown(
        Player player, SetPersonalOfferCooldownTimeCheatRequest request)
    {
        // Only for a run that has ended, as ending a run sets its cooldown anew.
        Require(player, request.OfferId, isRunning: false).CooldownEnd = TimeOf(request.Time, request.IsOffsetFromNow);
        if (request.TriggerEvaluation) EvaluateAndTell(player);
        return new();
    }

    [Command(CommandCode.SetPersonalOfferEndTimeCheat)]
    SetPersonalOfferEndTimeCheatResponse SetEnd(Player player, SetPersonalOfferEndTimeCheatRequest request)
    {
        Require(player, request.OfferId, isRunning: true).End = TimeOf(request.Time, request.IsOffsetFromNow);
        if (request.TriggerEvaluation) EvaluateAndTell(player);
        return new();
    }

    [Command(CommandCode.UpdatePlayerJourneyCheat)]
    UpdatePlayerJourneyCheatResponse MoveLatest(Player player, UpdatePlayerJourneyCheatRequest request)
    {
        var state = player.Get<OfferState>();
        var run = state.Journey ?? throw new Refused(StatusCode.InvalidPersonalOfferState);
        // An end time of 0 or less keeps the stored end. A run from 1000 to 4000 with a delta of
        // 500 ends at 4500; if the start shifts as well, it becomes 1000 + 4500 - 4000 = 1500 and
        // the length stays 3000.
        var end = (request.EndTime > 0 ? request.EndTime : (long)run.End) + request.EndTimeDelta;
        var start = request.ShiftStartTime ? run.Start + end - run.End : run.Start;
        if (start <= 0 || end <= 0 || end > int.MaxValue)
            throw new Refused(StatusCode.InvalidTimeAmount);
        (run.Start, run.End) = ((int)start, (int)end);
        OfferFeature.AnnounceChange(player);
        // The variant is 0 if the offer isn't among those offered now.
        return new()
        {
            StartTime = run.Start, EndTime = run.End, OfferId = run.Offer.Value,
            OfferSpecificationId = state.Offered.Find(each => each.Offer == run.Offer)?.Variant ?? 0,
        };
    }

    void EvaluateAndTell(Player player)
    {
        personal.Evaluate(player);
        OfferFeature.AnnounceChange(player);
    }

    /// <summary>
    /// A time of 0 or less is taken as an offset even without the flag.
    /// </summary>
    int TimeOf(int time, bool isOffsetFromNow) => isOffsetFromNow || time <= 0 ? clock.EndAfter(time) : time;

    /// <summary>
    /// Gives the stored run itself, so what callers assign is kept. An unknown run and one in the
    /// wrong state are refused alike.
    /// </summary>
    static PersonalOffer Require(Player player, int offer, bool isRunning) =>
        player.Get<OfferState>().FindPersonal(new(offer)) is { } run && run.IsRunning == isRunning
            ? run
            : throw new Refused(StatusCode.InvalidPersonalOfferState);
}
