/*
 * Settles a catch from start to end: it takes the shadow from the stock, charges for the lure,
 * draws fish and weight with the player's own random source, puts the fish on the hook and records
 * it in the encyclopedia. The reply carries the restocked slots, so the client needs no second
 * request. A timer also gives out a free lure.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Profile;

namespace Kestrel.Tidewood.Server.Fishing;

/// <summary>The client only says which shadow it has reeled in. What is on the hook is drawn here.</summary>
sealed class CatchFeature(
    DesignData design, FishStock stock, FishStorageFeature storage, EnergyFeature energy, TimerFeature timers,
    Cashier cashier) : Feature
{
    FishingConstants Constants => design.Constants.Fishing;

    [Command(CommandCode.FishingInfo)]
    FishingInfoResponse List(Player player, FishingInfoRequest request)
    {
        FishingState.Require(player);
        return new()
        {
            FishingSlot = { stock.Restock(player) },
            FishingStorage = { storage.Params(player) },
            Encyclopedia = { EncyclopediaFeature.Params(player) },
        };
    }

    [Command(CommandCode.CatchFishable)]
    CatchFishableResponse Catch(Player player, CatchFishableRequest request)
    {
        var state = FishingState.Require(player);
        // Id 0 means no chosen lure: the default one is paid for, the weights of index 0 apply,
        // and the encyclopedia notes no lure. An unknown id is refused before the shadow is taken.
        var lure = request.LureBalancingId == 0 ? null : Lure(new(request.LureBalancingId));
        var slot = stock.Take(player, request.FishingSlotId);
        var energyLeft = Pay(player, lure ?? Lure(Constants.DefaultLure));

        var chance = player.Get<PlayerRandom>();
        var container = design.FishableContainers[slot.Container];
        // Each fish has one weight per lure index. A list too short for this lure counts as weight
        // 0.
        var drawn = chance.Pick(container.Fishables, each => each.Weight.ElementAtOrDefault(lure?.IndexSlot ?? 0))
            ?? throw new Refused(StatusCode.NoRewardsDrawn);
        var fish = design.Fishables[drawn.Id];
        var caught = new StoredFish(fish.Id, DrawWeight(chance, fish));
        // Treasure comes on top of the fish, not instead of it.
        if (chance.NextDouble() < container.TreasureChance) player.Inventory.Earn(Constants.Treasure);

        storage.Hook(player, caught);
        var entry = state.EntryOf(fish.Id);
        entry.AddCatch(fish, caught.Weight, lure?.Id, slot.SpawnPoint);
        player.Report(new FishCaught(fish, caught.Weight));
        return new()
        {
            TempFishingStorage = caught.ToParam(FishingState.OnTheHook),
            FishingSlot = { stock.Restock(player) },
            Energy = energyLeft,
            Encyclopedia = entry.ToParam(fish.Id),
        };
    }

    [Command(CommandCode.ClaimTimerLure)]
    ClaimTimerLureResponse ClaimFreeLure(Player player, ClaimTimerLureRequest request)
    {
        FishingState.Require(player);
        var type = design.ResetTimers.Find(Constants.LureTimer) ?? throw new Refused(StatusCode.InvalidTimer);
        var timer = timers.Start(player, type);
        player.Inventory.Earn(Constants.FreeLure);
        return new() { Timer = timer };
    }

    FishingLureType Lure(Id<FishingLureType>? id) =>
        design.FishingLures.Find(id) ?? throw new Refused(StatusCode.InvalidLureId);

    /// <summary>Returns the pool, if the lure comes from one.</summary>
    EnergyParam? Pay(Player player, FishingLureType lure)
    {
        // A lure with an energy pool costs one energy; others cost one of their own item, and the
        // reply then carries no energy.
        if (lure.EnergyId is { } pool) return energy.SpendOne(player, design.Energies[pool]);
        cashier.Pay(player, [new(design.Resources[lure.LureId].Item, 1)]);
        return null;
    }

    /// <summary>From a bell curve (Box-Muller), cut off at the lightest and heaviest of its kind.</summary>
    static int DrawWeight(PlayerRandom chance, FishableType fish)
    {
        // Subtracting from 1 keeps the logarithm away from 0 when the draw is 0.
        var bell = Math.Sqrt(-2 * Math.Log(1 - chance.NextDouble())) * Math.Cos(Math.Tau * chance.NextDouble());
        var weight = Math.Round(fish.AverageWeight + bell * fish.StandardDeviationValue);
        // With average 500, deviation 100 and a bell value of 1.5 the weight is 650; a maximum of
        // 620 cuts it to 620.
        return (int)Math.Clamp(weight, fish.MinWeight, fish.MaxWeight);
    }
}
