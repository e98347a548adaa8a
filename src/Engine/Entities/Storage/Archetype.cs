using System.Numerics;

namespace Kestrel.Tidewood.Engine.Entities.Storage;

/// <summary>A set of components: a bit for each that is there, and for each that is also on.</summary>
readonly record struct ComponentMask(BigInteger Held, BigInteger On)
{
    public ComponentMask With(BigInteger bit, bool isHeld, bool isOn) =>
        new(isHeld ? Held | bit : Held & ~bit, isOn ? On | bit : On & ~bit);
}

/// <summary>Shared by all entities that have the same components.</summary>
sealed class Archetype(ComponentMask mask, Column[] columns)
{
    public ComponentMask Mask => mask;

    public Column[] Columns => columns;

    /// <summary>By component and what happens to it.</summary>
    public Dictionary<int, ArchetypeTransition> Transitions { get; } = [];
}

/// <summary>An entity's move from one archetype to another, and which queries lose or gain it.</summary>
sealed class ArchetypeTransition(Archetype from, Archetype to)
{
    public Archetype To => to;

    public List<Query> Left { get; } = [];

    public List<Query> Joined { get; } = [];

    public void Learn(Query query)
    {
        var (before, after) = (query.Matches(from.Mask), query.Matches(to.Mask));
        if (before && !after) Left.Add(query);
        if (after && !before) Joined.Add(query);
    }
}
