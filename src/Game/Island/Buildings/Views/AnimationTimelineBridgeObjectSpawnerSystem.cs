/*
 * Passes the product template of an entity on to its DynamicAnimationObjectSpawner.
 * BuildingViewSystem sets the template while it shows a building; the spawner comes with the
 * BuildingView.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Motion.States;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>The template of the products that pile up at a building; empty for none.</summary>
public readonly record struct ProductionAnimationObjectAssetReference(string Value);

[RunsIn(SystemGroup.Views)]
sealed class AnimationTimelineBridgeObjectSpawnerSystem : GameSystem
{
    Query Spawners => World.With<DynamicAnimationObjectSpawner>().With<ProductionAnimationObjectAssetReference>();

    protected override void OnCreated() => Require(Spawners);

    protected override void Update(float delta)
    {
        // The spawner is watched too, so a new view gets its template even if the reference stays
        // the same.
        var changed = Spawners.Changed<ProductionAnimationObjectAssetReference, DynamicAnimationObjectSpawner>();
        // An empty template is passed on like any other, which tells the spawner that nothing
        // piles up now.
        foreach (var entity in changed)
            entity.Get<DynamicAnimationObjectSpawner>()
                .SetDynamicAnimationObjects(entity.Get<ProductionAnimationObjectAssetReference>().Value);
    }
}
