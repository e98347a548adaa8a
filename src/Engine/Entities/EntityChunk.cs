using Kestrel.Tidewood.Engine.Entities.Storage;

namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>
/// Entities with consecutive indices, whose components can be read as spans. For loops over thousands.
/// </summary>
public readonly ref struct EntityChunk
{
    readonly Query query;

    internal EntityChunk(Query query, ReadOnlySpan<Entity> entities)
    {
        this.query = query;
        Entities = entities;
    }

    public ReadOnlySpan<Entity> Entities { get; }

    public ReadOnlySpan<T> Get<T>() => query.Demanded<T>().Read(Entities[0], Entities.Length);

    /// <summary>Counts as a change of all of them.</summary>
    public Span<T> Write<T>() => query.Demanded<T>().Write(Entities[0], Entities.Length);
}

/// <summary>
/// Enumerates a query in chunks. After an entity has left the query, each chunk holds a single entity.
/// </summary>
public ref struct ChunkEnumerator
{
    readonly Query query;
    readonly Snapshot snapshot;
    readonly ReadOnlySpan<Entity> entities;
    readonly int removalCount;
    int from, length;

    internal ChunkEnumerator(Query query)
    {
        this.query = query;
        snapshot = query.Members.List;
        entities = snapshot.Entities;
        removalCount = query.Members.RemovalCount;
        snapshot.Enumerators++;
    }

    public readonly EntityChunk Current => new(query, entities.Slice(from, length));

    public readonly ChunkEnumerator GetEnumerator() => this;

    public bool MoveNext()
    {
        from += length;
        var noneRemoved = query.Members.RemovalCount == removalCount;
        while (!noneRemoved && from < entities.Length && !query.Members.Contains(entities[from])) from++;
        length = Math.Min(noneRemoved ? snapshot.ConsecutiveCount(from) : 1, entities.Length - from);
        return length > 0;
    }

    public readonly void Dispose() => snapshot.Enumerators--;
}
