/*
 * Compares the template each entity asks for with the view it has, and creates or releases views
 * to match. Update first releases views whose entities no longer ask for one, then handles changed
 * requests. A new view is recorded in SpawnedView, given its visibility and place, added to the
 * scene and linked, in that order. Release undoes the record and the link before the object goes,
 * at once or after its exit handler.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion.Steps;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Entities.Views;

/// <summary>Spawns the views that entities ask for, swaps them, and releases those no longer needed.</summary>
[RunsIn(SystemGroup.Views, Place.First)]
public sealed class SceneObjectSpawnSystem : GameSystem
{
    /// <summary>
    /// Templates whose failure has been logged, so that each is logged once and not for every
    /// entity that asks for it.
    /// </summary>
    readonly HashSet<string> reported = [];

    /// <summary>Templates to try, in this order, when the entity's own one fails.</summary>
    public Func<Entity, IEnumerable<string>> Substitutes { get; set; } = _ => [];

    /// <summary>All views hang below this object.</summary>
    public SceneObject Views { get; } = new() { Name = "views" };

    protected override void OnCreated()
    {
        Stage.Root.Add(Views);
        Require(World.With<ViewAssetReference>().Or<SpawnedView>());
    }

    protected override void Update(float delta)
    {
        // This also catches destroyed entities: SpawnedView is a clean-up component and outlives
        // them, while ViewAssetReference does not.
        foreach (var entity in World.With<SpawnedView>().Without<ViewAssetReference>())
            ReleaseSpawnedSceneObjectInstance(entity);
        foreach (var entity in World.With<ViewAssetReference>().With<WorldPosition>().Changed<ViewAssetReference>())
        {
            var key = entity.Get<ViewAssetReference>().Value ?? "";
            if (entity.TryGet<SpawnedView>(out var view))
            {
                // AssetKey is the key asked for, not the substitute that was used, so writing the
                // same key again keeps a substitute view too.
                if (view.AssetKey == key) continue;
                ReleaseSpawnedSceneObjectInstance(entity);
            }
            if (key != "") SpawnSceneObjectInstance(entity, key);
        }
    }

    protected override void OnDestroyed() => Views.Destroy();

    void SpawnSceneObjectInstance(Entity entity, string key)
    {
        foreach (var candidate in Substitutes(entity).Prepend(key))
            if (TrySpawn(entity, key, candidate)) return;
    }

    bool TrySpawn(Entity entity, string key, string template)
    {
        SceneObject? view = null;
        try
        {
            view = Get<Templates>().Create(template);
            var link = view.Components.OfType<SceneObjectEntityLink>().FirstOrDefault()
                ?? view.Add(new SceneObjectEntityLink());
            // Must come before both Apply calls, which reach the view through this component. The
            // view joins the scene only after them, so it does not show up in a wrong place or
            // state.
            entity.Set(new SpawnedView(link, key));
            DisableSceneObjectSystem.Apply(entity);
            SceneObjectTransformSystem.Apply(entity);
            Views.Add(view);
            link.EstablishEntityLink(entity);
            return true;
        }
        catch (Exception exception)
        {
            if (reported.Add(template))
                Log.Error<SceneObjectSpawnSystem>(
                    $"Exception while spawning object for assetGuid '{template}' and Entity '{entity}'\n{exception}");
            // Takes back the half-made view, so that the next candidate starts from a clean
            // entity.
            entity.Remove<SpawnedView>();
            view?.Destroy();
            return false;
        }
    }

    static void ReleaseSpawnedSceneObjectInstance(Entity entity)
    {
        var link = entity.Get<SpawnedView>().Link;
        // Without the component, behaviour stays at its default, whose value 0 is Delayed.
        entity.TryGet<ReleaseBehaviour>(out var behaviour);
        entity.Remove<SpawnedView>().Remove<ReleaseBehaviour>();
        link.UnlinkEntity();
        if (link.AsyncHandler is { } leaving && behaviour.Value == ReleaseBehaviourType.Delayed && link.IsEnabled)
            Guard.InBackground(() => ReleaseDelayedAsync(leaving, link.Object));
        else link.Object.Destroy();
    }

    static async Task ReleaseDelayedAsync(ASceneAsyncHandler leaving, SceneObject view)
    {
        try
        {
            await leaving.ExecuteAsync();
        }
        finally
        {
            // The view goes even if its exit handler throws.
            view.Destroy();
        }
    }
}
