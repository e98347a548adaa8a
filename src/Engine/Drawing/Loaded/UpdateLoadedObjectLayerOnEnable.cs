using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Drawing.Loaded;

/// <summary>Puts the models that a loader spawns on a layer. Those that are hidden in the interface stay so.</summary>
public sealed class UpdateLoadedObjectLayerOnEnable(AsyncSceneObjectLoader loader, int layer)
    : LoadedObjectComponent(loader)
{
    int? originalLayer;

    public bool ShouldSetLayerOnChildren { get; init; } = true;

    /// <summary>Takes the renderers from a <see cref="RendererInfo"/> on its own object, if there is one.</summary>
    public bool ShouldUseRendererInfo { get; init; } = true;

    public bool ShouldRestoreOriginalLayerOnDisable { get; init; } = true;

    ModelObject? Root => Loader.SpawnedSceneObject as ModelObject;

    public void SetLayerMask(int bitIndex) => layer = bitIndex & 31;

    protected override void OnObjectLoaded(SceneObject instance)
    {
        foreach (var renderer in RenderersOf(instance).Where(model => model.Layer != LayerConstants.HideInUiLayer))
        {
            if (ShouldRestoreOriginalLayerOnDisable) originalLayer ??= renderer.Layer;
            renderer.Layer = layer;
        }
    }

    protected override void OnObjectCleared() => originalLayer = null;

    protected override void OnEnabled()
    {
        if (originalLayer is not null) Root?.Layer = layer;
    }

    protected override void OnDisabled()
    {
        if (originalLayer is { } original) Root?.Layer = original;
    }

    IEnumerable<ModelObject> RenderersOf(SceneObject instance)
    {
        if (ShouldUseRendererInfo && Object.Components.OfType<RendererInfo>().FirstOrDefault() is { } info)
            return info.Renderers;
        return instance.All<ModelObject>().Where(model => ShouldSetLayerOnChildren || model == instance);
    }
}
