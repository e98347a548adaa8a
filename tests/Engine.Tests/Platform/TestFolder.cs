namespace Kestrel.Tidewood.Engine.Tests.Platform;

/// <summary>A folder that goes with its test.</summary>
sealed class TestFolder : IDisposable
{
    readonly string path = Directory.CreateTempSubdirectory("tidewood").FullName;

    public string this[string file] => Path.Combine(path, file);

    public void Dispose() => Directory.Delete(path, recursive: true);
}
