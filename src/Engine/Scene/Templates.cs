namespace Kestrel.Tidewood.Engine.Scene;

/// <summary>
/// Functions that build a new tree each time, under readable keys: <c>buildings/bakery</c>. Keys are compared exactly.
/// </summary>
public sealed class Templates
{
    readonly Dictionary<string, Func<SceneObject>> known = [];

    public void Register(string key, Func<SceneObject> create)
    {
        if (!known.TryAdd(key, create)) throw new InvalidOperationException($"There is a template {key} already.");
    }

    public bool Has(string key) => known.ContainsKey(key);

    /// <summary>A new tree that isn't on a stage yet.</summary>
    public SceneObject Create(string key) => known.TryGetValue(key, out var create)
        ? create()
        : throw new KeyNotFoundException($"There is no template {key}.");

    /// <summary>
    /// Adds a new tree below the parent. Its root must be a <typeparamref name="T"/>, or have one among its components.
    /// </summary>
    public T Instantiate<T>(string key, SceneObject parent) where T : class
    {
        var root = Create(key);
        var result = root as T ?? root.Components.OfType<T>().FirstOrDefault()
            ?? throw new InvalidOperationException(
                $"Component of type {typeof(T).Name} does not exists on asset reference {key}");
        parent.Add(root);
        return result;
    }
}
