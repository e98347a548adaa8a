namespace Kestrel.Tidewood.Engine.Commons.Logging;

/// <param name="Expanded">Whether its row is unfolded in a tree of settings.</param>
public sealed record SerializableSettings(
    string Name, bool Enabled = false, CoreLogLevel LogLevel = CoreLogLevel.None, bool Expanded = false);

/// <summary>Which logger namespaces are enabled, and at which level.</summary>
public sealed class CoreLoggingSettings
{
    public const string RootSettingsName = "Root", AssetName = "LoggerSettings";

    Dictionary<string, SerializableSettings>? settings;
    object? lockKey;

    public Dictionary<string, SerializableSettings> Settings =>
        settings ??= new() { [RootSettingsName] = new(RootSettingsName, Enabled: true, Expanded: true) };

    /// <summary>Null if there is no such asset.</summary>
    public static CoreLoggingSettings? Load(ConfigAssetUtil assets) => assets.Get<Stored>(AssetName) is { } stored
        ? new() { settings = ConfigAssetUtil.Pair(stored.Keys, stored.Values) }
        : null;

    public void Save(ConfigAssetUtil assets) =>
        assets.Set(AssetName, new Stored([.. Settings.Keys], [.. Settings.Values]));

    /// <summary>Also creates the parents that the namespace shares with others.</summary>
    public void RegisterLoggerNamespace(string name)
    {
        if (Settings.ContainsKey(name)) return;
        CreateSettings(name);
        CreateSharedParents(name);
    }

    public void CreateSettings(string name) => Settings[name] = new(name);

    public void Lock(object key) => lockKey = key;

    /// <summary>Forgets all settings, but only for the holder of the key.</summary>
    public void Reset(object? key)
    {
        if (ReferenceEquals(key, lockKey)) settings = null;
    }

    void CreateSharedParents(string name)
    {
        var segments = name.Split('.');
        foreach (var other in Settings.Keys.ToList())
        {
            var parent = string.Join('.', segments[..segments.AsSpan().CommonPrefixLength(other.Split('.'))]);
            if (parent != "" && !Settings.ContainsKey(parent)) CreateSettings(parent);
        }
    }

    sealed record Stored(string[] Keys, SerializableSettings[] Values);
}
