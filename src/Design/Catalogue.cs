/*
 * Keeps records in an array and, beside it, an index by id that is built once on construction.
 * Positions and enumeration read the array, ids go through the dictionary, and a name is searched
 * record by record. The indexers by id and name throw when nothing matches, while Find and TryGet
 * report the absence to the caller.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Kestrel.Tidewood.Design;

/// <summary>All records of one kind, in the order of their file.</summary>
[CollectionBuilder(typeof(Catalogue), nameof(Catalogue.Create))]
public sealed class Catalogue<T>(T[] records) : IReadOnlyList<T> where T : class, IRecord<T>
{
    readonly Dictionary<int, T> byId = Index(records);

    public int Count => records.Length;
    public T this[int index] => records[index];
    public T this[Id<T> id] => Find(id) ?? throw new KeyNotFoundException($"There is no {id}.");
    public T this[string name] => records.FirstOrDefault(record => record.Name == name)
        ?? throw new KeyNotFoundException($"There is no {typeof(T).Name} \"{name}\".");

    public T? Find(Id<T>? id) => id is { } known ? byId.GetValueOrDefault(known.Value) : null;
    public bool TryGet(Id<T> id, [NotNullWhen(true)] out T? record) => byId.TryGetValue(id.Value, out record);

    public IEnumerator<T> GetEnumerator() => records.AsEnumerable().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    static Dictionary<int, T> Index(T[] records)
    {
        var byId = new Dictionary<int, T>(records.Length);
        // The first record with an id wins. A later one with the same id is still counted and
        // enumerated, but can't be found by id.
        foreach (var record in records)
            byId.TryAdd(record.Id.Value, record);
        return byId;
    }
}

public static class Catalogue
{
    public static Catalogue<T> Create<T>(ReadOnlySpan<T> records) where T : class, IRecord<T> => new(records.ToArray());
}
