/*
 * Decides which deals lie on a player's shelf, until when, and whether one can be bought. Restock
 * and SkipToNextDraw set the end of the roll and then let Fill choose deals; Sell draws nothing
 * and works on the stored roll, so a shelf must have been restocked before it can sell. The shared
 * state is the DealRoll in the player's DealState, which is changed in place: a new draw clears
 * its deals but keeps its lifetime counts.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Progression;
using Kestrel.Tidewood.Server.Services;

namespace Kestrel.Tidewood.Server.Shop.Deals;

/// <summary>Draws and sells the deals of any shelf.</summary>
sealed class Dealer(
    DesignData design, Clock clock, Cashier cashier, RequirementChecker requirements, Calendar calendar,
    VideoRewardFeature videos) : Feature
{
    /// <summary>Draws anew when it is due. Until then it fills the slots that a level or an event has opened.</summary>
    public DealRoll Restock(Player player, Shelf shelf)
    {
        var rolls = player.Get<DealState>().Rolls;
        var roll = rolls.GetValueOrDefault(shelf.Name) ?? new();
        if (clock.IsOver(roll.End))
        {
            // With a period of 86400, a draw at 100 ends at 86400, but one at 86399 ends at
            // 172800: the added second spares it a roll that would last a single second.
            roll.Deals.Clear();
            // Draws keep to the clock, so that a player who comes at the same time each day finds new deals.
            roll.End = ((clock.Now + 1) / shelf.Period + 1) * shelf.Period;
        }
        Fill(player, shelf, roll);
        // A new roll that got no deals isn't stored, so Sell and SkipToNextDraw refuse its shelf
        // as gone.
        if (roll.Deals.Count > 0)
            rolls[shelf.Name] = roll;
        return roll;
    }

    /// <summary>Sells the time that is left. The new deals stay for a whole period.</summary>
    public DealRoll SkipToNextDraw(Player player, Shelf shelf)
    {
        var roll = Stored(player, shelf) ?? throw new Refused(shelf.Kind.Gone);
        // The price depends on the old end, so it must be worked out before End is changed below.
        cashier.Pay(player, [new(design.Constants.HardCurrency, Prices.Skip(design, roll.End - clock.Now))]);
        roll.Deals.Clear();
        // Counted from now and not from the clock: a skip at 50000 with a period of 86400 ends at
        // 136400. The next draw that falls due returns to multiples of the period.
        roll.End = clock.Now + shelf.Period;
        Fill(player, shelf, roll);
        return roll;
    }

    public void Sell(Player player, Shelf shelf, int id, IEnumerable<ItemParam> missing)
    {
        player.RequireFeature(FeatureUnlockType.Shop);
        // The client's list may be out of date, so the roll, its end, the deal and its event are
        // checked again. The deal's requirement counts only when it is drawn.
        if (Stored(player, shelf) is not { } roll || roll.End <= clock.Now
            || roll.Deals.Find(known => known.Id == id) is not { } rolled
            || shelf.Find(id) is not { } deal || !IsEventRunning(deal))
            throw new Refused(shelf.Kind.Gone);
        var boughtEver = roll.BoughtEver.GetValueOrDefault(id);
        if (deal.Left(boughtEver, rolled.Bought, LimitOf(deal)) < 1)
            throw new Refused(shelf.Kind.SoldOut);
        if (deal.IsOwnedBy(player.Inventory))
            throw new Refused(shelf.Kind.Owned);

        if (deal.IsAdvertisement)
            videos.CountAndPush(player, shelf.Kind.Video);
        if (deal.Cost is { Amount: > 0 } cost)
        {
            cashier.Pay(player, [cost], missing);
            player.Report(new DealBought(cost.Item));
        }
        if (deal.Reward is { } reward)
            player.Inventory.Earn(reward);
        // Both counts rise only after payment and reward: Bought goes with this roll, BoughtEver
        // outlasts it.
        rolled.Bought++;
        roll.BoughtEver[id] = boughtEver + 1;
    }

    public void SetTimeLeft(Player player, Shelf shelf, int seconds)
    {
        var end = clock.EndAfter(seconds);
        // Restocking comes first, so an overdue shelf gets its new deals before its end is
        // replaced.
        Restock(player, shelf).End = end;
    }

    /// <summary>How often a deal can be bought in one roll.</summary>
    public static int LimitOf(IDeal deal) => deal.TempMaxPurchaseAmount > 0 ? deal.TempMaxPurchaseAmount : int.MaxValue;

    static DealRoll? Stored(Player player, Shelf shelf) => player.Get<DealState>().Rolls.GetValueOrDefault(shelf.Name);

    void Fill(Player player, Shelf shelf, DealRoll roll)
    {
        roll.Deals.RemoveAll(rolled => shelf.Find(rolled.Id) is not { } deal || !IsEventRunning(deal));
        // Takes the last step that the level has reached, which needs the steps in ascending
        // order: with steps at 1, 10 and 20, level 15 gets the one at 10.
        var slots = design.DealSlotAmounts.FirstOrDefault()?.PlayerLevels
            .LastOrDefault(step => step.PlayerLevel <= player.Profile.Level);
        if (slots is null)
            return;
        foreach (var category in shelf.Deals.GroupBy(deal => deal.SlotsIn(slots)))
        {
            var candidates = category.Where(deal => !IsRolled(deal) && CanBeDrawn(player, roll, deal)).ToList();
            // Only free slots are drawn for: an amount of 3 with one deal already rolled gives two
            // draws, or fewer if the candidates run out.
            for (var free = category.Key.Amount - category.Count(IsRolled); free > 0 && candidates.Count > 0; free--)
            {
                if (player.Get<PlayerRandom>().Pick(candidates, deal => deal.Weight) is not { } drawn)
                    break;
                candidates.Remove(drawn);
                roll.Deals.Add(new() { Id = drawn.ContainerId });
                // The whole shelf ends with the earliest event among its drawn deals. The run
                // can't be null, since CanBeDrawn let only deals with a running event through.
                if (drawn.EventId is { } bound)
                    roll.End = Math.Min(roll.End, calendar.RunOf(bound)!.End);
            }
        }

        bool IsRolled(IDeal deal) => roll.Deals.Exists(rolled => rolled.Id == deal.ContainerId);
    }

    /// <summary>
    /// The 0 stands for purchases in this roll, as a deal that isn't on the shelf has none there.
    /// Lifetime purchases can still rule it out.
    /// </summary>
    bool CanBeDrawn(Player player, DealRoll roll, IDeal deal) =>
        requirements.Meets(player, deal.Requirement) && IsEventRunning(deal) && !deal.IsOwnedBy(player.Inventory)
        && deal.Left(roll.BoughtEver.GetValueOrDefault(deal.ContainerId), 0, LimitOf(deal)) > 0
        && !IsCoolingDown(player, deal);

    bool IsCoolingDown(Player player, IDeal deal) =>
        deal is HotDealType gift && !clock.IsOver(player.Get<DealState>().GiftCooldowns.GetValueOrDefault(gift.Id));

    bool IsEventRunning(IDeal deal) => deal.EventId is not { } bound || calendar.RunOf(bound) is not null;
}
