namespace Kestrel.Tidewood.Engine.Pooling;

/// <summary>Empty collections for the length of one operation: take, use, recycle, and don't touch again.</summary>
public interface ICollectionPoolingService
{
    List<T> GetOrCreateList<T>();

    HashSet<T> GetOrCreateHashSet<T>();

    Dictionary<int, T> GetOrCreateIntKeyDictionary<T>();

    Dictionary<string, T> GetOrCreateStringKeyDictionary<T>();

    void Recycle<T>(List<T> list);

    void Recycle<T>(HashSet<T> set);

    void Recycle<T>(Dictionary<int, T> dictionary);

    void Recycle<T>(Dictionary<string, T> dictionary);

    void ClearAllPools();
}

public sealed class CollectionPoolingService : ICollectionPoolingService
{
    const int InitialCapacity = 10, MaxIdle = 10_000;

    readonly Dictionary<Type, Stack<object>> pools = [];
    readonly HashSet<object> idle = new(ReferenceEqualityComparer.Instance);

    public List<T> GetOrCreateList<T>() => Take<List<T>>();

    public HashSet<T> GetOrCreateHashSet<T>() => Take<HashSet<T>>();

    public Dictionary<int, T> GetOrCreateIntKeyDictionary<T>() => Take<Dictionary<int, T>>();

    public Dictionary<string, T> GetOrCreateStringKeyDictionary<T>() => Take<Dictionary<string, T>>();

    public void Recycle<T>(List<T> list) => RecycleCollection(list);

    public void Recycle<T>(HashSet<T> set) => RecycleCollection(set);

    public void Recycle<T>(Dictionary<int, T> dictionary) => RecycleCollection(dictionary);

    public void Recycle<T>(Dictionary<string, T> dictionary) => RecycleCollection(dictionary);

    public void ClearAllPools()
    {
        pools.Clear();
        idle.Clear();
    }

    TCollection Take<TCollection>() where TCollection : new()
    {
        if (!PoolOf(typeof(TCollection)).TryPop(out var collection)) return new();
        idle.Remove(collection);
        return (TCollection)collection;
    }

    void RecycleCollection<T>(ICollection<T> collection)
    {
        // Recycled twice, it would be handed to two users.
        if (idle.Contains(collection)) throw new InvalidOperationException("This collection was recycled before.");
        collection.Clear();
        var pool = PoolOf(collection.GetType());
        if (pool.Count == MaxIdle) return;
        pool.Push(collection);
        idle.Add(collection);
    }

    Stack<object> PoolOf(Type type) =>
        pools.TryGetValue(type, out var pool) ? pool : pools[type] = new(InitialCapacity);
}
