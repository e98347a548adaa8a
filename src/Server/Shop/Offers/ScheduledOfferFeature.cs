/*
 * Works out when the offers of the common calendar run, and lets developers create and move runs.
 * Planned runs aren't stored but computed from the clock and the calendar's origin. NextRun lays
 * two kinds of changes over them: those for everybody, from OfferCalendarState, and the player's
 * own, from OfferState. A change for everybody is announced to the players who are connected, a
 * change for one player to that player alone.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Events;
using static Kestrel.Tidewood.Design.Events.CalendarEntry;

namespace Kestrel.Tidewood.Server.Shop.Offers;

sealed class OfferCalendarState : IWorldState
{
    public static string Domain => "offerCalendar";

    /// <summary>What developers have created or moved; one for each offer at most.</summary>
    public List<ChangedOfferRun> Changed { get; init; } = [];
}

/// <param name="ReplacesUntil">The offer's planned runs that start before this time don't take place.</param>
sealed record ChangedOfferRun(Id<OfferType> Offer, int Start, int End, int ReplacesUntil);

/// <summary>Offers that run on the same days for everybody. Developer commands know a run by its offer's id.</summary>
sealed class ScheduledOfferFeature(
    DesignData design, Clock clock, World world, ServerOptions options, OfferFeature offers, IClients clients,
    Players players) : Feature, IOfferSource
{
    List<ChangedOfferRun> Changed => world.Get<OfferCalendarState>().Changed;

    /// <summary>Coming runs are told, too, so that the client asks again when one starts.</summary>
    public IEnumerable<OfferRun> OffersFor(Player player)
    {
        var moved = player.Get<OfferState>().Moved;
        // The order by priority also decides which offers keep their place when too many run at
        // once.
        var runs = design.Offers.Where(offer => offers.IsOpenTo(player, offer)).OrderBy(offer => offer.Priority)
            .Select(offer => NextRun(offer, moved)).OfType<OfferRun>().ToList();
        // Only runs going on now count towards the limit, and those set by developers take no
        // place. With a limit of 2 and A, B and C running, B set by a developer, all three stay;
        // with a limit of 1, C goes.
        var tooMany = runs.Where(run => run.Contains(clock.Now))
            .Where(run => !Changed.Exists(each => each.Offer == run.Offer && each.Start == run.Start))
            .Skip(design.Constants.MaxParallelScheduledOffers);
        return runs.Except(tooMany);
    }

    [Command(CommandCode.CreateScheduledOfferCheat)]
    CreateScheduledOfferCheatResponse Create(Player player, CreateScheduledOfferCheatRequest request)
    {
        Store(Require(request.BalancingId), request.StartTime > 0 ? request.StartTime : clock.Now, request.Duration);
        return new();
    }

    [Command(CommandCode.UpdateScheduledOfferCheat)]
    UpdateScheduledOfferCheatResponse Move(Player player, UpdateScheduledOfferCheatRequest request)
    {
        // The empty list leaves the player's own moves out, as this change is for everybody.
        var run = RequireRun(request.ScheduledOfferId, []);
        Store(design.Offers[run.Offer], request.StartTime > 0 ? request.StartTime : run.Start, request.Duration);
        return new();
    }

    [Command(CommandCode.UpdatePlayerScheduledOfferCheat)]
    UpdatePlayerScheduledOfferCheatResponse MoveForPlayer(Player player, UpdatePlayerScheduledOfferCheatRequest request)
    {
        var moved = player.Get<OfferState>().Moved;
        var run = RequireRun(request.ScheduledOfferId, moved);
        var end = EndOf(run.Start, request.Duration);
        moved.RemoveAll(earlier => earlier.Offer == run.Offer);
        // Start stays as it was, since NextRun finds the planned run to replace by offer and
        // start.
        moved.Add(run with { End = end });
        OfferFeature.AnnounceChange(player);
        return new();
    }

    void Store(OfferType offer, int start, int duration)
    {
        var end = EndOf(start, duration);
        Changed.RemoveAll(earlier => earlier.Offer == offer.Id);
        // One more than the end, so that a planned run starting at that very second is dropped
        // too: with an end of 5000, one at 5000 goes and one at 5001 stays. EndOf leaves room for
        // the addition.
        Changed.Add(new(offer.Id, start, end, ReplacesUntil: end + 1));
        foreach (var player in clients.Players.Select(players.Find).OfType<Player>())
            OfferFeature.AnnounceChange(player);
    }

    /// <summary>The duration counts from now if the run has begun.</summary>
    int EndOf(int start, int duration) => duration >= 0 && duration < int.MaxValue - 1 - Math.Max(start, clock.Now)
        ? Math.Max(start, clock.Now) + duration
        : throw new Refused(StatusCode.InvalidTimeAmount);

    OfferType Require(int offer) => design.Offers.Find(new(offer)) ?? throw new Refused(StatusCode.InvalidOfferId);

    OfferRun RequireRun(int offer, List<OfferRun> moved) =>
        NextRun(Require(offer), moved) ?? throw new Refused(StatusCode.InvalidOfferId);

    /// <summary>The first that hasn't ended.</summary>
    OfferRun? NextRun(OfferType offer, List<OfferRun> moved)
    {
        var runs = Planned(offer);
        // The pattern doesn't match null, so an offer without a change keeps its planned runs.
        if (Changed.Find(each => each.Offer == offer.Id) is var (_, start, end, replacesUntil))
            runs = runs.Where(run => run.Start >= replacesUntil).Append(new(offer.Id, start, end));
        // The player's moves are put in before ended runs are dropped, so a run prolonged for this
        // player counts past its planned end.
        return runs.Select(run => moved.Find(own => own.Offer == run.Offer && own.Start == run.Start) ?? run)
            .Where(run => run.End > clock.Now).MinBy(run => run.Start);
    }

    /// <summary>In the last, the present and the next four weeks of the calendar.</summary>
    IEnumerable<OfferRun> Planned(OfferType offer)
    {
        // Without a plan, an offer can still have a run that a developer created.
        if (offer.Category != OfferCategory.Scheduled || !options.FollowsCalendar) return [];
        const int Cycle = CycleDays * TimeUnits.Day;
        // Takes off what has passed of the present cycle. With an origin of 100, a cycle of 1000
        // and a time of 2350, the rest is 250 and the cycle began at 2100.
        var cycleStart = clock.Now - (clock.Now - world.Get<CalendarState>().Origin) % Cycle;
        // The last cycle is needed for runs that reach into this one. Days count from 1: day 3 for
        // 2 days starts 2 days into the cycle and ends 4 days into it.
        return
            from cycle in (int[])[-1, 0, 1]
            from days in offer.Schedule
            let start = cycleStart + cycle * Cycle + (days.Day - 1) * TimeUnits.Day
            select new OfferRun(offer.Id, start, start + days.Days * TimeUnits.Day);
    }
}
