using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Pooling;

/// <summary>One pool for each key of <see cref="Templates"/>. Return an object once, with the key it came by.</summary>
public interface IPoolingService
{
    /// <summary>An active instance below the parent, or below the root.</summary>
    SceneObject GetOrCreateObject(string template, SceneObject? parent = null);

    /// <summary>The instance's root, or the component on it that is a <typeparamref name="T"/>.</summary>
    T GetOrCreateObject<T>(string template, SceneObject? parent = null) where T : class;

    void ReturnToPool(string template, SceneObject instance);

    void ReturnToPool(string template, Component component);

    /// <summary>Only needed for the callbacks: pools are created on demand. It creates no instance.</summary>
    void CreatePoolForAsset(
        string template, int initialCapacity,
        Action<SceneObject>? onGetItem = null, Action<SceneObject>? onReleaseItem = null);

    void DisposeAllPools();

    void DisposePoolForAssetReference(string template);
}

public sealed class ScenePoolingService(Templates templates) : SceneObject, IPoolingService
{
    readonly Dictionary<string, (Pool<SceneObject> Pool, SceneObject Holder)> pools = [];

    public SceneObject GetOrCreateObject(string template, SceneObject? parent = null)
    {
        if (!pools.ContainsKey(template)) CreatePoolForAsset(template, initialCapacity: 1);
        return pools[template].Pool.Take(parent ?? Stage.Root);
    }

    public T GetOrCreateObject<T>(string template, SceneObject? parent = null) where T : class
    {
        var instance = GetOrCreateObject(template, parent);
        if ((instance as T ?? instance.Components.OfType<T>().FirstOrDefault()) is { } found) return found;
        ReturnToPool(template, instance);
        throw new InvalidOperationException(
            $"Component of type {typeof(T).Name} is not attached to SceneObject {instance.Name}");
    }

    public void ReturnToPool(string template, SceneObject instance)
    {
        if (pools.TryGetValue(template, out var entry)) entry.Pool.Return(instance);
        else Log.Warning<ScenePoolingService>($"Pool not match for releasing instance {instance.Name}");
    }

    public void ReturnToPool(string template, Component component) => ReturnToPool(template, component.Object);

    public void CreatePoolForAsset(
        string template, int initialCapacity,
        Action<SceneObject>? onGetItem = null, Action<SceneObject>? onReleaseItem = null)
    {
        if (pools.ContainsKey(template))
        {
            Log.Warning<ScenePoolingService>($"Pool for prefabReference {template} already exists");
            return;
        }
        if (!templates.Has(template)) throw new KeyNotFoundException($"There is no template {template}.");
        var holder = Add(new SceneObject { Name = $"{template}_Pool" });
        var pool = new Pool<SceneObject>(holder, () => templates.Create(template), initialCapacity)
        {
            OnGetItem = onGetItem,
            OnReleaseItem = onReleaseItem,
        };
        pools[template] = (pool, holder);
    }

    public void DisposeAllPools()
    {
        pools.Clear();
        DestroyChildren();
    }

    public void DisposePoolForAssetReference(string template)
    {
        if (pools.Remove(template, out var entry)) entry.Holder.Destroy();
    }
}
