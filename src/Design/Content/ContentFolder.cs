namespace Kestrel.Tidewood.Design.Content;

/// <summary>Finds the files of a list: "recipes.json", all in "recipes", then the same below "groups/NAME".</summary>
sealed class ContentFolder(string folder, string group, Action<ContentProblem> report)
{
    public IReadOnlyList<ContentFile> Of(string list) =>
        [.. Find(list, isPatch: false)
            .Concat(group == DesignData.DefaultGroup ? [] : Find($"groups/{group}/{list}", isPatch: true))
            .Where(file => file.IsReadable(report))];

    IEnumerable<ContentFile> Find(string name, bool isPatch)
    {
        var parts = Path.Combine(folder, name);
        string[] files = Directory.Exists(parts) ? Directory.GetFiles(parts, "*.json") : [];
        Array.Sort(files, StringComparer.Ordinal);
        return files.Prepend($"{parts}.json").Where(File.Exists).Select(path => new ContentFile(
            Path.GetRelativePath(folder, path).Replace('\\', '/'), File.ReadAllBytes(path), isPatch));
    }
}
