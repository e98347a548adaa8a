using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Engine.Entities.Storage;

namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>
/// All entities of one game. Changes made directly count at once; recorded ones at one of three moments of the frame.
/// </summary>
public sealed class World
{
    struct Place
    {
        public Entity Entity;
        public Archetype Archetype;
    }

    readonly List<Column> columns = [];
    readonly Archetypes archetypes;
    readonly Stack<int> free = [];
    readonly Query enabled;
    PagedArray<Place> places = new();
    Column?[] byKind = [];
    int indexes, numbers;

    public World()
    {
        archetypes = new(columns);
        Everything = new(this, []);
        enabled = Everything.Without<Disabled>();
    }

    /// <summary>Played back after the input systems, before anything moves.</summary>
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
        if (!free.TryPop(out var index)) index = ++indexes;
        var entity = new Entity(this, index, ++numbers);
        places.Make(index) = new() { Entity = entity, Archetype = archetypes.Nothing };
        Column<Alive>().Add(entity, default);
        return entity;
    }

    /// <summary>Starts a query. It is remembered, so write it where you use it.</summary>
    public Query With<T>() => enabled.With<T>();

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal Column<T> Column<T>()
    {
        var known = byKind;
        var kind = ComponentType<T>.Number;
        return (uint)kind < (uint)known.Length && known[kind] is Column<T> column ? column : AddColumn<T>(kind);
    }

    /// <summary>The entity got a component, lost it, or had it switched.</summary>
    internal void Tell(Entity entity, Column column, bool isHeld, bool isOn) =>
        Go(entity, archetypes.Next(places[entity.Index].Archetype, column, isHeld, isOn));

    internal void Destroy(Entity entity)
    {
        if (!entity.Exists) return;
        var archetype = places[entity.Index].Archetype;
        foreach (var column in archetype.Columns)
            if (!column.IsCleanUp) column.Clear(entity.Index);
        Go(entity, archetypes.Last(archetype));
    }

    /// <summary>From now on the query is kept up to date; it starts with the entities that already match.</summary>
    internal void Add(Query query)
    {
        archetypes.Add(query);
        for (var index = 1; index <= indexes; index++)
            if (query.Matches(places[index].Archetype.Mask)) query.Members.Add(places[index].Entity);
    }

    internal string Describe(Entity entity)
    {
        var held = columns.Where(column => column.Holds(entity)).Select(column => column.Type.Name);
        return string.Join(", ", held.DefaultIfEmpty("nothing"));
    }

    Column<T> AddColumn<T>(int kind)
    {
        if (kind >= byKind.Length) Array.Resize(ref byKind, Math.Max(kind + 1, byKind.Length * 2));
        var column = new Column<T>(this, columns.Count);
        byKind[kind] = column;
        columns.Add(column);
        return column;
    }

    void Go(Entity entity, ArchetypeTransition transition)
    {
        places[entity.Index].Archetype = transition.To;
        foreach (var query in transition.Left) query.Members.Remove(entity);
        foreach (var query in transition.Joined) query.Members.Add(entity);
        if (transition.To.Columns.Length == 0) free.Push(entity.Index);
    }
}
