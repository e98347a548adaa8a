using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Scene;

/// <summary>Shows one template at a time below its object, and tells the components that adjust the instance.</summary>
public sealed class AsyncSceneObjectLoader : Component
{
    public event Action<SceneObject>? ObjectLoaded;

    public event Action? ObjectCleared;

    /// <summary>The key of the template that was asked for last.</summary>
    public string? ActiveReference { get; private set; }

    public SceneObject? SpawnedSceneObject { get; private set; }

    /// <summary>A loader that is disabled loads when it is enabled. A failure is logged.</summary>
    public void LoadSceneObjectInBackground(string template)
    {
        if (template == "" || template == ActiveReference) return;
        ActiveReference = template;
        SpawnedSceneObject?.Destroy();
        SpawnedSceneObject = null;
        if (IsEnabled) Guard.Run(this, static self => self.Spawn());
    }

    public void Clear()
    {
        SpawnedSceneObject?.Destroy();
        SpawnedSceneObject = null;
        ActiveReference = null;
        ObjectCleared?.Invoke();
    }

    protected override void OnEnabled()
    {
        if (SpawnedSceneObject is null) Spawn();
    }

    void Spawn()
    {
        if (ActiveReference is null) return;
        SpawnedSceneObject = Object.Add(Get<Templates>().Create(ActiveReference));
        ObjectLoaded?.Invoke(SpawnedSceneObject);
    }
}

/// <summary>Adjusts each instance that a loader spawns, also the one that is already there.</summary>
public abstract class LoadedObjectComponent(AsyncSceneObjectLoader loader) : Component
{
    bool isListening;

    protected AsyncSceneObjectLoader Loader { get; private set; } = loader;

    public void SetSceneObjectLoader(AsyncSceneObjectLoader newLoader)
    {
        var wasListening = isListening;
        StopListening();
        Loader = newLoader;
        if (wasListening) StartListening();
    }

    protected abstract void OnObjectLoaded(SceneObject instance);

    protected virtual void OnObjectCleared() { }

    protected sealed override void OnCreated() => StartListening();

    protected sealed override void OnDestroyed() => StopListening();

    void StartListening()
    {
        isListening = true;
        Loader.ObjectLoaded += OnObjectLoaded;
        Loader.ObjectCleared += OnObjectCleared;
        if (Loader.SpawnedSceneObject is { } instance) OnObjectLoaded(instance);
    }

    void StopListening()
    {
        isListening = false;
        Loader.ObjectLoaded -= OnObjectLoaded;
        Loader.ObjectCleared -= OnObjectCleared;
    }
}
