namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>
/// Where an application keeps its files on this machine. Each folder is made when it is first asked for, for its owner
/// only. One that was there before may belong to others, too, and stays as it is.
/// </summary>
public sealed class Folders(string data)
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    public string Data => Made(data);

    public string Logs => Within("logs");

    /// <summary>For files that can be deleted without harm.</summary>
    public string Cache => Within("cache");

    public string Within(string name) => Made(Path.Combine(data, name));

    /// <summary>Where the operating system wants the files of <paramref name="application"/>.</summary>
    public static Folders Of(string application) => new(Path.Combine(
        Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        application));

    /// <summary>One that is there already stays as it is.</summary>
    public static DirectoryInfo Make(string folder) => OperatingSystem.IsWindows()
        ? Directory.CreateDirectory(folder)
        : Directory.CreateDirectory(folder, OwnerOnly);

    /// <summary>If the folder can't be created, the first write to it reports the error.</summary>
    static string Made(string folder)
    {
        try
        {
            return Make(folder).FullName;
        }
        catch (Exception refused) when (refused is IOException or UnauthorizedAccessException)
        {
            return folder;
        }
    }
}
