namespace Kestrel.Tidewood.Engine.Entities;

public enum Place { First, Between, Last }

/// <summary>
/// The group of a system and its place in there. Without it a system runs in <see cref="SystemGroup.Simulation"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RunsInAttribute(SystemGroup group, Place place = Place.Between) : Attribute
{
    public SystemGroup Group => group;

    public Place Place => place;
}

/// <summary>Runs before or after another system of its group, if there is one.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public abstract class OrderAttribute(Type other, bool isBefore) : Attribute
{
    public Type Other => other;

    public bool IsBefore => isBefore;
}

public sealed class RunsBeforeAttribute<T>() : OrderAttribute(typeof(T), true) where T : GameSystem;

public sealed class RunsAfterAttribute<T>() : OrderAttribute(typeof(T), false) where T : GameSystem;
