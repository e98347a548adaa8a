using System.Collections.Concurrent;

namespace Kestrel.Tidewood.Engine.Commons.Logging;

/// <summary>
/// One logger for each name. All are silent: to hear a class of the library, give it a <see cref="CoreLogger"/>.
/// </summary>
public static class CoreLoggerFactory
{
    static readonly ConcurrentDictionary<string, ICoreLogger> ActiveLoggers = [];

    public static ICoreLogger GetLogger(string name) => ActiveLoggers.GetOrAdd(name, _ => new EmptyLogger());

    public static ICoreLogger GetLogger(Type type) => GetLogger(type.FullName ?? type.Name);

    public static ICoreLogger GetLogger(object owner) => GetLogger(owner.GetType());

    public static ICoreLogger GetLogger<T>() => GetLogger(typeof(T));

    /// <summary>Sets the level of every enabled namespace except the root.</summary>
    public static void Configure(IReadOnlyDictionary<string, SerializableSettings> settings)
    {
        foreach (var (name, entry) in settings)
            if (entry.Enabled && name != CoreLoggingSettings.RootSettingsName) GetLogger(name).Level = entry.LogLevel;
    }
}
