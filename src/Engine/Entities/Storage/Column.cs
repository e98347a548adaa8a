/*
 * Keeps one component type for a world's entities in two paged arrays with the same index: marks
 * tells who owns a slot and when it was written, values holds the component. A slot is an entity's
 * only while its owner matches the entity's number, so a handle with the same index but another
 * number finds nothing. Add, Remove and Switch tell the world about changed membership, while
 * Write and Replace only stamp the time that QueryMembers.Changed compares.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Kestrel.Tidewood.Engine.Entities.Storage;

/// <summary>The storage of one component type: which entities have it, and when each value was last written.</summary>
abstract class Column(World world, int number)
{
    /// <summary>The owner is the entity's number, negative while the component is switched off.</summary>
    protected struct SlotState
    {
        public int Owner;
        public long Written;
    }

    protected PagedArray<SlotState> marks = new();

    protected World World => world;

    /// <summary>Counted from 0 in each world.</summary>
    public int Number => number;

    /// <summary>
    /// Number 3 gives the value 8. A BigInteger has no fixed width, so component numbers may go
    /// past 63.
    /// </summary>
    public BigInteger Bit { get; } = BigInteger.One << number;

    public abstract Type Type { get; }

    public abstract bool IsCleanUp { get; }

    public long LastWritten { get; protected set; }

    /// <summary>Whether the entity has it, switched on.</summary>
    public bool Has(Entity entity) => marks[entity.Index].Owner == entity.Number;

    /// <summary>Whether the entity has it, on or off.</summary>
    public bool Holds(Entity entity) => Math.Abs(marks[entity.Index].Owner) == entity.Number;

    public bool IsNewer(Entity entity, long than) =>
        marks[entity.Index] is var mark && mark.Written > than && mark.Owner == entity.Number;

    public void Switch(Entity entity, bool on)
    {
        if (!Holds(entity) || Has(entity) == on) return;
        ref var mark = ref marks[entity.Index];
        // Owner 7 becomes -7: Has then fails but Holds still succeeds, so the value survives until
        // it is switched on again.
        mark.Owner = -mark.Owner;
        Stamp(ref mark);
        world.Tell(entity, this, isHeld: true, isOn: on);
    }

    public void Remove(Entity entity)
    {
        if (!Holds(entity)) return;
        Clear(entity.Index);
        world.Tell(entity, this, isHeld: false, isOn: false);
    }

    /// <summary>
    /// The index's page must exist, as a write to a missing page would land in the array that
    /// missing pages share.
    /// </summary>
    public virtual void Clear(int index) => marks[index] = default;

    protected void Stamp(ref SlotState mark) => LastWritten = mark.Written = world.Now;
}

sealed class Column<T>(World world, int number) : Column(world, number)
{
    /// <summary>Structs that can't be compared without boxing count as different.</summary>
    static readonly bool IsComparable = !typeof(T).IsValueType || typeof(T).IsAssignableTo(typeof(IEquatable<T>));

    PagedArray<T> values = new();

    public override Type Type => typeof(T);

    public override bool IsCleanUp { get; } = typeof(T).IsAssignableTo(typeof(ICleanUp));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public ref readonly T Read(Entity entity)
    {
        // A component that is switched off fails Has but passes RequireHeld, so its value can
        // still be read.
        if (!Has(entity)) RequireHeld(entity);
        return ref values[entity.Index];
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public ref T Write(Entity entity)
    {
        ref var mark = ref marks[entity.Index];
        if (mark.Owner != entity.Number) RequireHeld(entity);
        // Stamped before the caller assigns anything, so merely asking for the reference counts as
        // a change.
        Stamp(ref mark);
        return ref values[entity.Index];
    }

    public ReadOnlySpan<T> Read(Entity first, int count) => values.Slice(first.Index, count);

    /// <summary>
    /// Ownership isn't checked and the whole run is stamped, so the caller must pass neighbours
    /// within one page that have the component.
    /// </summary>
    public Span<T> Write(Entity first, int count)
    {
        LastWritten = World.Now;
        foreach (ref var mark in marks.Slice(first.Index, count)) mark.Written = LastWritten;
        return values.Slice(first.Index, count);
    }

    public void Set(Entity entity, T value)
    {
        // Also true while switched off, so setting a value doesn't switch the component on.
        if (Holds(entity)) Replace(entity, value);
        else if (entity.Exists) Add(entity, value);
    }

    public void Add(Entity entity, T value)
    {
        ref var mark = ref marks.Make(entity.Index);
        mark.Owner = entity.Number;
        Stamp(ref mark);
        values.Make(entity.Index) = value;
        World.Tell(entity, this, isHeld: true, isOn: true);
    }

    public override void Clear(int index)
    {
        base.Clear(index);
        values[index] = default!;
    }

    void Replace(Entity entity, T value)
    {
        ref var current = ref values[entity.Index];
        if (IsComparable && EqualityComparer<T>.Default.Equals(current, value)) return;
        current = value;
        Stamp(ref marks[entity.Index]);
    }

    void RequireHeld(Entity entity)
    {
        if (!Holds(entity)) throw new InvalidOperationException(
            $"Entity {entity} has no {typeof(T).Name}: ask Has or TryGet first. It has {World.Describe(entity)}.");
    }
}
