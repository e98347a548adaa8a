/*
 * Keeps a registry from type to name to instance behind three narrow interfaces, so that a
 * receiver can be handed just the right to map, look up or unmap. The key is the type argument,
 * not the runtime type: an instance mapped as an interface isn't found by its class.
 */
using Kestrel.Tidewood.Engine.Commons.Logging;

namespace Kestrel.Tidewood.Engine.Commons.Modules;

public interface IDependencyMapper
{
    void Map<T>(T instance, object? mappingName = null) where T : class;
}

public interface IDependencyProvider
{
    T? Get<T>(object? mappingName = null) where T : class;
}

public interface IDependencyUnmapper
{
    void Unmap<T>(object? mappingName = null) where T : class;
}

/// <summary>Instances by type and name. Any value can be a name; equal values are the same name.</summary>
public sealed class DependencyManager(ICoreLogger? logger = null)
    : IDependencyMapper, IDependencyProvider, IDependencyUnmapper
{
    /// <summary>
    /// Takes the place of a null name, since a dictionary key can't be null. Passing NoName reaches
    /// the same mapping as passing nothing.
    /// </summary>
    public enum DefaultNames { NoName }

    readonly ICoreLogger logger = logger ?? CoreLoggerFactory.GetLogger<DependencyManager>();
    readonly Dictionary<Type, Dictionary<object, object>> mappings = [];

    public void Map<T>(T instance, object? mappingName = null) where T : class
    {
        mappingName ??= DefaultNames.NoName;
        if (!mappings.TryGetValue(typeof(T), out var namedMappings)) mappings[typeof(T)] = namedMappings = [];
        if (namedMappings.ContainsKey(mappingName))
            logger.Warn($"Mapping for type {Describe<T>(mappingName)} already exists and will be overwritten");
        namedMappings[mappingName] = instance;
        logger.Debug($"Mapping {Describe<T>(mappingName)}");
    }

    /// <summary>
    /// Gives null, without logging, when either the type or the name is unknown.
    /// </summary>
    public T? Get<T>(object? mappingName = null) where T : class =>
        (T?)mappings.GetValueOrDefault(typeof(T))?.GetValueOrDefault(mappingName ?? DefaultNames.NoName);

    /// <summary>
    /// An unknown type or name only logs a warning. Removing the last name of a type drops its
    /// inner dictionary too, so unmapping it again takes the first warning, not the second.
    /// </summary>
    public void Unmap<T>(object? mappingName = null) where T : class
    {
        logger.Debug($"Unmapping {Describe<T>(mappingName)}");
        if (!mappings.TryGetValue(typeof(T), out var namedMappings))
            logger.Warn($"Trying to remove mapping of type {Describe<T>(mappingName)} that doesn't exist");
        else if (!namedMappings.Remove(mappingName ?? DefaultNames.NoName))
            logger.Warn($"Mapping for type {Describe<T>(mappingName)} doesn't exist");
        else if (namedMappings.Count == 0)
            mappings.Remove(typeof(T));
    }

    internal static string Describe<T>(object? name) => $"{typeof(T)} with name '{name ?? DefaultNames.NoName}'";
}
