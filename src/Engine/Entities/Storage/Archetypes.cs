namespace Kestrel.Tidewood.Engine.Entities.Storage;

/// <summary>
/// All archetypes of a world. Each transition between them is compared with the queries once; from then on a change of
/// an entity costs the same however many queries there are.
/// </summary>
sealed class Archetypes(IReadOnlyList<Column> columns)
{
    const int End = -1;

    readonly Dictionary<ComponentMask, Archetype> known = [];
    readonly List<ArchetypeTransition> transitions = [];
    readonly List<Query> queries = [];

    public Archetype Nothing => field ??= Find(default);

    public ArchetypeTransition Next(Archetype from, Column column, bool isHeld, bool isOn)
    {
        var key = column.Number * 4 + (isHeld ? 2 : 0) + (isOn ? 1 : 0);
        return from.Transitions.TryGetValue(key, out var transition)
            ? transition
            : from.Transitions[key] = Learn(from, from.Mask.With(column.Bit, isHeld, isOn));
    }

    /// <summary>The transition to the clean-up components that remain when the entity is destroyed.</summary>
    public ArchetypeTransition Last(Archetype from)
    {
        if (from.Transitions.TryGetValue(End, out var transition)) return transition;
        var rest = from.Mask;
        foreach (var column in from.Columns)
            if (!column.IsCleanUp) rest = rest.With(column.Bit, isHeld: false, isOn: false);
        return from.Transitions[End] = Learn(from, rest);
    }

    public void Add(Query query)
    {
        queries.Add(query);
        foreach (var transition in transitions) transition.Learn(query);
    }

    ArchetypeTransition Learn(Archetype from, ComponentMask to)
    {
        var transition = new ArchetypeTransition(from, Find(to));
        transitions.Add(transition);
        foreach (var query in queries) transition.Learn(query);
        return transition;
    }

    Archetype Find(ComponentMask mask)
    {
        if (known.TryGetValue(mask, out var archetype)) return archetype;
        var held = columns.Where(column => !(column.Bit & mask.Held).IsZero);
        return known[mask] = new(mask, [.. held]);
    }
}
