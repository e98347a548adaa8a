using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Unicode;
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

    /// <summary>If a file couldn't be read: where it lies now.</summary>
    public string? DamagedFile { get; private set; }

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

    /// <summary>A file that can't be read is kept for manual recovery. Its text stays out of the log.</summary>
    JsonObject? Read(string file)
    {
        if (!File.Exists(file)) return null;
        try
        {
            var text = File.ReadAllBytes(file);
            var strict = new JsonDocumentOptions { AllowDuplicateProperties = false };
            // The parser only looks at letters when a value is asked for.
            if (Utf8.IsValid(text) && JsonNode.Parse(text, documentOptions: strict) is JsonObject values) return values;
        }
        catch (Exception damage) when (damage is JsonException or IOException or UnauthorizedAccessException)
        {
        }
        var aside = $"{file}.damaged";
        for (var number = 2; File.Exists(aside); number++) aside = $"{file}.damaged-{number}";
        try
        {
            File.Move(file, aside);
            DamagedFile ??= aside;
            Log.Warning<KeyedFile>($"{file} can't be read. It is now {aside}, and the one before takes its place.");
        }
        catch (Exception refused) when (refused is IOException or UnauthorizedAccessException)
        {
            Log.Warning<KeyedFile>($"{file} can neither be read nor moved.");
        }
        return null;
    }
}
