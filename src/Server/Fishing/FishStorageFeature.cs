using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using static Kestrel.Tidewood.Server.Fishing.FishingState;

namespace Kestrel.Tidewood.Server.Fishing;

/// <summary>The ship's hold: numbered places for fish, and one for the fish that is still on the hook.</summary>
sealed class FishStorageFeature(DesignData design, BuffFeature buffs) : Feature
{
    /// <summary>Kept free when a sample world's hold is filled.</summary>
    const int FreeAtTheStart = 3;

    public override IEnumerable<SetUpStep<Player>> PlayerSetUp =>
        design.Constants.Fishing.StartItems.Count == 0 ? [] : [new("fishing gear", Equip)];

    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.FishingStorage.Add(Params(player));

    /// <summary>Every place, empty ones too; before them an undecided catch, if there is one.</summary>
    public IEnumerable<FishingStorageParam> Params(Player player)
    {
        var storage = player.Get<FishingState>().Storage;
        var last = Math.Max(Capacity(player), storage.Keys.DefaultIfEmpty().Max());
        for (var place = storage.ContainsKey(OnTheHook) ? OnTheHook : 1; place <= last; place++)
            yield return storage.GetValueOrDefault(place)?.ToParam(place) ?? new() { Id = place };
    }

    /// <summary>Takes the fish out of a place, or refuses.</summary>
    public StoredFish Take(Player player, int place) =>
        Require(player).Storage.Remove(place, out var fish) ? fish
        : throw new Refused(place < 0 || place > Capacity(player)
            ? StatusCode.InvalidFishingStorageId
            : StatusCode.FishingSlotIsEmpty);

    /// <summary>An earlier catch that was never decided on is kept if there is room, and let go otherwise.</summary>
    public void Hook(Player player, StoredFish fish)
    {
        var state = player.Get<FishingState>();
        if (state.Storage.Remove(OnTheHook, out var earlier))
        {
            if (HasRoom(player)) Stow(player, earlier);
            else state.EntryOf(earlier.Fish).Released++;
        }
        state.Storage[OnTheHook] = fish;
    }

    [Command(CommandCode.CollectFishable)]
    CollectFishableResponse Keep(Player player, CollectFishableRequest request)
    {
        var fish = Take(player, OnTheHook);
        if (!HasRoom(player)) throw new Refused(StatusCode.FishingStorageLimitReached);
        return new() { FishingStorage = { Stow(player, fish) } };
    }

    [Command(CommandCode.ClearFishingStorage)]
    ClearFishingStorageResponse Release(Player player, ClearFishingStorageRequest request)
    {
        var fish = Take(player, request.FishingStorageId).Fish;
        var entry = player.Get<FishingState>().EntryOf(fish);
        entry.Released++;
        return new() { Encyclopedia = entry.ToParam(fish) };
    }

    [Command(CommandCode.AddFishableCatchCheat)]
    AddFishableCatchCheatResponse AddCatch(Player player, AddFishableCatchCheatRequest request)
    {
        var fish = design.Fishables.Find(new(request.FishableId)) ?? throw new Refused(StatusCode.InvalidFishableId);
        var weight = request.Weight > 0 ? request.Weight : fish.AverageWeight;
        player.Get<FishingState>().EntryOf(fish.Id).AddCatch(fish, weight, lure: null, point: null);
        return new() { FishingStorage = Stow(player, new(fish.Id, weight)) };
    }

    int Capacity(Player player) => (int)BuffedValue.Rounded(
        BuffQuery.ForFishingStorage(player.Inventory.GetAmount(design.Constants.Fishing.StorageSlots)),
        buffs.Active(player));

    bool HasRoom(Player player) =>
        player.Get<FishingState>().Storage.Keys.Count(place => place != OnTheHook) < Capacity(player);

    static FishingStorageParam Stow(Player player, StoredFish fish)
    {
        var storage = player.Get<FishingState>().Storage;
        var place = 1;
        while (!storage.TryAdd(place, fish)) place++;
        return fish.ToParam(place);
    }

    void Equip(Player player)
    {
        player.Inventory.Adjust(design.Constants.Fishing.StartItems);
        foreach (var (index, fish) in design.Start.Fish.Select(id => design.Fishables[id]).Index())
        {
            var weight = fish.RarityUpgrades.ElementAtOrDefault(index % 3 - 1)?.UpgradeThreshold ?? fish.AverageWeight;
            var point = design.FishingSpawnPoints.FirstOrDefault(point => design.LivesAt(fish.Id, point));
            var entry = player.Get<FishingState>().EntryOf(fish.Id);
            entry.AddCatch(fish, fish.AverageWeight, design.Constants.Fishing.DefaultLure, point?.Id);
            entry.AddCatch(fish, weight, design.FishingLures.Find(fish.TopLures.FirstOrDefault())?.Id, point?.Id);
            entry.HasBeenSeen = index < design.Start.Fish.Count - 1;
            if (index < Capacity(player) - FreeAtTheStart) Stow(player, new(fish.Id, weight));
        }
    }
}
