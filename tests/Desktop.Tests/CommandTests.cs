using System.Diagnostics;

namespace Kestrel.Tidewood.Desktop.Tests;

/// <summary>The commands of the root folder, with an SDK that only pretends to build.</summary>
public sealed class CommandTests : IDisposable
{
    /// <summary>Like the real one, it fails if another build writes the same files.</summary>
    const string Sdk = """
        #!/bin/sh
        mkdir busy || { echo "error: file in use"; exit 1; }
        sleep 1
        mkdir -p src/Desktop/bin/publish
        printf '#!/bin/sh\necho "$PWD $*"\n' > src/Desktop/bin/publish/Tidewood
        chmod +x src/Desktop/bin/publish/Tidewood
        rmdir busy
        """;

    readonly DirectoryInfo root = Directory.CreateTempSubdirectory("tidewood");

    public void Dispose() => root.Delete(recursive: true);

    [Fact]
    public void Game_and_server_start_together_from_anywhere_with_paths_from_there()
    {
        var checkout = Album.Checkout;
        foreach (var file in (string[])["play", "serve", "tools/setup.sh", "Tidewood.slnx"])
        {
            Directory.CreateDirectory(Path.GetDirectoryName(In(file))!);
            File.Copy(Path.Combine(checkout, file), In(file));
        }
        foreach (var folder in (string[])["programs", "desk"]) Directory.CreateDirectory(In(folder));
        File.WriteAllText(In("programs/dotnet"), Sdk);
        VirtualDesktop.Run("chmod", "+x", In("programs/dotnet"));
        Process[] started = [.. new[] { "play", "serve" }.Select(Start)];
        var output = started.Select(program => program.StandardOutput.ReadToEnd().Trim()).ToArray();
        var errors = string.Concat(started.Select(program => program.StandardError.ReadToEnd()));
        Assert.Equal([$"{In("desk")} --data here", $"{In("desk")} --serve --data here"], output);
        Assert.Contains("Waiting for another build", errors);
        foreach (var program in started) program.Dispose();
    }

    string In(string path) => Path.Combine(root.FullName, path);

    Process Start(string command)
    {
        File.CreateSymbolicLink(In($"desk/{command}"), In(command));
        return Process.Start(new ProcessStartInfo(In($"desk/{command}"), ["--data", "here"])
        {
            WorkingDirectory = In("desk"), RedirectStandardOutput = true, RedirectStandardError = true,
            Environment = { ["PATH"] = $"{In("programs")}:{Environment.GetEnvironmentVariable("PATH")}" },
        })!;
    }
}
