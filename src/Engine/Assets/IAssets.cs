namespace Kestrel.Tidewood.Engine.Assets;

/// <summary>The pictures, typefaces and sounds that come with the game.</summary>
public interface IAssets
{
    /// <summary>
    /// Opens a file, or returns null if it is missing. Paths are relative, use slashes and are case-sensitive.
    /// Thread-safe.
    /// </summary>
    Stream? Open(string path);
}

public sealed class FolderAssets(string folder) : IAssets
{
    public Stream? Open(string path)
    {
        var file = Path.Combine(folder, path);
        return File.Exists(file) ? File.OpenRead(file) : null;
    }
}
