using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>
/// A handle to a set of components. Safe to keep, also in components: a destroyed entity has no components and ignores
/// changes. Any type can be a component: a small record struct, an empty one as a tag, a list, an object.
/// </summary>
public readonly struct Entity : IEquatable<Entity>
{
    readonly World? world;

    internal Entity(World world, int index, int number)
    {
        this.world = world;
        Index = index;
        Number = number;
    }

    /// <summary>Its index in the component columns; reused after it is destroyed.</summary>
    internal int Index { get; }

    /// <summary>Counts up with every entity made, so it also tells the order of creation.</summary>
    internal int Number { get; }

    public World World => world ?? throw new InvalidOperationException("This is no entity: check Exists first.");

    public bool Exists => Has<Alive>();

    /// <summary>Whether it has a T that is switched on.</summary>
    public bool Has<T>() => world is not null && world.Column<T>().Has(this);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public ref readonly T Get<T>() => ref World.Column<T>().Read(this);

    public bool TryGet<T>([MaybeNullWhen(false)] out T value)
    {
        var has = Has<T>();
        value = has ? Get<T>() : default;
        return has;
    }

    /// <summary>Counts as a change, whatever is written. To write a whole value, use Set.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public ref T Write<T>() => ref World.Column<T>().Write(this);

    /// <summary>Adds a component or replaces its value. An equal value is no change.</summary>
    public Entity Set<T>(T value)
    {
        world?.Column<T>().Set(this, value);
        return this;
    }

    /// <summary>Adds a tag, or a component with its first values.</summary>
    public Entity Set<T>() where T : struct => Set(new T());

    public Entity Remove<T>()
    {
        world?.Column<T>().Remove(this);
        return this;
    }

    /// <summary>
    /// Switches a component off or on again. While off it keeps its value, and queries take it for absent.
    /// </summary>
    public Entity Switch<T>(bool on)
    {
        world?.Column<T>().Switch(this, on);
        return this;
    }

    public void Destroy() => world?.Destroy(this);

    public bool Equals(Entity other) => Number == other.Number && world == other.world;

    public override bool Equals(object? other) => other is Entity entity && Equals(entity);

    public override int GetHashCode() => Number;

    public override string ToString() => $"{Index}:{Number}";

    public static bool operator ==(Entity one, Entity other) => one.Equals(other);

    public static bool operator !=(Entity one, Entity other) => !one.Equals(other);
}
