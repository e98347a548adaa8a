namespace Kestrel.Tidewood.Engine.Entities.Storage;

/// <summary>The entities that match a query: updated as components change, sorted lazily when read.</summary>
sealed class QueryMembers(World world)
{
    struct Entry
    {
        public int Number;
        public long Since;
    }

    static readonly Comparison<Entity> ByAge = (one, other) => one.Number.CompareTo(other.Number);

    readonly List<Entity> late = [];
    PagedArray<Entry> entries = new();
    Snapshot list = new(), spare = new(), changed = new();
    bool isStale;
    long lastJoined;

    public int Count { get; private set; }

    /// <summary>Incremented whenever an entity leaves.</summary>
    public int RemovalCount { get; private set; }

    /// <summary>Called when the first entity is added and when the last is removed.</summary>
    public Action? EmptinessChanged { get; set; }

    /// <summary>In order of creation.</summary>
    public Snapshot List
    {
        get
        {
            if (isStale) PutInOrder();
            return list;
        }
    }

    public bool Contains(Entity entity) => entries[entity.Index].Number == entity.Number;

    public QueryEnumerator Changed(long since, Column one, Column? other = null)
    {
        if (since == 0) return new(this, List);
        var found = Emptied(ref changed);
        if (lastJoined > since || one.LastWritten > since || other?.LastWritten > since)
            foreach (var entity in List.Entities)
                if (IsNews(entity)) found.Add(entity);
        return new(this, found);

        bool IsNews(Entity entity) => entries[entity.Index].Since > since
            || one.IsNewer(entity, since) || other?.IsNewer(entity, since) == true;
    }

    public void Add(Entity entity)
    {
        entries.Make(entity.Index) = new() { Number = entity.Number, Since = lastJoined = world.Now };
        Count++;
        if (!isStale && (list.Count == 0 || list.Entities[^1].Number < entity.Number)) list.Add(entity);
        else AddLate(entity);
        if (Count == 1) EmptinessChanged?.Invoke();
    }

    public void Remove(Entity entity)
    {
        entries[entity.Index] = default;
        Count--;
        RemovalCount++;
        isStale = true;
        if (Count == 0) EmptinessChanged?.Invoke();
    }

    /// <summary>Even if the query is never read again, stale entries must not pile up.</summary>
    void AddLate(Entity entity)
    {
        late.Add(entity);
        isStale = true;
        if (late.Count > 100 + 2 * Count) PutInOrder();
    }

    void PutInOrder()
    {
        isStale = false;
        late.Sort(ByAge);
        var old = list;
        var next = 0;
        list = Emptied(ref spare);
        spare = old;
        foreach (var entity in old.Entities)
        {
            while (next < late.Count && late[next].Number < entity.Number) Keep(late[next++]);
            Keep(entity);
        }
        while (next < late.Count) Keep(late[next++]);
        late.Clear();
    }

    /// <summary>An entity that left and came back is listed twice, in adjacent entries.</summary>
    void Keep(Entity entity)
    {
        if (Contains(entity) && (list.Count == 0 || list.Entities[^1] != entity)) list.Add(entity);
    }

    /// <summary>A list that is still being enumerated is not reused.</summary>
    static Snapshot Emptied(ref Snapshot used)
    {
        if (used.Enumerators > 0) return used = new();
        used.Clear();
        return used;
    }
}
