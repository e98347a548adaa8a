using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>
/// A value that this machine remembers. Declare each one once, so that there is one name and one default.
/// </summary>
public sealed record Setting<T>(string Key, T Default);

/// <summary>Small values of this machine and this player: volumes, language, what has been seen.</summary>
public interface ISaveService
{
    /// <summary>If the values' file couldn't be read at the start: where it lies now.</summary>
    string? DamagedFile { get; }

    /// <summary>The default if nothing was saved, or something of another kind.</summary>
    T Get<T>(Setting<T> setting);

    void Set<T>(Setting<T> setting, T value);

    void DeleteKey<T>(Setting<T> setting);

    void DeleteAll();

    /// <summary>Writes all changes to disk now; otherwise that happens within a second. A failure is logged.</summary>
    void Save();
}

/// <param name="path">Empty keeps the values in memory.</param>
public sealed class SaveService(string path) : ISaveService
{
    /// <summary>Characters of a key and its value. The file is read at every start.</summary>
    const int MaxLength = 64 << 10;

    static readonly JsonSerializerOptions Options = new() { Converters = { new BoolAsNumber(), new LongAsText() } };

    readonly KeyedFile file = new(path);
    bool isChanged;

    public string? DamagedFile => file.DamagedFile;

    public T Get<T>(Setting<T> setting)
    {
        if (file.Values[setting.Key] is not { } saved) return setting.Default;
        try
        {
            return saved.Deserialize<T>(Options) ?? setting.Default;
        }
        catch (JsonException)
        {
            return setting.Default;
        }
    }

    public void Set<T>(Setting<T> setting, T value)
    {
        var node = JsonSerializer.SerializeToNode(value, Options);
        if (JsonNode.DeepEquals(node, file.Values[setting.Key])) return;
        if (setting.Key.Length + node?.ToJsonString().Length > MaxLength)
        {
            Log.Warning<SaveService>("A setting is too long to be kept.");
            return;
        }
        file.Values[setting.Key] = node;
        isChanged = true;
    }

    public void DeleteKey<T>(Setting<T> setting) => isChanged |= file.Values.Remove(setting.Key);

    public void DeleteAll()
    {
        file.Values.Clear();
        isChanged = true;
    }

    public void Save()
    {
        if (!isChanged) return;
        try
        {
            file.Write();
            isChanged = false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning<SaveService>($"The settings can't be saved: {exception.Message}");
        }
    }

    /// <summary>Saved as 1 or 0; any other number counts as false. Earlier versions saved true and false.</summary>
    sealed class BoolAsNumber : JsonConverter<bool>
    {
        public override bool Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.Number ? reader.TryGetInt32(out var number) && number == 1
            : reader.TokenType is JsonTokenType.True or JsonTokenType.False ? reader.GetBoolean()
            : throw new JsonException();

        public override void Write(Utf8JsonWriter writer, bool value, JsonSerializerOptions options) =>
            writer.WriteNumberValue(value ? 1 : 0);
    }

    /// <summary>Saved as text, which no reader of the file rounds. Earlier versions saved a number.</summary>
    sealed class LongAsText : JsonConverter<long>
    {
        public override long Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.Number && reader.TryGetInt64(out var number) ? number
            : reader.TokenType == JsonTokenType.String && long.TryParse(
                reader.GetString(), NumberStyles.Any, CultureInfo.InvariantCulture, out number) ? number
            : throw new JsonException();

        public override void Write(Utf8JsonWriter writer, long value, JsonSerializerOptions options) =>
            writer.WriteStringValue(value.ToString(CultureInfo.InvariantCulture));
    }
}
