/*
 * Keeps the player's buffs as ids in two lists: those added and removed one by one or by messages,
 * and those granted until their handle is disposed. Change edits one list, rebuilds Active from
 * both, then tells the listeners of each buff's context. Balancing data also triggers a rebuild,
 * but no listener calls.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Buffs;

sealed class BuffService : GameService, IBuffService
{
    readonly Value<IReadOnlyList<BuffType>> active = new([]);
    /// <summary>
    /// Ids rather than buff types, so that RefreshActive can look them up afresh in new balancing
    /// data. An id stands here once for each grant.
    /// </summary>
    readonly List<Id<BuffType>> added = [], granted = [];
    readonly List<(BuffContext Context, Action<Id<BuffType>, BuffUpdateType> Call)> listeners = [];

    public IValue<IReadOnlyList<BuffType>> Active => active;

    public void AddBuffs(IEnumerable<int> buffIds, bool resetCurrent = false)
    {
        // Active isn't rebuilt until Change has added the new ids, so its watchers don't see an
        // empty state in between. Granted buffs stay.
        if (resetCurrent) added.Clear();
        Change(added, remove: [], add: buffIds);
        if (resetCurrent) Events.SendEvent(new BuffsResetEvent());
    }

    public void RemoveBuffs(IEnumerable<int> buffIds) => Change(added, remove: buffIds, add: []);

    public bool TryGetActiveBuffIdsForContext(BuffContext context, out IReadOnlyList<Id<BuffType>> activeBuffIds)
    {
        activeBuffIds = [.. active.Current.Where(buff => buff.Context == context).Select(buff => buff.Id)];
        return activeBuffIds.Count > 0;
    }

    public void AddListenerToBuffContext(BuffContext context, Action<Id<BuffType>, BuffUpdateType> listener) =>
        listeners.Add((context, listener));

    /// <summary>
    /// Finds the entry by delegate equality: pass the same method or the stored delegate, as a
    /// newly written lambda won't match.
    /// </summary>
    public void RemoveListenerFromBuffContext(BuffContext context, Action<Id<BuffType>, BuffUpdateType> listener) =>
        listeners.Remove((context, listener));

    public IDisposable Grant(IEnumerable<Id<BuffType>> buffs)
    {
        // Copied, so that disposing takes away exactly the ids that were added, even if the
        // caller's sequence changes later.
        int[] ids = [.. buffs.Select(buff => buff.Value)];
        Change(granted, remove: [], add: ids);
        return new DisposeAction(() => Change(granted, remove: ids, add: []));
    }

    public void Take(IMessage message)
    {
        // A message may carry either list, both or neither; without any ids nothing is rebuilt or
        // notified.
        int[] removed = [.. (message as IRemovedBuffs)?.RemovedBuffId ?? []];
        int[] gained = [.. (message as IAddedBuffs)?.AddedBuffId ?? []];
        if (removed.Length + gained.Length > 0) Change(added, removed, gained);
    }

    protected override void Initialize() => Get<IBalancingDataService>().Watch(_ => RefreshActive());

    /// <summary>Listeners are notified only after all changes are applied.</summary>
    void Change(List<Id<BuffType>> grants, IEnumerable<int> remove, IEnumerable<int> add)
    {
        // The filter itself removes: it takes one entry for each id and keeps only buffs that were
        // held, so listeners don't hear of removals that changed nothing. It runs before the
        // additions, so an id in both lists goes and comes back.
        var removed = Known(remove, "Tried to remove buff with unknown id ").FindAll(buff => grants.Remove(buff.Id));
        var gained = Known(add, "Tried to add buff with unknown id ");
        grants.AddRange(gained.Select(buff => buff.Id));
        RefreshActive();
        foreach (var buff in removed) Notify(buff, BuffUpdateType.Removed);
        foreach (var buff in gained) Notify(buff, BuffUpdateType.Added);
    }

    List<BuffType> Known(IEnumerable<int> ids, string error)
    {
        List<BuffType> known = [];
        foreach (var id in ids)
            if (Design.Buffs.TryGet(new(id), out var buff)) known.Add(buff);
            else Log.Error<BuffService>(error + id);
        return known;
    }

    void Notify(BuffType buff, BuffUpdateType update)
    {
        // Runs over a copy, since a listener may add or remove listeners while it is called.
        foreach (var (context, listener) in listeners.ToArray())
            if (context == buff.Context) Guard.Run(listener, call => call(buff.Id, update));
    }

    /// <summary>
    /// An id that the balancing data lacks is left out of Active but stays in its list, and shows
    /// up again once the data knows it.
    /// </summary>
    void RefreshActive() =>
        active.Current = [.. added.Concat(granted).Select(id => Design.Buffs.Find(id)).OfType<BuffType>()];
}
