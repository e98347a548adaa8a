using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Desktop;

/// <summary>Tells a second start that the world is in use, before it opens a window or changes a file.</summary>
sealed class WorldLock(Folders folders) : IDisposable
{
    FileStream? file;

    /// <summary>False if another program holds it. The system frees it when that ends, even by a crash.</summary>
    public bool TryTake()
    {
        var path = Path.Combine(folders.Data, "world.lock");
        try
        {
            Directory.CreateDirectory(folders.Data);
            file = File.Open(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // What is wrong with a folder that can't be written is told when the world is opened.
            return exception is not IOException || !File.Exists(path);
        }
    }

    public void Dispose() => file?.Dispose();
}
