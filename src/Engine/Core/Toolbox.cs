namespace Kestrel.Tidewood.Engine.Core;

/// <summary>A set of services that can stand in for those of a <see cref="Toolbox"/>.</summary>
public interface IToolbox
{
    /// <param name="keyType">What the service must be an instance of; by default T.</param>
    T Get<T>(Type? keyType = null);

    void AddTool(object newTool);

    void AddToolRange<T>(params T[] tools) where T : class;
}

/// <summary>The service locator of one game. Each type resolves to exactly one service.</summary>
public sealed class Toolbox
{
    readonly List<object> tools = [];
    readonly Dictionary<Type, object> found = [];
    IToolbox? standIn;

    /// <summary>From now on <see cref="Get"/> and <see cref="AddTool"/> go there; after null, here again.</summary>
    public void SetToolbox(IToolbox? toolbox) => standIn = toolbox;

    public T AddTool<T>(T tool) where T : class
    {
        if (standIn is not null)
        {
            standIn.AddTool(tool);
            return tool;
        }

        foreach (var (type, other) in found)
            if (type.IsInstanceOfType(tool)) throw Ambiguous(type, other, tool);
        tools.Add(tool);
        return tool;
    }

    public T Get<T>() where T : class =>
        standIn?.Get<T>() ?? Find<T>() ?? throw new InvalidOperationException(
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
