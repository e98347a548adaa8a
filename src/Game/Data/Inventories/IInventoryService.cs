using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Inventories;

/// <summary>
/// The client's copy of what somebody owns. The server tells totals; those in an answer are here before whoever asked
/// goes on, so no feature has to apply them.
/// </summary>
public interface IInventoryService : IInventory
{
    /// <summary>How much there is. Decide by this.</summary>
    IValue<long> Held(InventoryItemData item);

    /// <summary>The group's items of which there are any.</summary>
    IReadOnlyList<ItemTransaction> AllOf(Id<InventoryGroupType> group);

    /// <summary>What a counter shows, from the next frame on: it lacks the rewards that are still on the way.</summary>
    IValue<long> Shown(InventoryItemData item);

    /// <summary>
    /// Keeps a gain out of the counters until the result is disposed: when its reward has landed. It includes
    /// <see cref="TakeOverDisplayUpdate"/>.
    /// </summary>
    IDisposable HoldBack(ItemTransaction gain);

    /// <summary>The same for all that are gains.</summary>
    IDisposable HoldBackAll(IEnumerable<ItemTransaction> changes)
    {
        var held = changes.Where(change => change.Amount > 0).Select(HoldBack).ToList();
        return new DisposeAction(() => held.ForEach(gain => gain.Dispose()));
    }

    /// <summary>The inventory sends no display event for this change of the current frame: its pellet does.</summary>
    void TakeOverDisplayUpdate(ItemTransaction change);

    /// <summary>What an answer has brought and taken. It is told once, so that no reward flies twice.</summary>
    IReadOnlyList<InventoryChange> TakeChangesBy(object answer);

    /// <summary>How much fits into the group, or of each of its items; null = any amount.</summary>
    IValue<long?> Limit(Id<InventoryGroupType> group);

    /// <summary>What doesn't fit when all of it arrives together.</summary>
    IReadOnlyList<ItemTransaction> Excess(IEnumerable<ItemTransaction> gains);

    /// <summary>
    /// Changes an amount here alone, until the server tells the next total. Below zero go only groups that may.
    /// </summary>
    void ModifyAmount(InventoryItemData item, long amount);

    /// <summary>Takes over new totals; what isn't listed stays.</summary>
    IReadOnlyList<InventoryChange> Update(IEnumerable<ItemParam> totals);

    /// <summary>Takes over everything there is; what isn't listed is gone.</summary>
    void Replace(IEnumerable<ItemParam> totals);
}

/// <summary>What the player owns.</summary>
public interface IPlayerInventoryService : IInventoryService;

/// <summary>What the player's guild owns.</summary>
public interface IGuildInventoryService : IInventoryService;

public readonly record struct InventoryChange(InventoryItemData Item, long PreviousAmount, long CurrentAmount)
{
    public long Difference => CurrentAmount - PreviousAmount;

    public bool DidChange => Difference != 0;

    /// <summary>Negative where something was taken.</summary>
    public ItemTransaction ToItemTransaction() => new(Item, Difference);
}

/// <summary>Sent once after each update that changed something.</summary>
public sealed record InventoryChangedEvent(
    IInventoryService Inventory, IReadOnlyList<InventoryChange> Changes) : IGameEvent;
