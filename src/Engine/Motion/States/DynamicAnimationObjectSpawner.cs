using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion.Tracks;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion.States;

/// <summary>
/// Puts one instance of a template below each of its parents, and binds them in order to those animation tracks of the
/// view's timeline that had no object, so that the timeline moves them with the rest of the view.
/// </summary>
public sealed class DynamicAnimationObjectSpawner(TimelinePlayer director, params SceneObject[] parents)
    : ARegisterComponentInEntity
{
    readonly AnimationTrack[] unbound =
        [.. director.Timeline?.Tracks.OfType<AnimationTrack>().Where(track => track.Binding is null) ?? []];

    readonly List<SceneObject> spawned = [];
    string spawnedTemplate = "";

    public bool HasDynamicAnimationTracks { get; init; } = true;

    /// <summary>Nothing happens if these are there already.</summary>
    public void SetDynamicAnimationObjects(string template)
    {
        if (template == spawnedTemplate) return;
        DisposeSpawnedObjects();
        spawnedTemplate = template;
        if (template == "") return;
        try
        {
            foreach (var parent in parents) Spawn(parent);
        }
        catch (Exception exception)
        {
            Log.Error<DynamicAnimationObjectSpawner>(
                $"Something went wrong while spawning animation objects: {exception.Message}");
        }
    }

    public void DisposeSpawnedObjects()
    {
        foreach (var track in unbound) track.Binding = null;
        foreach (var instance in spawned)
            if (instance.Exists) Get<IPoolingService>().ReturnToPool(spawnedTemplate, instance);
        spawned.Clear();
        spawnedTemplate = "";
    }

    protected internal override void RegisterComponents(Entity entity) => entity.Set(this);

    protected internal override void DeregisterComponents(Entity entity)
    {
        entity.Remove<DynamicAnimationObjectSpawner>();
        DisposeSpawnedObjects();
    }

    protected override void OnDestroyed() => DisposeSpawnedObjects();

    void Spawn(SceneObject parent)
    {
        var instance = Get<IPoolingService>().GetOrCreateObject(spawnedTemplate, parent);
        if (HasDynamicAnimationTracks && spawned.Count < unbound.Length) unbound[spawned.Count].Binding = instance;
        spawned.Add(instance);
    }
}
