using System.Diagnostics;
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

    /// <summary>Another game holds the lock for a few milliseconds.</summary>
    static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(2), Pause = TimeSpan.FromMilliseconds(5);

    readonly string path;
    readonly bool isSecret;

    public KeyedFile(string path, bool isSecret = false)
    {
        this.path = path;
        this.isSecret = isSecret;
        Values = path == "" ? [] : Read();
    }

    public JsonObject Values { get; private set; }

    /// <summary>If a file couldn't be read: where it lies now.</summary>
    public string? DamagedFile { get; private set; }

    public void Write() => Write(Values);

    /// <summary>
    /// Changes what the file holds by now, since another game may have saved something. If that fails, nothing changes.
    /// </summary>
    public void Change(Action<JsonObject> change)
    {
        using var others = path == "" ? null : KeepOthersOut();
        var values = (path == "" ? null : Read(path)) ?? (JsonObject)Values.DeepClone();
        change(values);
        Write(values);
        Values = values;
    }

    void Write(JsonObject values)
    {
        if (path == "") return;
        File.Delete(Fresh);
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (isSecret && !OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerOnly;
        using (var file = new FileStream(Fresh, options))
        {
            JsonSerializer.Serialize(file, values);
            file.Flush(flushToDisk: true);
        }
        if (File.Exists(path)) File.Move(path, Earlier, overwrite: true);
        File.Move(Fresh, path);
    }

    string Earlier => path + ".old";

    FileStream KeepOthersOut()
    {
        var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Share = FileShare.None };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerOnly;
        for (var waited = Stopwatch.StartNew();; Thread.Sleep(Pause))
        {
            try
            {
                return new(path + ".lock", options);
            }
            catch (IOException held) when (held is not DirectoryNotFoundException && waited.Elapsed < LongestWait)
            {
            }
        }
    }

    string Fresh => path + ".new";

    JsonObject Read()
    {
        // Folders with these names would be in the way of every change.
        foreach (var folder in new[] { path, Earlier, Fresh }.Where(Directory.Exists)) PutAside(folder);
        return Read(path) ?? Read(Earlier) ?? [];
    }

    JsonObject? Read(string file)
    {
        if (!File.Exists(file)) return null;
        try
        {
            var text = File.ReadAllBytes(file);
            var strict = new JsonDocumentOptions { AllowDuplicateProperties = false };
            // The parser only looks at letters when a value is asked for.
            if (Utf8.IsValid(text) && JsonNode.Parse(text, documentOptions: strict) is JsonObject values
                && (!isSecret || values.All(secret => IsSecret(secret.Value))))
                return values;
        }
        catch (Exception damage) when (damage is JsonException or IOException or UnauthorizedAccessException)
        {
        }
        PutAside(file);
        return null;
    }

    /// <summary>What can't be read is kept for manual recovery. Its text stays out of the log.</summary>
    void PutAside(string file)
    {
        var aside = $"{file}.damaged";
        for (var number = 2; Path.Exists(aside); number++) aside = $"{file}.damaged-{number}";
        try
        {
            Directory.Move(file, aside); // A file as well.
            DamagedFile ??= aside;
            Log.Warning<KeyedFile>($"{file} can't be read. It is now {aside}, and the one before takes its place.");
        }
        catch (Exception refused) when (refused is IOException or UnauthorizedAccessException)
        {
            Log.Warning<KeyedFile>($"{file} can neither be read nor moved.");
        }
    }

    /// <summary>Whatever else stands in a secret's place was put there by accident.</summary>
    static bool IsSecret(JsonNode? value) =>
        value is JsonValue text && text.TryGetValue<string>(out var secret) && secret != "";
}
