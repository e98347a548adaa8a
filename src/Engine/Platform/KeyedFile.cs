using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>
/// Values by name in one small file. Writes are atomic, and the previous version is kept in case the file is damaged.
/// With an empty path the values stay in memory.
/// </summary>
sealed class KeyedFile
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    readonly string path;
    readonly bool isSecret;

    public KeyedFile(string path, bool isSecret = false)
    {
        this.path = path;
        this.isSecret = isSecret;
        Values = path == "" ? [] : Read();
    }

    public JsonObject Values { get; }

    public void Write()
    {
        if (path == "") return;
        var fresh = path + ".new";
        File.Delete(fresh);
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (isSecret && !OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerOnly;
        using (var file = new FileStream(fresh, options))
        {
            JsonSerializer.Serialize(file, Values);
            file.Flush(flushToDisk: true);
        }
        if (File.Exists(path)) File.Move(path, Earlier, overwrite: true);
        File.Move(fresh, path);
    }

    string Earlier => path + ".old";

    JsonObject Read() => Read(path) ?? Read(Earlier) ?? [];

    /// <summary>A damaged file is kept for manual recovery. Its text stays out of the log.</summary>
    static JsonObject? Read(string path)
    {
        if (!File.Exists(path)) return null;
        try
        {
            var strict = new JsonDocumentOptions { AllowDuplicateProperties = false };
            if (JsonNode.Parse(File.ReadAllBytes(path), documentOptions: strict) is JsonObject values) return values;
        }
        catch (JsonException)
        {
        }
        File.Move(path, path + ".damaged", overwrite: true);
        Log.Warning<KeyedFile>($"{path} was damaged. It is now {path}.damaged, and the one before takes its place.");
        return null;
    }
}
