namespace Kestrel.Tidewood.Server.Tests;

static class Sources
{
    /// <summary>The folder of the solution that these tests were built in.</summary>
    public static string Root { get; } = FindRoot(new(AppContext.BaseDirectory));

    static string FindRoot(DirectoryInfo folder) =>
        File.Exists(Path.Combine(folder.FullName, "Tidewood.slnx")) ? folder.FullName : FindRoot(folder.Parent!);
}
