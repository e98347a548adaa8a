/*
 * Walks a fixed snapshot of a query's entities while the loop body is free to change the world.
 * The snapshot counts its running loops, from the constructor to Dispose.
 */
using Kestrel.Tidewood.Engine.Entities.Storage;

namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>A loop over entities as they were when it began, without those that have stopped matching.</summary>
public ref struct QueryEnumerator
{
    readonly QueryMembers members;
    readonly Snapshot snapshot;
    readonly ReadOnlySpan<Entity> entities;
    readonly int removalCount;
    int at = -1;

    internal QueryEnumerator(QueryMembers members, Snapshot snapshot)
    {
        this.members = members;
        this.snapshot = snapshot;
        removalCount = members.RemovalCount;
        entities = snapshot.Entities;
        snapshot.Enumerators++;
    }

    public readonly Entity Current => entities[at];

    /// <summary>
    /// The copy isn't counted again, so loop over an enumerator just once: foreach disposes the
    /// copy, even after a break.
    /// </summary>
    public readonly QueryEnumerator GetEnumerator() => this;

    public bool MoveNext()
    {
        // Membership is looked up only once RemovalCount has moved since the start.
        while (++at < entities.Length)
            if (members.RemovalCount == removalCount || members.Contains(entities[at])) return true;
        return false;
    }

    public readonly void Dispose() => snapshot.Enumerators--;
}
