namespace Kestrel.Tidewood.Engine.Entities.Views;

/// <summary>
/// The template of the entity's view. Together with a <see cref="WorldPosition"/> it gives the entity that view; empty
/// for none.
/// </summary>
public readonly record struct ViewAssetReference(string Value);

/// <summary>The entity has a view. It stays until the view is released, also on an entity that has ended.</summary>
public readonly record struct SpawnedView(SceneObjectEntityLink Link, string AssetKey) : ICleanUp;

public enum ReleaseBehaviourType { Delayed, Immediate }

/// <summary>Whether the view may play its exit animation when released. True if this component is absent.</summary>
public readonly record struct ReleaseBehaviour(ReleaseBehaviourType Value) : ICleanUp;

/// <summary>Hides the view while its scale is zero.</summary>
public readonly record struct DisableOnZeroScaleTag;
