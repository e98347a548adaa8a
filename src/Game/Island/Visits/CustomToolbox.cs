using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Island.Visits;

/// <summary>
/// A plain list of services. Unlike the game's toolbox it allows several of one type, and can remove them again.
/// </summary>
public sealed class CustomToolbox : IToolbox
{
    readonly List<object> services = [];

    /// <summary>The first that is an instance of the key type; by default that is T.</summary>
    public T Get<T>(Type? keyType = null) => (T)(services.Find((keyType ?? typeof(T)).IsInstanceOfType)
        ?? throw new InvalidOperationException($"Tool {typeof(T).Name} not found"));

    public void AddTool(object newTool) => services.Add(newTool);

    public void AddToolRange<T>(params T[] tools) where T : class => services.AddRange(tools);

    public void RemoveTool<T>() => services.RemoveAll(service => service is T);
}
