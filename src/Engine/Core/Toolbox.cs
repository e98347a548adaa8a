namespace Kestrel.Tidewood.Engine.Core;

/// <summary>The service locator of one game. Each type resolves to exactly one service.</summary>
public sealed class Toolbox
{
    readonly List<object> tools = [];
    readonly Dictionary<Type, object> found = [];

    public T AddTool<T>(T tool) where T : class
    {
        foreach (var (type, other) in found)
            if (type.IsInstanceOfType(tool)) throw Ambiguous(type, other, tool);
        tools.Add(tool);
        return tool;
    }

    public T Get<T>() where T : class =>
        Find<T>() ?? throw new InvalidOperationException(
            $"Tool {typeof(T).FullName} not found. Register it before asking: Toolbox.AddTool(new …).");

    public T? Find<T>() where T : class
    {
        if (found.TryGetValue(typeof(T), out var known)) return (T)known;
        T? match = null;
        foreach (var tool in tools)
            if (tool is T next) match = match is null ? next : throw Ambiguous(typeof(T), match, next);
        if (match is not null) found[typeof(T)] = match;
        return match;
    }

    static InvalidOperationException Ambiguous(Type type, object first, object second) =>
        new($"Both {first.GetType().Name} and {second.GetType().Name} are registered as {type.Name}.");
}
