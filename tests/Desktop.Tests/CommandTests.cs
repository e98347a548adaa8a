using System.Diagnostics;

namespace Kestrel.Tidewood.Desktop.Tests;

/// <summary>The commands of the root folder, with an SDK that only pretends to build.</summary>
public sealed class CommandTests : IDisposable
{
    /// <summary>Like the real one, it fails if another build writes the same files.</summary>
    const string Sdk = """
        [ "$1" = publish ] || exec echo "10.0.100 [/programs]"
        [ ! -f offline ] || { for i in 1 2 3; do echo "Bell.csproj : error NU1301: Unable to load it"; done; exit 1; }
        mkdir busy || { echo "error: file in use"; exit 1; }
        sleep 1
        mkdir -p src/Desktop/bin/publish
        printf '#!/bin/sh\necho "$PWD $*"\n' > src/Desktop/bin/publish/Tidewood
        chmod +x src/Desktop/bin/publish/Tidewood
        rmdir busy
        """;

    readonly DirectoryInfo root = Directory.CreateTempSubdirectory("tidewood");

    public CommandTests()
    {
        foreach (var file in (string[])["play", "serve", "tools/setup.sh", "global.json", "Directory.Build.props"])
        {
            Directory.CreateDirectory(Path.GetDirectoryName(In(file))!);
            File.Copy(Path.Combine(Album.Checkout, file), In(file));
        }
        Program("dotnet", Sdk);
        Write("src/Bell.cs", "class Bell;");
        Write("content/bell.json", "{}");
        Directory.CreateDirectory(In("desk"));
    }

    public void Dispose() => root.Delete(recursive: true);

    [Fact]
    public void Game_and_server_start_together_from_anywhere_with_paths_from_there()
    {
        Process[] started = [Start("play"), Start("serve")];
        var output = started.Select(program => program.StandardOutput.ReadToEnd().Trim()).ToArray();
        var errors = string.Concat(started.Select(program => program.StandardError.ReadToEnd()));
        Assert.Equal([$"{In("desk")} --data here", $"{In("desk")} --serve --data here"], output);
        Assert.Contains("Waiting for another build", errors);
        foreach (var program in started) program.Dispose();
    }

    [Fact]
    public void Only_changed_code_is_compiled_but_changed_texts_arrive()
    {
        Assert.Contains("Building", Errors("play"));
        Write("src/Bell.cs", "// It rings.\nclass Bell;");
        Write("tests/BellTests.cs", "class BellTests;");
        Write("content/bell.json", """{ "bell.title": "Harbour bell" }""");
        Assert.Equal("", Errors("play"));
        Assert.Contains("Harbour bell", File.ReadAllText(In("src/Desktop/bin/publish/content/bell.json")));

        Write("src/Bell.cs", "// It rings.\nclass Bell { }");
        Assert.Contains("Building", Errors("play"));
    }

    [Fact]
    public void What_a_broken_off_build_left_is_never_played()
    {
        Errors("play");
        Write("src/Bell.cs", "class Bell { }");
        Write("offline", "");
        Errors("play");
        Write("src/Bell.cs", "class Bell;");
        Assert.Contains("internet", Errors("play"));
    }

    [Fact]
    public void A_game_that_is_open_is_not_written_over()
    {
        Errors("play");
        var game = In("src/Desktop/bin/publish/Tidewood");
        File.Copy("/bin/bash", game, overwrite: true);
        using var open = VirtualDesktop.Start(game, "-c", "sleep 600; exit");
        Write("content/bell.json", """{ "bell.title": "Harbour bell" }""");
        Assert.Contains("close it", Errors("play"));
        Write("src/Bell.cs", "class Bell { }");
        Assert.Contains("close it", Assert.Single(Errors("play").Split('\n')));

        open.Kill(entireProcessTree: true);
        open.WaitForExit();
        Assert.Contains("Building", Errors("play"));
    }

    [Fact]
    public void What_keeps_the_game_from_starting_is_said_in_one_line()
    {
        Assert.Contains("desktop", Assert.Single(Errors("play", display: "").Split('\n')));
        Write("offline", "");
        Assert.Contains("internet", Errors("play").Split('\n') is [_, var reason] ? reason : "");
    }

    /// <summary>An update of the system may take long, and so may asking for packages without the internet.</summary>
    [Theory]
    [InlineData("half-configured", "false", "Building")]
    [InlineData("not-installed", "false", "internet")]
    [InlineData("not-installed", "true", "Building")]
    public void Only_missing_packages_are_installed_and_only_if_they_can_be_had(
        string state, string wereFetched, string reason)
    {
        Assert.SkipUnless(File.Exists("/etc/debian_version"), "Other systems install their packages themselves.");
        Program("dpkg-query", $"""for package; do printf "%s:{state} " "$package"; done""");
        Program("apt-get", $"""echo "Temporary failure resolving 'packages'"; [ "$1" = update ] || {wereFetched}""");
        Program("sudo", """exec "$@" """);
        Assert.Contains(reason, Errors("play"));
    }

    string In(string path) => Path.Combine(root.FullName, path);

    void Write(string path, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(In(path))!);
        File.WriteAllText(In(path), text);
    }

    void Program(string name, string script)
    {
        Write($"programs/{name}", $"#!/bin/sh\n{script}");
        VirtualDesktop.Run("chmod", "+x", In($"programs/{name}"));
    }

    string Errors(string command, string display = ":0")
    {
        using var program = Start(command, display);
        return program.StandardError.ReadToEnd().Trim();
    }

    Process Start(string command, string display = ":0")
    {
        var link = In($"desk/{command}");
        if (!File.Exists(link)) File.CreateSymbolicLink(link, In(command));
        return Process.Start(new ProcessStartInfo(link, ["--data", "here"])
        {
            WorkingDirectory = In("desk"), RedirectStandardOutput = true, RedirectStandardError = true,
            Environment =
            {
                ["DISPLAY"] = display, ["PATH"] = $"{In("programs")}:{Environment.GetEnvironmentVariable("PATH")}",
            },
        })!;
    }
}
