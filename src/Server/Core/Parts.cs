namespace Kestrel.Tidewood.Server.Core;

/// <summary>Makes the parts of the server, each once and with the parts that its constructor asks for.</summary>
sealed class Parts
{
    readonly Dictionary<Type, object> parts = [];

    public Parts(params ReadOnlySpan<object> given)
    {
        parts.Add(typeof(Parts), this);
        foreach (var part in given)
            parts.Add(part.GetType(), part);
    }

    public T Get<T>() => (T)Get(typeof(T));

    public object Get(Type type) => parts.TryGetValue(type, out var part) ? part : parts[type] = Make(type);

    object Make(Type type)
    {
        var constructor = type.GetConstructors().Single();
        return constructor.Invoke([.. constructor.GetParameters().Select(parameter => Get(parameter.ParameterType))]);
    }
}
