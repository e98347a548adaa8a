namespace Kestrel.Tidewood.Engine.Entities.Storage;

/// <summary>
/// All archetypes of a world. Each step between them is compared with the queries once; from then on a change of
/// an entity costs the same however many queries there are.
/// </summary>
sealed class Archetypes(IReadOnlyList<Column> columns)
{
    const int End = -1;

    readonly Dictionary<Belongings, Archetype> known = [];
    readonly List<Step> steps = [];
    readonly List<Query> queries = [];

    public Archetype Nothing => field ??= Find(default);

    public Step Next(Archetype from, Column column, bool isHeld, bool isOn)
    {
        var key = column.Number * 4 + (isHeld ? 2 : 0) + (isOn ? 1 : 0);
        return from.Steps.TryGetValue(key, out var step)
            ? step
            : from.Steps[key] = Learn(from, from.Belongings.With(column.Bit, isHeld, isOn));
    }

    /// <summary>To what remains when the entity ends.</summary>
    public Step Last(Archetype from)
    {
        if (from.Steps.TryGetValue(End, out var step)) return step;
        var rest = from.Belongings;
        foreach (var column in from.Columns)
            if (!column.IsCleanUp) rest = rest.With(column.Bit, isHeld: false, isOn: false);
        return from.Steps[End] = Learn(from, rest);
    }

    public void Add(Query query)
    {
        queries.Add(query);
        foreach (var step in steps) step.Learn(query);
    }

    Step Learn(Archetype from, Belongings to)
    {
        var step = new Step(from, Find(to));
        steps.Add(step);
        foreach (var query in queries) step.Learn(query);
        return step;
    }

    Archetype Find(Belongings belongings)
    {
        if (known.TryGetValue(belongings, out var archetype)) return archetype;
        var held = columns.Where(column => !(column.Bit & belongings.Held).IsZero);
        return known[belongings] = new(belongings, [.. held]);
    }
}
