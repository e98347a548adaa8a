/*
 * Keeps the totals of an inventory and derives two watchable values per item: held, the true
 * amount, and shown, which lacks gains still on the way. Update writes new totals, refreshes held
 * and sends one event for all changes. The changes also wait in unannounced until OnUpdate
 * refreshes shown and sends a display event for each that no reward has taken over. ModifyAmount
 * changes one amount locally and queues no display event.
 */
using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Inventories;

abstract class InventoryService : GameService, IInventoryService, IUpdateCallback
{
    readonly Dictionary<InventoryItemData, long> amounts = [], onTheWay = [];
    readonly KeyedValues<InventoryItemData, long> held, shown;
    /// <summary>
    /// Holds its keys weakly, so changes that nobody takes vanish together with their answer.
    /// </summary>
    readonly ConditionalWeakTable<object, IReadOnlyList<InventoryChange>> answers = [];
    readonly List<InventoryChange> unannounced = [];
    bool isShownStale;

    protected InventoryService()
    {
        held = new(GetAmount);
        shown = new(AmountToShow);
    }

    public long GetAmount(InventoryItemData item) => amounts.GetValueOrDefault(item);

    /// <summary>
    /// Negative amounts count here: 5 and -2 make 3, whereas AllOf leaves out the -2.
    /// </summary>
    public long GetAmount(Id<InventoryGroupType> group) =>
        amounts.Where(held => held.Key.Group == group).Sum(held => held.Value);

    public IValue<long> Held(InventoryItemData item) => held[item];

    public IReadOnlyList<ItemTransaction> AllOf(Id<InventoryGroupType> group) =>
    [
        .. amounts.Where(entry => entry.Key.Group == group && entry.Value > 0)
            .Select(entry => new ItemTransaction(entry.Key, entry.Value)),
    ];

    public IValue<long> Shown(InventoryItemData item) => shown[item];

    public IDisposable HoldBack(ItemTransaction gain)
    {
        TakeOverDisplayUpdate(gain);
        Hold(gain);
        return new DisposeAction(() => Hold(-gain));
    }

    public void TakeOverDisplayUpdate(ItemTransaction change)
    {
        // Item and difference must both match, and of two equal changes the later one goes. Once
        // OnUpdate has sent the change, there is nothing left to remove.
        var index = unannounced.FindLastIndex(pending => pending.ToItemTransaction() == change);
        if (index >= 0) unannounced.RemoveAt(index);
    }

    public IReadOnlyList<InventoryChange> TakeChangesBy(object answer) =>
        answers.TryGetValue(answer, out var changes) && answers.Remove(answer) ? changes : [];

    public IValue<long?> Limit(Id<InventoryGroupType> group) =>
        Get<IBuffService>().Active.Select(active => Storage.Limit(Design.InventoryGroups[group], active));

    public IReadOnlyList<ItemTransaction> Excess(IEnumerable<ItemTransaction> gains) =>
        Storage.Excess(Design, this, Get<IBuffService>().Active.Current, gains);

    /// <summary>Listeners are notified only after all changes are applied.</summary>
    public IReadOnlyList<InventoryChange> Update(IEnumerable<ItemParam> totals)
    {
        var changes = new List<InventoryChange>();
        foreach (var (item, amount) in totals.Select(total => total.ToItemTransaction()))
        {
            // Compares with the amount as it stands now, so an item listed twice, going from 5 to
            // 8 and then 9, yields changes of 3 and 1.
            var change = new InventoryChange(item, GetAmount(item), amount);
            if (change.Difference == 0) continue;
            amounts[item] = amount;
            changes.Add(change);
        }
        if (changes.Count > 0) Announce(changes);
        return changes;
    }

    public void Replace(IEnumerable<ItemParam> totals)
    {
        var all = totals.ToList();
        var gone = amounts.Keys.Except(all.Select(total => total.ToItemTransaction().Item));
        // Missing items become totals of 0 and are thus reported as changes. The new list is
        // complete before Update writes to amounts, so the lazy query over its keys isn't
        // disturbed.
        Update([.. all, .. gone.Select(item => new ItemTransaction(item, 0).ToItemParam())]);
    }

    public void ModifyAmount(InventoryItemData item, long amount)
    {
        var before = GetAmount(item);
        var after = before + amount;
        // Taking 5 from 3 leaves 0 in an ordinary group, and the event then reports -3, not -5.
        if (after < 0 && !Design.InventoryGroups[item.Group].CanBeNegative) after = 0;
        if (after == before) return;
        amounts[item] = after;
        isShownStale = true;
        held.Refresh();
        Events.SendEvent(new InventoryChangedEvent(this, [new(item, before, after)]));
    }

    public void OnUpdate(float deltaTime)
    {
        if (!isShownStale) return;
        isShownStale = false;
        shown.Refresh();
        while (unannounced is [var change, ..])
        {
            // Removed before the event is sent, so that a listener may itself change the queue.
            unannounced.RemoveAt(0);
            Events.SendEvent(new InventoryDisplayUpdateEvent(change));
        }
    }

    protected override void Initialize() => Get<IUpdateService>().AddUpdateCallback(this, UpdateType.EveryFrame);

    protected void Take(object answer, IEnumerable<ItemParam> totals, bool isComplete)
    {
        // The changes of a complete message aren't kept for TakeChangesBy. For others, Add throws
        // if the same answer is still stored.
        if (isComplete) Replace(totals);
        else answers.Add(answer, Update(totals));
    }

    /// <summary>What is spent while it is still flying mustn't take the counter below zero.</summary>
    long AmountToShow(InventoryItemData item) =>
        Math.Max(GetAmount(item) - onTheWay.GetValueOrDefault(item), Math.Min(0, GetAmount(item)));

    /// <summary>
    /// A negative gain releases what was held. With 10 owned and 4 on the way the counter shows 6;
    /// if 8 are then spent, it shows 0 instead of -2.
    /// </summary>
    void Hold(ItemTransaction gain)
    {
        onTheWay[gain.Item] = onTheWay.GetValueOrDefault(gain.Item) + gain.Amount;
        isShownStale = true;
    }

    void Announce(IReadOnlyList<InventoryChange> changes)
    {
        isShownStale = true;
        // Queued before anyone is notified, so that a listener can already take over the display
        // of its change.
        unannounced.AddRange(changes);
        held.Refresh();
        Events.SendEvent(new InventoryChangedEvent(this, changes));
    }
}
