namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>
/// Where an application keeps its files on this machine. Each folder is made when it is first asked for.
/// </summary>
public sealed class Folders(string data)
{
    public string Data => Made(data);

    public string Logs => Made(Path.Combine(data, "logs"));

    /// <summary>For files that can be deleted without harm.</summary>
    public string Cache => Made(Path.Combine(data, "cache"));

    /// <summary>Where the operating system wants the files of <paramref name="application"/>.</summary>
    public static Folders Of(string application) => new(Path.Combine(
        Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        application));

    /// <summary>If the folder can't be created, the first write to it reports the error.</summary>
    static string Made(string folder)
    {
        try
        {
            return Directory.CreateDirectory(folder).FullName;
        }
        catch (Exception refused) when (refused is IOException or UnauthorizedAccessException)
        {
            return folder;
        }
    }
}
