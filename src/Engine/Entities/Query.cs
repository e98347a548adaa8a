using System.Collections;
using Kestrel.Tidewood.Engine.Entities.Storage;

namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>
/// The entities that have some components and lack others, in order of creation. A loop over them may create, change
/// and destroy anything: it visits those that matched at its start and skips any that no longer do.
/// </summary>
public sealed class Query : IEnumerable<Entity>
{
    readonly World world;
    readonly Term[] terms;
    readonly Dictionary<int, Query> longer = [];
    QueryMembers? members;

    internal Query(World world, Term[] terms)
    {
        this.world = world;
        this.terms = terms;
    }

    public bool IsEmpty => Members.Count == 0;

    public int Count => Members.Count;

    public Entity? First => IsEmpty ? null : Members.List.Entities[0];

    /// <summary>The only match; nothing if there is none, or more than one.</summary>
    public Entity? Only => Count == 1 ? First : null;

    internal QueryMembers Members => members ?? Join();

    /// <summary>Has a T, switched on.</summary>
    public Query With<T>() => And<T>(TermKind.With);

    /// <summary>Has a T, on or off.</summary>
    public Query Holding<T>() => And<T>(TermKind.Holding);

    /// <summary>Has no T, or one that is switched off.</summary>
    public Query Without<T>() => And<T>(TermKind.Without);

    /// <summary>
    /// Extends the last term: <c>With&lt;A&gt;().Or&lt;B&gt;()</c> has one of them,
    /// <c>Without&lt;A&gt;().Or&lt;B&gt;()</c> none.
    /// </summary>
    public Query Or<T>() => And<T>(TermKind.Or);

    public bool Contains(Entity entity) => entity != default && Members.Contains(entity);

    /// <summary>
    /// Only those whose T was written since the running system's last update, or that have begun to match since then.
    /// At first all. The system's own direct writes don't count, those that it recorded do.
    /// </summary>
    public QueryEnumerator Changed<T>() => Members.Changed(world.Seen, world.Column<T>());

    /// <summary>The same, if either of the two was written.</summary>
    public QueryEnumerator Changed<T, TOther>() =>
        Members.Changed(world.Seen, world.Column<T>(), world.Column<TOther>());

    public bool HasChanged<T>()
    {
        foreach (var _ in Changed<T>()) return true;
        return false;
    }

    /// <summary>
    /// Enumerates chunks of consecutive entities, for loops over thousands:
    /// <code>
    /// foreach (var chunk in moving.Chunks())
    ///     Move(chunk.Write&lt;WorldPosition&gt;(), chunk.Get&lt;Velocity&gt;());
    /// </code>
    /// </summary>
    public ChunkEnumerator Chunks() => new(this);

    public Entity[] ToArray() => Members.List.Entities.ToArray();

    public QueryEnumerator GetEnumerator() => new(Members, Members.List);

    IEnumerator<Entity> IEnumerable<Entity>.GetEnumerator() => ToArray().AsEnumerable().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => ToArray().GetEnumerator();

    internal Column<T> Demanded<T>()
    {
        var column = world.Column<T>();
        foreach (var term in terms)
            if (term == new Term(TermKind.With, column.Bit)) return column;
        throw new InvalidOperationException($"Say With<{typeof(T).Name}> in the query: not all of these have one.");
    }

    internal bool Matches(ComponentMask entity)
    {
        foreach (var term in terms)
            if (!term.IsMet(entity)) return false;
        return true;
    }

    /// <summary>Starts tracking matches on first use, so that an unused query costs nothing.</summary>
    QueryMembers Join()
    {
        if (terms.All(term => term.Kind == TermKind.Without))
            throw new InvalidOperationException("A query needs something to look for: start it with With.");
        members = new(world);
        world.Add(this);
        return members;
    }

    Query And<T>(TermKind kind)
    {
        var key = ComponentType<T>.Number * 4 + (int)kind;
        if (longer.TryGetValue(key, out var known)) return known;
        var bit = world.Column<T>().Bit;
        Term[] all = kind == TermKind.Or
            ? [.. terms[..^1], terms[^1] with { Bits = terms[^1].Bits | bit }]
            : [.. terms, new(kind, bit)];
        return longer[key] = new(world, all);
    }
}
