using System.Security.Cryptography;

namespace Kestrel.Tidewood.Design.Content;

/// <summary>Finds the files of a list: "recipes.json", all in "recipes", then the same below "groups/NAME".</summary>
sealed class ContentFolder(string folder, string group, Action<ContentProblem> report)
{
    /// <summary>The server may write the group's name in any letter case.</summary>
    readonly string? patches = FindPatches(folder, group);

    readonly IncrementalHash read = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);

    /// <summary>Of all that has been read, without the group's own files.</summary>
    public string Fingerprint => Convert.ToHexStringLower(read.GetCurrentHash());

    public IReadOnlyList<ContentFile> Of(string list) =>
        [.. Find(list, isPatch: false)
            .Concat(patches is null ? [] : Find($"{patches}/{list}", isPatch: true))
            .Where(file => file.IsReadable(report))];

    static string? FindPatches(string folder, string group)
    {
        var groups = Path.Combine(folder, "groups");
        return DesignData.IsDefault(group) || !Directory.Exists(groups) ? null
            : Directory.EnumerateDirectories(groups)
                .FirstOrDefault(each => Path.GetFileName(each).Equals(group, StringComparison.OrdinalIgnoreCase));
    }

    IEnumerable<ContentFile> Find(string name, bool isPatch)
    {
        var parts = Path.Combine(folder, name);
        string[] files = Directory.Exists(parts) ? Directory.GetFiles(parts, "*.json") : [];
        Array.Sort(files, StringComparer.Ordinal);
        foreach (var path in files.Prepend($"{parts}.json").Where(File.Exists))
        {
            var bytes = File.ReadAllBytes(path);
            if (!isPatch) AddToFingerprint(bytes);
            yield return new(Path.GetRelativePath(folder, path).Replace('\\', '/'), bytes, isPatch);
        }
    }

    /// <summary>Git may end the same lines in another way on another machine.</summary>
    void AddToFingerprint(ReadOnlySpan<byte> file)
    {
        foreach (var part in file.Split((byte)'\r')) read.AppendData(file[part]);
    }
}
