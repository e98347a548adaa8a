/*
 * Copies position, rotation and scale from entities to the root objects of their views. Update
 * handles each of the three on its own, so a moving entity does not have its scale rewritten.
 * Apply copies all that the entity has, whether changed or not, because a new view may belong to
 * an entity that has long stood still.
 */
using System.Numerics;

namespace Kestrel.Tidewood.Engine.Entities.Views;

/// <summary>Puts views where their entities are. Only what has changed since is touched.</summary>
[RunsIn(SystemGroup.Views, Place.First)]
[RunsAfter<DisableSceneObjectSystem>]
public sealed class SceneObjectTransformSystem : GameSystem
{
    Query Shown => World.With<SpawnedView>();

    protected override void OnCreated() => Require(Shown);

    protected override void Update(float delta)
    {
        foreach (var entity in Shown.With<WorldPosition>().Changed<WorldPosition>()) Move(entity);
        foreach (var entity in Shown.With<WorldRotation>().Changed<WorldRotation>()) Turn(entity);
        foreach (var entity in Shown.With<WorldScale>().Changed<WorldScale>()) Scale(entity);
    }

    /// <summary>For a view that is about to appear.</summary>
    internal static void Apply(Entity entity)
    {
        if (entity.Has<WorldPosition>()) Move(entity);
        if (entity.Has<WorldRotation>()) Turn(entity);
        if (entity.Has<WorldScale>()) Scale(entity);
    }

    static void Move(Entity entity) => Link(entity).Object.Position = entity.Get<WorldPosition>().Value;

    static void Turn(Entity entity)
    {
        var (rotation, isMirrored) = entity.Get<WorldRotation>();
        Link(entity).Object.Rotation = rotation;
        // Without a mirroring target the flag has no effect, and only the rotation is applied.
        if (Link(entity).RotationMirroringTarget is not { } mirrored) return;
        // Starting from the absolute size makes this repeatable: (-2, 1, 1) mirrored again stays
        // (-2, 1, 1) and does not flip back.
        var size = Vector3.Abs(mirrored.Scale);
        mirrored.Scale = isMirrored ? size with { X = -size.X } : size;
    }

    static void Scale(Entity entity) => Link(entity).Object.Scale = entity.Get<WorldScale>().Value;

    static SceneObjectEntityLink Link(Entity entity) => entity.Get<SpawnedView>().Link;
}
