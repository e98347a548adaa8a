using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing.Storage;

public sealed record FishingInventoryUpdatedEvent : IGameEvent;

public static class FishingStorageParamExtensions
{
    public static bool IsEmpty(this FishingStorageParam slot) => slot.FishableId == 0;
}

/// <summary>The ship's hold: numbered slots, and a temporary one for the fish that was just caught.</summary>
public sealed class FishingInventory : GameService
{
    public const int TempStorageSlotId = 0;

    readonly List<FishingStorageParam> slots = [];
    FishingStorageParam? temp;

    public int CurrentStoredAmount => GetFilledFishingStorageSlotCount();

    public long MaxStoredAmount => BuffedValue.Rounded(
        BuffQuery.ForFishingStorage(Get<IPlayerInventoryService>().GetAmount(Design.Constants.Fishing.StorageSlots)),
        Get<IBuffService>().Active.Current);

    public bool IsFishingStorageFull => CurrentStoredAmount >= MaxStoredAmount;

    public int GetFilledFishingStorageSlotCount() => slots.Count(slot => !slot.IsEmpty());

    /// <summary>Filled slots first, then the empty ones, each by id.</summary>
    public IReadOnlyList<FishingStorageParam> GetStoredFishables() => slots;

    /// <summary>Never finds the temporary slot.</summary>
    public bool TryGetStoredFishableByServerId(int id, [NotNullWhen(true)] out FishingStorageParam? slot) =>
        (slot = slots.Find(known => known.Id == id)) is not null;

    /// <summary>The catch that is neither kept nor released yet. It outlasts a restart.</summary>
    public bool TryGetTempStoredFishable([NotNullWhen(true)] out FishingStorageParam? slot) =>
        (slot = temp) is not null;

    public void SetFishingInventory(IReadOnlyCollection<FishingStorageParam> all)
    {
        slots.Clear();
        temp = null;
        foreach (var slot in all) UpdateStoredFishable(slot);
        if (all.Count == 0) FillUpToCapacity();
        SortInventory();
    }

    /// <summary>For the answer to keeping a catch, which has left the temporary slot.</summary>
    public void UpdateFishingInventory(IEnumerable<FishingStorageParam> changed)
    {
        temp = null;
        foreach (var slot in changed) UpdateStoredFishable(slot);
        SortInventory();
    }

    public void UpdateSingleFishingStorageParam(FishingStorageParam slot)
    {
        UpdateStoredFishable(slot);
        SortInventory();
    }

    public void ClearFishingInventorySlot(int id)
    {
        if (id == TempStorageSlotId) temp = null;
        else if (slots.Exists(slot => slot.Id == id)) UpdateStoredFishable(new() { Id = id });
        SortInventory();
    }

    protected override void Initialize() => Get<IBuffService>().AddListenerToBuffContext(BuffContext.Fishing, (_, _) =>
    {
        FillUpToCapacity();
        SortInventory();
    });

    void UpdateStoredFishable(FishingStorageParam slot)
    {
        if (slot.Id == TempStorageSlotId) temp = slot;
        else if (slots.FindIndex(known => known.Id == slot.Id) is >= 0 and var index) slots[index] = slot;
        else slots.Add(slot);
    }

    /// <summary>Slots stay when the capacity shrinks: there may be fish in them.</summary>
    void FillUpToCapacity()
    {
        while (slots.Count < MaxStoredAmount) slots.Add(new() { Id = slots.Count + 1 });
    }

    /// <summary>Ends every change, and tells the listeners.</summary>
    void SortInventory()
    {
        slots.Sort((one, other) => (one.IsEmpty(), one.Id).CompareTo((other.IsEmpty(), other.Id)));
        Events.SendEvent(new FishingInventoryUpdatedEvent());
    }
}
