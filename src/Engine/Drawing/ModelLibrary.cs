namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>All models by key. Each is built when it is first asked for.</summary>
public sealed class ModelLibrary
{
    readonly Dictionary<string, Lazy<Model>> models = [];

    /// <summary>In order of registration.</summary>
    public IReadOnlyCollection<string> Keys => models.Keys;

    public void Add(string key, Action<MeshBuilder> shape) => models.Add(key, new(() => Model.Build(shape)));

    public bool Contains(string key) => models.ContainsKey(key);

    public Model Get(string key) =>
        models.TryGetValue(key, out var model)
            ? model.Value
            : throw new KeyNotFoundException($"There is no model \"{key}\". Add it to the library first.");
}
