/*
 * Keeps the Active flag of view objects in step with the DisabledByType of their entities,
 * touching only entities whose scale or flags have changed. Apply does the same for one entity at
 * once, and the spawn system calls it before a new view joins the scene.
 */
using System.Numerics;

namespace Kestrel.Tidewood.Engine.Entities.Views;

/// <summary>Shows a view exactly while its entity has no reason to be hidden.</summary>
[RunsIn(SystemGroup.Views, Place.First)]
[RunsAfter<SceneObjectSpawnSystem>]
public sealed class DisableSceneObjectSystem : GameSystem
{
    protected override void OnCreated() => Require(World.With<SpawnedView>().Or<DisableOnZeroScaleTag>());

    protected override void Update(float delta)
    {
        // Scale is judged before visibility, here and in Apply, so that a zero scale already
        // counts when Active is set.
        foreach (var entity in World.With<DisableOnZeroScaleTag>().With<WorldScale>().Changed<WorldScale>())
            HideIfZero(entity);
        foreach (var entity in World.With<SpawnedView>().With<DisabledByType>().Changed<DisabledByType>())
            ShowOrHide(entity);
    }

    /// <summary>For a view that is about to appear.</summary>
    internal static void Apply(Entity entity)
    {
        if (entity.Has<DisableOnZeroScaleTag>() && entity.Has<WorldScale>()) HideIfZero(entity);
        if (entity.Has<DisabledByType>()) ShowOrHide(entity);
    }

    static void HideIfZero(Entity entity) =>
        entity.Hide(DisabledType.Scale, entity.Get<WorldScale>().Value == Vector3.Zero);

    /// <summary>
    /// Reads SpawnedView without a check, so callers must make sure that the entity has one.
    /// </summary>
    static void ShowOrHide(Entity entity) =>
        entity.Get<SpawnedView>().Link.Object.Active = entity.Get<DisabledByType>().Value == DisabledType.None;
}
