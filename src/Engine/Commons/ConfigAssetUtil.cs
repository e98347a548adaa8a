using System.Text.Json;
using Kestrel.Tidewood.Engine.Commons.Logging;

namespace Kestrel.Tidewood.Engine.Commons;

/// <summary>The library's configuration: JSON files in the folder "Core" below <paramref name="resources"/>.</summary>
public sealed class ConfigAssetUtil(string resources, ICoreLogger? logger = null)
{
    const string ResourcesPath = "Core", SettingsResourceExtension = "asset";

    static readonly JsonSerializerOptions Json = new(JsonSerializerDefaults.Web)
    {
        RespectRequiredConstructorParameters = true,
    };

    readonly ICoreLogger logger = logger ?? CoreLoggerFactory.GetLogger<ConfigAssetUtil>();

    /// <summary>Null if it is missing or holds something else.</summary>
    public T? Get<T>(string name) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllText(PathOf(name)), Json);
        }
        catch (Exception exception) when (exception is IOException or JsonException)
        {
            logger.Error($"{name} was not found", exception);
            return null;
        }
    }

    public void Set<T>(string name, T asset)
    {
        Directory.CreateDirectory(Path.Combine(resources, ResourcesPath));
        File.WriteAllText(PathOf(name), JsonSerializer.Serialize(asset, Json));
    }

    /// <summary>Builds a map from the parallel lists that it is stored as. A repeated key fails too.</summary>
    internal static Dictionary<string, T> Pair<T>(string[] keys, T[] values, string? mismatch = null) =>
        keys.Length == values.Length
            ? keys.Zip(values).ToDictionary()
            : throw new InvalidDataException(mismatch ?? $"there are {keys.Length} keys and {values.Length} values "
                + "after deserialization. Make sure that both key and value types are serializable.");

    string PathOf(string name) => Path.Combine(resources, ResourcesPath, $"{name}.{SettingsResourceExtension}");
}
