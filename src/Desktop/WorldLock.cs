using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Desktop;

/// <summary>Tells a second start that the world is in use, before it opens a window or changes a file.</summary>
sealed class WorldLock(Folders folders) : IDisposable
{
    static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(30);

    FileStream? file;

    /// <summary>
    /// If a server holds the world: how a game of the same folder comes in as the owner. Only our own user can have
    /// told it, and what a server that was killed has told counts for nothing, since it holds no lock.
    /// </summary>
    public ServerAddress? Server
    {
        get => Told?.Split(' ') is [var address, var ownersId] && ServerAddress.TryParse(address, out var server)
            ? server with { OwnersId = ownersId }
            : null;
        set
        {
            File.Delete(ServerFile);
            if (value is null) return;
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows())
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using var writer = new StreamWriter(ServerFile, options);
            writer.Write($"{value} {value.OwnersId}");
        }
    }

    string ServerFile => Path.Combine(folders.Data, "world.server");

    /// <summary>Null if there is nothing, or nothing for our user.</summary>
    string? Told
    {
        get
        {
            try
            {
                return File.ReadAllText(ServerFile);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                return null;
            }
        }
    }

    /// <summary>
    /// False if another program holds it. The system frees it when that ends, even by a crash. One that is about to end
    /// is waited for.
    /// </summary>
    public bool TryTake()
    {
        if (TryTakeNow()) return true;
        if (Told != "") return false;
        Console.Error.WriteLine("Waiting for this world, which is just being closed");
        var isTaken = false;
        SpinWait.SpinUntil(() => (isTaken = TryTakeNow()) || Told != "", LongestWait);
        return isTaken;
    }

    /// <summary>Tells that whoever holds the world is about to end. The file is empty, so that a full disk has room.</summary>
    public void TellEnd()
    {
        try
        {
            File.WriteAllBytes(ServerFile, []);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Then nobody waits for it.
        }
    }

    public void Dispose() => file?.Dispose();

    bool TryTakeNow()
    {
        var path = Path.Combine(folders.Data, "world.lock");
        try
        {
            Directory.CreateDirectory(folders.Data);
            file = File.Open(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
            Server = null;
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // What is wrong with a folder that can't be written is told when the world is opened.
            return exception is not IOException || !File.Exists(path);
        }
    }
}
