namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>
/// Marks components that outlive their entity. Queries still find the destroyed entity until the last of them is
/// removed: <c>World.With&lt;SpawnedView&gt;().Without&lt;Alive&gt;()</c>.
/// </summary>
public interface ICleanUp;

/// <summary>On every entity that exists.</summary>
public readonly record struct Alive;

/// <summary>Hides an entity from all queries that don't start at <see cref="World.Everything"/>.</summary>
public readonly record struct Disabled;
