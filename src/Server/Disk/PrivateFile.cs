namespace Kestrel.Tidewood.Server.Disk;

/// <summary>A new file that only its owner can read, whoever gets into its folder.</summary>
static class PrivateFile
{
    public static FileStream Create(string path)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new(path, options);
    }

    /// <summary>Earlier versions let others read a world, and so may whoever has copied one.</summary>
    public static void CloseToOthers(string folder)
    {
        if (OperatingSystem.IsWindows())
            return;
        const UnixFileMode Owners = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        foreach (var path in Directory.EnumerateFiles(folder).Prepend(folder))
            try
            {
                File.SetUnixFileMode(path, File.GetUnixFileMode(path) & Owners);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // Only the owner of a file can decide that. What keeps the world from opening is told later.
            }
    }
}
