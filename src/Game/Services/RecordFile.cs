using System.Text.Json;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Game.Services;

/// <summary>One JSON record a line. When the file is full it is set aside, in place of the one before it.</summary>
/// <param name="path">Null keeps nothing.</param>
sealed class RecordFile(string? path, long limit = 500_000)
{
    /// <summary>False if the disk refuses.</summary>
    public bool TryAppend(string json) => path is null || Try(() =>
    {
        var file = new FileInfo(path);
        Folders.Make(file.DirectoryName!);
        if (file.Exists && file.Length >= limit) File.Move(path, $"{path}.old", overwrite: true);
        File.AppendAllText(path, json + '\n');
    });

    public void Append(string name, IEnumerable<KeyValuePair<string, object>> values) =>
        TryAppend(JsonSerializer.Serialize(new { name, values = values.ToDictionary() }));

    public void Delete()
    {
        foreach (var file in new[] { path, $"{path}.old" })
            if (path is not null && File.Exists(file)) Try(() => File.Delete(file));
    }

    static bool Try(Action change)
    {
        try
        {
            change();
            return true;
        }
        catch (Exception refused) when (refused is IOException or UnauthorizedAccessException)
        {
            Log.Warning<RecordFile>(refused.Message);
            return false;
        }
    }
}
