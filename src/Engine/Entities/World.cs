using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Engine.Entities.Storage;

namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>
/// All entities of one game. Changes made directly count at once; recorded ones at one of three moments of the frame.
/// </summary>
public sealed class World
{
    readonly List<Column> columns = [];
    readonly List<Query> queries = [];
    readonly List<Entity> places = [default];
    readonly Stack<int> free = [];
    readonly Query enabled;
    Column?[] byKind = [];
    int numbers;

    public World()
    {
        Everything = new(this, []);
        enabled = Everything.Without<Disabled>();
    }

    /// <summary>Played back after input and services have spoken, before anything moves.</summary>
    public RecordedChanges BeginSimulation { get; } = new();

    /// <summary>Played back after everything has moved, before selection and views.</summary>
    public RecordedChanges EndSimulation { get; } = new();

    /// <summary>Played back last: the place to destroy what this frame may still need.</summary>
    public RecordedChanges BeginPresentation { get; } = new();

    /// <summary>
    /// Where queries start that also want what is tagged <see cref="Disabled"/>: <c>Everything.With&lt;…&gt;()</c>.
    /// </summary>
    public Query Everything { get; }

    /// <summary>Grows with every step of a frame: what is written later has the larger number.</summary>
    internal long Now { get; set; } = 1;

    /// <summary>When the running system was last updated; 0 outside of systems.</summary>
    internal long Seen { get; set; }

    public Entity Create()
    {
        if (!free.TryPop(out var index))
        {
            index = places.Count;
            places.Add(default);
        }
        var entity = places[index] = new(this, index, ++numbers);
        Column<Alive>().Add(entity, default);
        return entity;
    }

    /// <summary>Starts a query. It is remembered, so write it where you use it.</summary>
    public Query With<T>() => enabled.With<T>();

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal Column<T> Column<T>()
    {
        var (known, kind) = (byKind, Kind<T>.Number);
        return (uint)kind < (uint)known.Length && known[kind] is Column<T> column ? column : AddColumn<T>(kind);
    }

    internal void Remove(Entity entity, Column column)
    {
        if (column.Remove(entity) && !entity.Exists) FreeIfEmpty(entity);
    }

    internal void Destroy(Entity entity)
    {
        if (!entity.Exists) return;
        var remains = false;
        foreach (var column in columns) remains |= column.Outlives(entity);
        foreach (var query in queries) query.Check(entity);
        if (!remains) Free(entity);
    }

    /// <summary>From now on the query hears of changes; it starts with all that match already.</summary>
    internal void Join(Query query, IEnumerable<Column> asked)
    {
        foreach (var column in asked) column.Queries.Add(query);
        queries.Add(query);
        foreach (var entity in places)
            if (entity != default) query.Check(entity);
    }

    internal string Describe(Entity entity)
    {
        var held = columns.Where(column => column.Holds(entity)).Select(column => column.Type.Name);
        return string.Join(", ", held.DefaultIfEmpty("nothing"));
    }

    Column<T> AddColumn<T>(int kind)
    {
        if (kind >= byKind.Length) Array.Resize(ref byKind, Math.Max(kind + 1, byKind.Length * 2));
        var column = new Column<T>(this, kind);
        byKind[kind] = column;
        columns.Add(column);
        return column;
    }

    void FreeIfEmpty(Entity entity)
    {
        if (!columns.Any(column => column.Holds(entity))) Free(entity);
    }

    void Free(Entity entity)
    {
        places[entity.Index] = default;
        free.Push(entity.Index);
    }
}
