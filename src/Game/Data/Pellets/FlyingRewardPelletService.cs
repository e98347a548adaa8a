/*
 * Lets inventory gains fly as pellets to the displays that show them, and announces each change
 * with an InventoryDisplayUpdateEvent. A change first passes HoldBackIfFlying, which asks Flies
 * whether it gets a pellet, and then DropAsync, which awaits the flight, releases the hold and
 * sends the event. FlyAsync picks the goal: a registered target of the item, else a lent storage
 * panel, else a point outside the window. Initialize puts the panels and the canvas into the UI
 * layer for pellets.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;

namespace Kestrel.Tidewood.Game.Data.Pellets;

sealed class FlyingRewardPelletService : GameService, IFlyingRewardPelletService
{
    /// <summary>In layout units: pellets leave upwards.</summary>
    static readonly Vector2 StartControlOffset = new(0, -240);

    /// <summary>
    /// A list stays here when its last target has left. FlyAsync copes with that, as MaxBy gives
    /// null for an empty list just as for a missing one.
    /// </summary>
    readonly Dictionary<InventoryItemData, List<FlyingRewardPelletRegisterer>> targets = [];
    readonly ItemStorageDisplayContainer storageDisplays = new();
    readonly PelletCanvas canvas = new();

    /// <summary>These fly even if their group or they themselves are listed below.</summary>
    public IReadOnlyCollection<InventoryItemData> WhiteListedItems { get; init; } = [];

    /// <summary>These are shown at once.</summary>
    public IReadOnlyCollection<InventoryItemData> BlackListedItems { get; init; } = [];

    public IReadOnlyCollection<Id<InventoryGroupType>> BlackListedInventoryGroups { get; init; } = [];

    public float DefaultPelletSpawnDelayInSeconds => PelletFlyData.Default.PelletSpawnDelayInSec;

    IPlayerInventoryService Inventory => Get<IPlayerInventoryService>();

    public void RegisterPellet(InventoryItemData item, FlyingRewardPelletRegisterer target)
    {
        targets.TryAdd(item, []);
        targets[item].Add(target);
    }

    /// <summary>
    /// Must accept a target that isn't registered: when a registerer is created, it unregisters its
    /// own item before it registers it for the first time.
    /// </summary>
    public void UnregisterPellet(InventoryItemData item, FlyingRewardPelletRegisterer target) =>
        targets.GetValueOrDefault(item)?.Remove(target);

    public Task DropPelletAsync(InventoryChange change, Vector2 start, PelletDataType type) =>
        DropAsync(change, HoldBackIfFlying(change), start, FlyDataOf(type));

    public async Task DropPelletsAsync(
        IEnumerable<InventoryChange> changes, IReadOnlyList<Vector2> starts, PelletDataType type)
    {
        var flyData = FlyDataOf(type);

        // All are held back now, so that no display shows a gain whose pellet still waits for its turn.
        var drops = changes.OrderByDescending(change => Design.Items.Find(change.Item)?.PelletDropOrderPriority ?? 0)
            .Select((change, i) => (change, HoldBackIfFlying(change), starts[Math.Min(i, starts.Count - 1)]))
            .ToList();
        // ToList has already run HoldBackIfFlying for the whole list. With three changes and two
        // starts, Math.Min(i, 1) picks starts 0, 1 and 1; starts needs at least one entry if there
        // are changes.
        foreach (var (change, heldBack, start) in drops)
        {
            // Not awaited, so the next pellet can set out while this one is still in the air.
            Guard.InBackground(() => DropAsync(change, heldBack, start, flyData));
            // Changes without a pellet take no turn. With a pause of .14 s, three flying ones
            // leave at about 0, .14 and .28 s, even if others stand between them.
            if (heldBack is not null) await Loop.Delay(flyData.PelletSpawnDelayInSec);
        }
    }

    public Task DropPelletsAsync(
        IEnumerable<ItemTransaction> gains, IReadOnlyList<Vector2> starts, PelletDataType type) =>
        DropPelletsAsync(gains.Select(ChangeBy), starts, type);

    /// <summary>
    /// No inventory change stands behind this pellet, so nothing is held back and no display event
    /// follows.
    /// </summary>
    public Task DropNonInventoryPelletAsync(string icon, long amount, Vector2 start) =>
        canvas.FlyAsync(icon, amount, StartAt(start), storageDisplays.OffScreenPoint, PelletFlyData.Default);

    /// <summary>
    /// Here endOffset counts in window pixels, as it is added unscaled; StartAt scales its own
    /// offset from layout units.
    /// </summary>
    public Task DropNonInventoryPelletAsync(
        string icon, long amount, Vector2 start, Vector2 end, Vector2 endOffset, PelletFlyData flyData) =>
        canvas.FlyAsync(icon, amount, StartAt(start), new(end, end + endOffset), flyData);

    /// <summary>
    /// Takes the same two steps as a change that doesn't fly: the display update is taken over
    /// first, then the event goes out.
    /// </summary>
    public void UpdateInventoryDisplaysWithoutPelletDrop(IEnumerable<InventoryChange> changes)
    {
        foreach (var change in changes)
        {
            Inventory.TakeOverDisplayUpdate(change.ToItemTransaction());
            Events.SendEvent(new InventoryDisplayUpdateEvent(change));
        }
    }

    protected override void Initialize()
    {
        var layer = Get<UiRoot>()[UiStackingCategory.Pellets];
        layer.Add(storageDisplays);
        layer.Add(canvas);
    }

    static PelletFlyData FlyDataOf(PelletDataType type) =>
        type == PelletDataType.QuestCompleted ? PelletFlyData.QuestCompleted : PelletFlyData.Default;

    /// <summary>Biscuits may have gone into their tin by now. Even then no display starts below 0.</summary>
    InventoryChange ChangeBy(ItemTransaction gain)
    {
        // The gain is already in the inventory: with 32 held and 12 gained, the change runs from
        // 20 to 32. If only 5 are left, before would be -7; it becomes 0 and the change runs from
        // 0 to 12, so the pellet still shows the full gain.
        var before = Inventory.GetAmount(gain.Item) - gain.Amount;
        if (before < 0 && !Design.CanBeNegative(gain.Item)) before = 0;
        return new(gain.Item, before, before + gain.Amount);
    }

    BezierPoint StartAt(Vector2 start) => new(start, start + StartControlOffset * Get<UiRoot>().Unit);

    /// <summary>Null for a change that doesn't fly. Either way, this service sends its display event.</summary>
    IDisposable? HoldBackIfFlying(InventoryChange change)
    {
        // Whoever receives this hold must pass it on to DropAsync, which disposes it.
        if (Flies(change)) return Inventory.HoldBack(change.ToItemTransaction());
        Inventory.TakeOverDisplayUpdate(change.ToItemTransaction());
        return null;
    }

    bool Flies(InventoryChange change)
    {
        var item = change.Item;
        // The white list can't override these conditions. FlyAsync relies on the last one, since
        // it looks the item up by index.
        if (change.Difference <= 0 || Loop.IsQuitting || Design.Items.Find(item) is null) return false;
        var isBlackListed = BlackListedInventoryGroups.Contains(item.Group) || BlackListedItems.Contains(item);
        return !isBlackListed || WhiteListedItems.Contains(item);
    }

    /// <summary>However the flight ends, the displays get their amount.</summary>
    async Task DropAsync(InventoryChange change, IDisposable? heldBack, Vector2 start, PelletFlyData flyData)
    {
        try
        {
            // Without a hold there is no flight, and the event below goes out before the call
            // returns.
            if (heldBack is not null) await FlyAsync(change, start, flyData);
        }
        finally
        {
            // The hold ends before the event is sent, so that a display reacting to the event no
            // longer meets it.
            heldBack?.Dispose();
            Events.SendEvent(new InventoryDisplayUpdateEvent(change));
        }
    }

    async Task FlyAsync(InventoryChange change, Vector2 start, PelletFlyData flyData)
    {
        var icon = Design.IconOf(Design.Items[change.Item]);
        // Priorities are compared once, at launch; a target that is hidden or shown later doesn't
        // redirect the pellet.
        var target = targets.GetValueOrDefault(change.Item)?.MaxBy(candidate => candidate.Priority);
        var end = target?.BezierPoint ?? default;
        // The default end never gets used: without a target, TryAssignStorageDisplay runs and sets
        // end even when it returns false, then to the point outside the window.
        var hasStorageDisplay = target is null && storageDisplays.TryAssignStorageDisplay(change, icon, out end);
        try
        {
            await canvas.FlyAsync(icon, change.Difference, StartAt(start), end, flyData);
        }
        finally
        {
            // Gives back just what was lent, also after a failed flight, so that the panel's use
            // count comes down again and it can slide out.
            if (hasStorageDisplay) storageDisplays.UnAssignStorageDisplay(change);
        }
    }
}
