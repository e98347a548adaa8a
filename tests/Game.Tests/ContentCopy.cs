namespace Kestrel.Tidewood.Game.Tests;

/// <summary>The shipped content in a folder of its own, for tests that change some of its files.</summary>
sealed class ContentCopy : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("tidewood");

    public ContentCopy()
    {
        var shipped = Path.Combine(AppContext.BaseDirectory, "content");
        foreach (var file in Directory.EnumerateFiles(shipped, "*.json", SearchOption.AllDirectories))
            this[Path.GetRelativePath(shipped, file)] = File.ReadAllText(file);
    }

    public string FullName => folder.FullName;

    /// <summary>The text of a file.</summary>
    public string this[string name]
    {
        get => File.ReadAllText(Path.Combine(FullName, name));
        set
        {
            var file = Path.Combine(FullName, name);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, value);
        }
    }

    public void Dispose() => folder.Delete(recursive: true);
}
