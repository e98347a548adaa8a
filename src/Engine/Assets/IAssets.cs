namespace Kestrel.Tidewood.Engine.Assets;

/// <summary>The pictures, typefaces and sounds that come with the game.</summary>
public interface IAssets
{
    /// <summary>
    /// Nothing if there is no such file. Paths are relative, with slashes, compared exactly. Any thread may ask.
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
