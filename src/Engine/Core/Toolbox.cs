namespace Kestrel.Tidewood.Engine.Core;

/// <summary>Where the services of one game find each other. The first registered object that is a T answers for T.</summary>
public sealed class Toolbox
{
    readonly List<object> tools = [];
    readonly Dictionary<Type, object> found = [];

    public T Add<T>(T tool) where T : class
    {
        tools.Add(tool);
        return tool;
    }

    public T Get<T>() where T : class =>
        Find<T>() ?? throw new InvalidOperationException(
            $"Tool {typeof(T).FullName} not found. Register it before asking: Toolbox.Add(new …).");

    public T? Find<T>() where T : class
    {
        if (found.TryGetValue(typeof(T), out var known)) return (T)known;
        var tool = tools.OfType<T>().FirstOrDefault();
        if (tool is not null) found[typeof(T)] = tool;
        return tool;
    }
}
